/*
 * Checks that column definitions survive the way to the back end and back, that stored records are
 * matched to the columns of their schema, and that edited templates are sent in stored types. The
 * record tests share one document and one schema, which also lets them check that an unchanged
 * document isn't converted twice.
 */
import type { ColumnDefinition } from '../../domain/schema/columnTypes';
import { makeColumn, makeFolderSchema, makeSection } from '../../domain/schema/testSchema';
import type { RawProperty } from '../raw';
import * as ZSchemaConversion from './schemaConversion';
import { toRawModifier } from './templates';

const at = new Date('2024-05-01T08:00:00Z');
const timestamp = { toDate: () => at };

/**
 * Shared by both kinds of select column, whose definitions differ only in their type.
 */
const choices = { options: { a: { label: 'A', color: 'red', index: 0 } }, allowColor: true };

test.each<ColumnDefinition>([
  { type: 'attachment', mode: 'list', photoQualityHD: true },
  { type: 'automatedAutoIncrement', prefix: 'T-' },
  { type: 'automatedCreatedAt', displayTime: true },
  { type: 'automatedCreatedBy' },
  { type: 'checkbox', mode: 'completion', isLockingSection: true },
  { type: 'currency' },
  { type: 'date', displayTime: true },
  { type: 'geolocation' },
  { type: 'join' },
  { type: 'longText' },
  { type: 'number', symbol: 'm' },
  { type: 'roomMembers' },
  { type: 'roomName' },
  { type: 'selectMultiple', ...choices },
  { type: 'selectSingle', ...choices },
  { type: 'shortText' },
  { type: 'signature' },
  { type: 'user', allowMultiple: true },
])('a column of type $type comes back from the back end as it was', (definition) => {
  // The round trip has to restore each definition in full, flags included. That matters most where
  // several types share a stored one, since the type alone then can't tell them apart.
  const raw = ZSchemaConversion.toRawDefinition(definition);
  expect(ZSchemaConversion.toColumnDefinitionFromFirestoreColumnDefinition(raw)).toEqual(definition);
  expect(raw.type).toBe(ZSchemaConversion.toRawColumnType(definition.type));
});

describe('stored records', () => {
  // `roomSchemaOrder` comes back as `index`, while `userIds` and `visibility` don't reach the
  // record at all.
  const makeDocument = (id: string, properties: Record<string, RawProperty>) => ({
    id,
    poolId: 'pool',
    roomId: 'room',
    schemaId: 'schema',
    properties,
    incrementalId: 1,
    roomSchemaOrder: 3,
    updatedAt: timestamp,
    userIds: [],
    visibility: 'pool' as const,
  });
  // Two of the columns sit in an inner section, so their values are found only if the schema is
  // flattened first.
  const { rootSection } = makeFolderSchema([
    makeColumn('title', { type: 'automatedAutoIncrement', prefix: '' }),
    makeSection('inner', [makeColumn('day', { type: 'date' }), makeColumn('notes')]),
  ]);
  // Each property tests one outcome. `title` is stored as short text, which is also how its
  // automatic column is stored, so it is kept and takes the column's type. `day` matches outright,
  // `notes` holds a number that its column can't hold, and `gone` has no column.
  const document = makeDocument('record', {
    title: { columnType: 'shortText', value: 'Roof', updatedAt: timestamp, updatedBy: 'jean' },
    day: { columnType: 'date', value: timestamp },
    notes: { columnType: 'number', value: 5 },
    gone: { columnType: 'shortText', value: 'x' },
  });

  test('keep the values that their columns can hold', () => {
    expect(ZSchemaConversion.toModularFolders([document], rootSection)).toEqual([
      {
        id: 'record',
        poolId: 'pool',
        roomId: 'room',
        schemaId: 'schema',
        incrementalId: 1,
        index: 3,
        updatedAt: at,
        isPersisted: true,
        properties: {
          title: { columnType: 'automatedAutoIncrement', value: 'Roof', updatedAt: at, updatedBy: 'jean' },
          day: { columnType: 'date', value: at },
        },
      },
    ]);
  });

  // Without the root section there are no columns, so each value is dropped and only the default
  // title is left. The later call with the schema must not be answered with that first result.
  test('have an empty title until their schema is there, and stay the same until something changes', () => {
    const [record] = ZSchemaConversion.toModularFolders([document]);
    expect(record?.properties).toEqual({ title: { columnType: 'shortText', value: '' } });
    const [whole] = ZSchemaConversion.toModularFolders([document], rootSection);
    expect(whole?.properties.title?.value).toBe('Roof');
    // `toBe` asks for the very same object. The cache goes by the identity of the document and of
    // the root section, so passing equal copies would make a new record.
    expect(ZSchemaConversion.toModularFolders([document], rootSection)[0]).toBe(whole);
  });
});

// `trade` already has its stored type, `priority` has the type of an edited value; both must leave
// as `select`. The time of the change isn't sent along.
test('a template is sent with the types of all its values, stored or edited', () => {
  const stored = { trade: { columnType: 'select', value: ['a'] } } as const;
  expect(
    toRawModifier({ ...stored, priority: { columnType: 'selectSingle', value: ['high'], updatedAt: at } }),
  ).toEqual({
    ...stored,
    priority: { columnType: 'select', value: ['high'] },
  });
});
