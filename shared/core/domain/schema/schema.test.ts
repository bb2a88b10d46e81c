/*
 * Checks the edits, the flattening, the filtering and the condition test on one small nested tree.
 * Edits and filtering are compared as outline strings, which show the order and nesting of the
 * elements at once. Each test builds its tree anew, because the edits work in place.
 */
import {
  addElementAfterColumnWithKey,
  type FolderSchema,
  legacyReorderElement,
  reorderElement,
  type SchemaElement,
  ZSchemaUtils,
} from '.';
import { makeColumn, makeFolderSchema, makeSection } from './testSchema';

/**
 * Sections sit at two depths, and columns come before, between and after them, so moves can cross
 * levels in both directions. Four elements lie directly in the root, with the indexes 0 to 3.
 */
const makeSchema = () =>
  makeFolderSchema([
    makeColumn('title'),
    makeSection('visit', [makeColumn('date'), makeSection('people', [makeColumn('who')]), makeColumn('notes')]),
    makeSection('closing', [makeColumn('signature', { type: 'signature' })]),
    makeColumn('end'),
  ]);

/** "a b(c d)": the tree in display order. */
const outline = (element: SchemaElement): string =>
  element.elementType === 'column'
    ? element.key
    : `${element.key}(${ZSchemaUtils.orderedSectionElements(element).map(outline).join(' ')})`;

/**
 * The outline of the fresh tree, expected wherever an edit must be refused or a copy must leave
 * its source alone.
 */
const untouched = 'root(title visit(date people(who) notes) closing(signature) end)';

/**
 * What an edit returns is ignored, so `deleteColumn` fits although it returns a boolean.
 */
type Edit = (schema: FolderSchema) => void;

// Each row has a title, an edit and the outline expected after it. Moving `visit` (1) after `end`
// (3) gives 3 + 1 - 1 = 3, since its own removal shifts the anchor back. Moving `end` into
// `closing` gives position 2, which is past the single element there and so appends. In the row
// that adds `new` with the section key `root`, the search never returns its starting section, so
// the element lands in `visit`, the section of its anchor.
test.each<[string, Edit, string]>([
  [
    'an element moves after another one',
    (schema) => reorderElement(schema, { targetKey: 'date', sectionKey: 'root', afterKey: 'visit' }),
    'root(title visit(people(who) notes) date closing(signature) end)',
  ],
  [
    'an element that is to follow itself goes first',
    (schema) => reorderElement(schema, { targetKey: 'notes', sectionKey: 'visit', afterKey: 'notes' }),
    'root(title visit(notes date people(who)) closing(signature) end)',
  ],
  [
    'a column takes no elements',
    (schema) => reorderElement(schema, { targetKey: 'date', sectionKey: 'title' }),
    untouched,
  ],
  [
    'a section does not move into one of its own',
    (schema) => reorderElement(schema, { targetKey: 'visit', sectionKey: 'people' }),
    untouched,
  ],
  [
    'down, after an anchor',
    (schema) => legacyReorderElement(schema, 'visit', { key: 'end', placement: 'after' }),
    'root(title closing(signature) end visit(date people(who) notes))',
  ],
  [
    'down, before an anchor',
    (schema) => legacyReorderElement(schema, 'title', { key: 'end', placement: 'before' }),
    'root(visit(date people(who) notes) closing(signature) title end)',
  ],
  [
    'up, before an anchor',
    (schema) => legacyReorderElement(schema, 'end', { key: 'visit', placement: 'before' }),
    'root(title end visit(date people(who) notes) closing(signature))',
  ],
  [
    'into an anchor that is a section',
    (schema) => legacyReorderElement(schema, 'end', { key: 'closing', placement: 'after' }, true),
    'root(title visit(date people(who) notes) closing(signature end))',
  ],
  [
    'not next to what the section itself holds',
    (schema) => legacyReorderElement(schema, 'visit', { key: 'who', placement: 'after' }),
    untouched,
  ],
  [
    'a new element next to an anchor',
    (schema) => addElementAfterColumnWithKey(schema, makeColumn('new'), { key: 'date', placement: 'after' }, 'root'),
    'root(title visit(date new people(who) notes) closing(signature) end)',
  ],
  [
    'a new element without its anchor',
    (schema) => addElementAfterColumnWithKey(schema, makeColumn('new'), { key: 'gone', placement: 'after' }),
    untouched,
  ],
  [
    'a deleted section takes along what it holds',
    ({ rootSection }) => ZSchemaUtils.deleteColumn(rootSection, 'visit'),
    'root(title closing(signature) end)',
  ],
])('%s', (_, edit, expected) => {
  // A tree shared between rows would carry the edits of one row into the next.
  const schema = makeSchema();
  edit(schema);
  expect(outline(schema.rootSection)).toBe(expected);
});

// Sections have no number of their own and do not interrupt the count: `date` is 1 and `who` is 2,
// although `people` opens between them.
test('columns are numbered through all sections, and know the way to them', () => {
  const elements = ZSchemaUtils.flattenSectionWithPath(makeSchema().rootSection);
  // The paths already leave out the root, so `getStringPath` must not skip its first section; with
  // the default, `visit → date` would become `date`.
  const described = Object.entries(elements).map(([key, { absoluteIndex, path, element }]) => [
    key,
    absoluteIndex,
    ZSchemaUtils.getStringPath(path, element, false),
  ]);
  // The entries are compared as a list, so this also fixes the display order of the result.
  expect(described).toEqual([
    ['title', 0, 'title'],
    ['visit', undefined, 'visit'],
    ['date', 1, 'visit → date'],
    ['people', undefined, 'visit → people'],
    ['who', 2, 'visit → people → who'],
    ['notes', 3, 'visit → notes'],
    ['closing', undefined, 'closing'],
    ['signature', 4, 'closing → signature'],
    ['end', 5, 'end'],
  ]);
});

test('filtering drops columns from a copy and keeps emptied sections', () => {
  const schema = makeSchema();
  // All columns but `signature` have the maker's default type `shortText`, so only that one is
  // left, and `people` stays without content.
  expect(outline(ZSchemaUtils.withoutColumnsOfType(schema, ['shortText']).rootSection)).toBe(
    'root(visit(people()) closing(signature))',
  );
  // The source must still have its columns after the filtering.
  expect(outline(schema.rootSection)).toBe(untouched);
});

// The inner condition is either a composite without conditions or a draft. `some` on an empty list
// is false, so nested empty composites come out false at any depth, while a draft counts by merely
// being there.
test('empty composites ask nothing, a condition being written does', () => {
  const ask = (type: 'composite' | 'draft') =>
    ZSchemaUtils.hasConditions({
      type: 'composite',
      operator: 'and',
      conditions: [type === 'draft' ? { type } : { type, operator: 'or', conditions: [] }],
    });
  expect([ask('composite'), ask('draft')]).toEqual([false, true]);
});
