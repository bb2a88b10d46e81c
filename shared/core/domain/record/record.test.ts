/*
 * Tests the record helpers through the folder's index: templates, section locks, the choice of a
 * column for files, first titles, creators, summaries and carousel places. Schemas are built with
 * the helpers of `testSchema`, and records are plain property objects. Several cases nest
 * sections, because locks and column walks have to reach below the root.
 */
import type { ImageAttachment } from '../attachment';
import type { ColumnDefinition } from '../schema/columnTypes';
import { makeColumn, makeFolderSchema, makeSection } from '../schema/testSchema';
import {
  applyRenderUpdatesToSchemaTemplate,
  getIndexedGeolocatedModularFolderCarouselItems,
  getModularFolderSummary,
  type ModularRecordProperties,
  ModularRecordUtils,
  optimisticallyCreateIncrementTitle,
} from '.';

const at = new Date('2024-05-01T08:00:00Z');
const _timestamp = { toDate: () => at };
const lock: ColumnDefinition = { type: 'checkbox', mode: 'completion', isLockingSection: true };
const text = (value: string) => ({ columnType: 'shortText', value }) as const;

describe('a template', () => {
  const record = (properties: ModularRecordProperties) => ({ id: 'r', schemaId: 's', properties });
  const stored = { trade: { columnType: 'select', value: ['a'] } } as const;

  // With one rendered record the second modifier is cut off, and `trade` survives because only
  // rendered keys are overwritten. With three, the empty first record changes nothing, and the
  // third, which has no modifier yet, starts with an empty title. No records at all empty the
  // template.
  test.each([
    [[record({ title: text('1') })], [{ title: text('1'), ...stored }]],
    [
      [record({}), record({ title: text('2') }), record({})],
      [{ title: text('A'), ...stored }, { title: text('2') }, { title: text('') }],
    ],
    [[], []],
  ])('takes over rendered records: %j', (rendered, expected) => {
    // Built anew for each case, since the function changes `modifiers` in place.
    const template = { modifiers: [{ title: text('A'), ...stored }, { title: text('B') }] };
    applyRenderUpdatesToSchemaTemplate(rendered, template);
    expect(template.modifiers).toEqual(expected);
  });
});

describe('section locks', () => {
  const root = makeSection('root', [
    makeColumn('title'),
    makeSection('outer', [
      makeColumn('outerLock', lock),
      makeSection('inner', [makeColumn('innerLock', lock), makeColumn('notes')]),
    ]),
  ]);
  const checked = (updatedBy: string) => ({ columnType: 'checkbox', value: true, updatedAt: at, updatedBy }) as const;
  // Both boxes are checked, by different users, so that the cases can tell the inner lock from the
  // outer one.
  const properties = { title: text('Roof'), outerLock: checked('ana'), innerLock: checked('jean') };

  // `lockedBy` comes from the innermost checked lock and `highestLockedSectionKey` from the
  // outermost. "notes" is a column, so it is looked up through the section that holds it. "gone"
  // matches neither a section nor an element and gets the fallback, whose title is empty although
  // the record is called "Roof".
  test.each([
    ['inner', { isLocked: true, highestLockedSectionKey: 'outer', lockedBy: 'jean' }],
    ['notes', { isLocked: true, highestLockedSectionKey: 'outer', lockedBy: 'jean', section: { key: 'inner' } }],
    ['outerLock', { isLocked: true, highestLockedSectionKey: 'outer', lockedBy: 'ana' }],
    ['root', { isLocked: false, recordTitle: 'Roof', isCurrentUserAuthorizedToUnlock: true }],
    ['gone', { isLocked: false, recordTitle: '', isCurrentUserAuthorizedToUnlock: false }],
  ])('of %s', (key, expected) => {
    expect(ModularRecordUtils.getSectionLockInfo(root, properties, key, 'administrator')).toMatchObject(expected);
  });
});

test('files go to the first column that is open to them', () => {
  const gallery: ColumnDefinition = { type: 'attachment', mode: 'gallery' };
  const schema = makeFolderSchema([
    makeColumn('done', lock),
    makeColumn('hidden', gallery, {
      condition: {
        type: 'composite',
        operator: 'and',
        conditions: [{ type: 'standalone-record', columnKey: 'done', predicate: 'isNotEmpty' }],
      },
    }),
    makeSection('inner', [makeColumn('photos', gallery)]),
  ]);
  // `done` plays two parts: it locks the root section, and the condition of `hidden` depends on
  // it. Unchecked, it leaves the root open but fails that condition, so the search goes on to
  // `photos` in the inner section. Checked, it ends the search before any column is tried.
  const find = (value: boolean) =>
    ModularRecordUtils.getValidAttachmentColumn({ done: { columnType: 'checkbox', value } }, schema)?.key;
  expect([find(false), find(true)]).toEqual(['photos', undefined]);
});

// The number is the schema's `autoIncrement` plus one, so these cases count on `makeFolderSchema`
// setting it to 41. A title column of any other type gives an empty title.
test.each<[ColumnDefinition, string]>([
  [{ type: 'automatedAutoIncrement', prefix: 'T-' }, 'T-42'],
  [{ type: 'shortText' }, 'Visit #42'],
  [{ type: 'number' }, ''],
])('a new record under a title of %j is called "%s"', (definition, expected) => {
  expect(optimisticallyCreateIncrementTitle(makeFolderSchema([makeColumn('title', definition)]))).toBe(expected);
});

test('creators are filled in where none is given', () => {
  const creator = (key: string) => makeColumn(key, { type: 'automatedCreatedBy' });
  const given = { first: { columnType: 'automatedCreatedBy', value: ['ana'] } } as const;
  const schema = makeFolderSchema([creator('first'), makeSection('inner', [creator('second')])]);
  // A copy goes in because the function writes into what it is given; otherwise `given`, which the
  // expectation is built from, would gain `second` as well.
  expect(ModularRecordUtils.fillAutomatedUserValues(schema, { ...given }, 'jean')).toEqual({
    ...given,
    second: { columnType: 'automatedCreatedBy', value: ['jean'] },
  });
});

test('a record counts as done when its box is checked', () => {
  const records = [true, false, undefined].map((value) => ({
    properties: { done: { columnType: 'checkbox', value } as const },
  }));
  // False and undefined both count as not done, yet stay in the total: 1 of 3. Without a column
  // key only the total is shown.
  expect([getModularFolderSummary('done', records), getModularFolderSummary(undefined, records)]).toEqual(['1/3', '3']);
});

test('a carousel opens at the place among all photos and videos', () => {
  const makeImage = (id: string, isLocated: boolean): ImageAttachment => ({
    id,
    type: 'image',
    senderUserId: 'jean',
    original: { filename: `${id}.jpg`, downloadUrl: '' },
    createdAt: at,
    geolocation: isLocated ? { coords: { latitude: 0, longitude: 0 } } : undefined,
  });
  // It has a position but is a document, so it is dropped before places are counted; if it
  // counted, "b" would be at 2.
  const plan = { ...makeImage('plan', true), type: 'document' as const };
  const properties: ModularRecordProperties = {
    files: { columnType: 'attachment', value: [plan, makeImage('a', false), makeImage('b', true)] },
    photos: { columnType: 'attachment', value: [makeImage('c', false), makeImage('d', true)] },
  };
  const items = getIndexedGeolocatedModularFolderCarouselItems({ properties });
  // The places run on across columns: a, b, c, d are 0 to 3, and the two without a position still
  // take up theirs.
  expect(items.map(({ id, originalIndex }) => [id, originalIndex])).toEqual([
    ['b', 1],
    ['d', 3],
  ]);
});
