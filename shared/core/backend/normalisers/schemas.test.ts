/*
 * Checks that stored data with unknown, missing or outdated parts still gives usable schemas,
 * conditions, attachments and templates. Each test wraps plain objects as snapshots with the
 * stored helper, runs them through a normaliser and compares what is left. The console.warn spy is
 * shared by the tests and tells losses that are reported from those that pass silently. Two tests
 * also go the other way, from domain values back to what is sent.
 */
import { nullId } from '../../runtime/helpers';
import type { RawLibrarySchema, RawProperty, RawReportTemplate, RawSchema, RawSchemaTemplate } from '../raw';
import { WorkflowConversion } from './conditions';
import { normalizeLibrarySchema } from './library';
import { normalizeModularRecordPropertiesValue } from './records';
import { normalizeSchemas } from './schemas';
import { normalizeSchemaTemplates, normalizeTemplates, toRawModifier } from './templates';

/**
 * The empty implementation keeps the output quiet. mockClear forgets the calls but keeps that
 * implementation, so each test counts its warnings from zero.
 */
const warn = jest.spyOn(console, 'warn').mockImplementation();
afterEach(() => warn.mockClear());

const at = new Date('2024-05-01T08:00:00Z');
/**
 * Mimics a Firestore timestamp by its toDate method alone. It always gives the same Date, so
 * results can be compared with it.
 */
const updatedAt = { toDate: () => at };

/** Stored by a version that knows more than this one, or less. */
const stored = <Raw>(id: string, data: unknown) => ({ id, data: () => data as Raw });

const element = { reportKey: 'k', index: 0, name: 'Name' };
/**
 * The extra fields are spread last, so a test can add a condition or override a default.
 */
const column = (key: string, definition: object, more = {}) => ({
  ...element,
  elementType: 'column',
  key,
  definition,
  ...more,
});
const root = (elements: object) => ({ ...element, elementType: 'section', key: 'root', color: 'red', elements });

test('what is unknown or odd in a schema hides nothing else', () => {
  // Only title is ordinary. The automation of roman isn't known, chart has an unknown element
  // type, broken lacks its definition, and done has an unknown mode.
  const elements = {
    title: column('title', { type: 'shortText' }),
    roman: column('roman', { type: 'shortText', automation: { behavior: 'romanNumber' } }),
    chart: { ...element, elementType: 'chart', key: 'chart' },
    broken: { ...element, elementType: 'column', key: 'broken' },
    done: column('done', { type: 'checkbox', mode: 'later' }),
  };
  // s2 has an unknown collection, which normalizeSchema answers with undefined. s3 has no root
  // section, so reading it throws, and that must not take the other schemas along.
  const schemas = normalizeSchemas([
    stored<RawSchema>('s1', { collection: 'folder', type: 'kanban', rootSection: root(elements), updatedAt }),
    stored<RawSchema>('s2', { collection: 'machine', rootSection: root({}), updatedAt }),
    stored<RawSchema>('s3', { collection: 'folder', updatedAt }),
    stored<RawSchema>('s4', { collection: 'room', rootSection: root({}), updatedAt }),
  ]);
  // toMatchObject also compares the length of arrays, so this proves that s2 and s3 are gone. The
  // unknown type kanban has become custom.
  expect(schemas).toMatchObject([
    { id: 's1', type: 'custom', updatedAt: at },
    { id: 's4', icon: 'message-circle-01' },
  ]);
  expect(Object.keys(schemas[0]?.rootSection.elements ?? {})).toEqual(['title', 'done']);
  // An unknown mode falls back to completion, so the column stays, whereas an unknown automation
  // costs roman its place.
  expect(schemas[0]?.rootSection.elements.done).toMatchObject({ mode: 'completion', isLockingSection: false });
  expect(warn).toHaveBeenCalledWith('Could not deserialize schema column', elements.roman);
});

test('the predicate tells single from multiple choices, there and back', () => {
  // Stored conditions use the one type select for single and multiple choices, hence the default.
  // Only the predicate tells them apart.
  const compare = (predicate: string, columnType = 'select') => ({
    type: 'couple-record',
    columnKey: 'trade',
    predicate,
    value: { columnType, value: ['a'] },
  });
  // The unknown type mixture is still read as a composite. The hologram comparison and the draft
  // are there to be dropped, while their two siblings stay.
  const condition = {
    type: 'mixture',
    operator: 'or',
    conditions: [compare('is'), compare('isAnyOf'), compare('is', 'hologram'), { type: 'draft' }],
  };
  const [schema] = normalizeSchemas([
    stored<RawSchema>('s', {
      collection: 'folder',
      rootSection: root({ trade: column('trade', { type: 'currency' }, { condition }) }),
      updatedAt,
    }),
  ]);
  const read = schema?.rootSection.elements.trade?.condition;
  const expected = { type: 'composite', operator: 'or' };
  expect(read).toEqual({
    ...expected,
    conditions: [compare('is', 'selectSingle'), compare('isAnyOf', 'selectMultiple')],
  });
  // On the way back both choice types fold into select again. The conditions dropped while reading
  // don't return, and the outer type is now composite.
  expect(read && WorkflowConversion.toRawCondition(read)).toEqual({
    ...expected,
    conditions: [compare('is'), compare('isAnyOf')],
  });
});

test('files of an unknown kind are dropped, older ones have their place', () => {
  const place = { latitude: 48.5, longitude: 2 };
  // Has the bare coords of older files and no geolocation. Reading has to move them to
  // geolocation.coords.
  const image = {
    type: 'image',
    original: { filename: 'a.jpg', downloadUrl: '' },
    createdAt: updatedAt,
    coords: place,
  };
  const property = { columnType: 'attachment', value: [{ type: 'hologram' }, image] } as unknown as RawProperty;
  expect(normalizeModularRecordPropertiesValue(property)).toMatchObject([
    { type: 'image', geolocation: { coords: place } },
  ]);
  // Unlike an unreadable column, an unknown kind of attachment is dropped without a warning.
  expect(warn).not.toHaveBeenCalled();
});

test('the times of a stored template can be sent again', () => {
  const [template] = normalizeSchemaTemplates([
    stored<RawSchemaTemplate>('t', { modifiers: [{ day: { columnType: 'date', value: updatedAt } }] }),
  ]);
  // The stored timestamp must come out as a plain Date, and toRawModifier must accept that Date
  // and keep it.
  expect(template?.modifiers.map(toRawModifier)).toEqual([{ day: { columnType: 'date', value: at } }]);
});

// Places 5, 0, 2 for a, b, c sort to b, c, a and are numbered 0, 1, 2 with one warning. With 0, 0
// the stable sort keeps a before b. Places 1, 0 are complete, so the templates come back in the
// order given, with no warning.
test.each([
  ['gaps', [5, 0, 2], ['b0', 'c1', 'a2'], 1],
  ['doubles', [0, 0], ['a0', 'b1'], 1],
  ['another order', [1, 0], ['a1', 'b0'], 0],
])('report templates whose places have %s', (_, indexes, expected, warnings) => {
  const templates = indexes.map((index, position) =>
    stored<RawReportTemplate>('abc'.charAt(position), { schemaId: 's', variant: 'default', index, updatedAt }),
  );
  expect(normalizeTemplates(templates).map(({ id, index }) => id + index)).toEqual(expected);
  expect(warn).toHaveBeenCalledTimes(warnings);
});

test('a schema of the library', () => {
  const file = { filename: 'a.xlsx', downloadUrl: 'https://files.example/a.xlsx' };
  // The templates carry no index, so their position in the list becomes one. The unknown format
  // pdf reads as docx, nullId as no company, and the unknown video as none.
  const [entry] = normalizeLibrarySchema([
    stored<RawLibrarySchema>('l', {
      name: 'Visit',
      companyId: nullId,
      definition: root({}),
      presentation: { description: '', video: { type: 'hologram' } },
      reportTemplates: [
        { variant: 'default', format: 'pdf', updatedAt },
        { variant: 'custom', name: 'Ours', file: { file, format: 'xlsx' }, updatedAt },
      ],
      updatedAt,
    }),
  ]);
  expect(entry).toMatchObject({
    companyId: undefined,
    schema: { id: 'l', name: 'Visit', poolId: '', rootSection: { key: 'root' } },
    presentation: { coverPictureUrl: null, video: undefined, sampleReport: null },
    reportTemplates: [
      { index: 0, format: 'docx' },
      { index: 1, format: 'xlsx', name: 'Ours', file },
    ],
  });
});
