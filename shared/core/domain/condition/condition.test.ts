/*
 * Checks the condition engine from outside, through `executeCondition`, and the text helpers that
 * searching relies on. Tables of cases run against one small schema whose column keys are their
 * types, so that a value alone tells which column it belongs to. `holds` fills in whatever a case
 * leaves out. Conditions on the record take their values from the properties, those on the room
 * from the context.
 */
import type { ModularRecordProperties, ModularRecordProperty } from '../record/types';
import type { ColumnDefinition } from '../schema/columnTypes';
import { makeColumn, makeSection } from '../schema/testSchema';
import {
  type Condition,
  executeCondition,
  longuestNonTemplatedText,
  normalizeSoughtText,
  normalizeTextForSearch,
  type RecordContext,
  removeDiacritics,
} from '.';

const select = { options: {} };
/**
 * Types such as "user", "date" and "number" are missing here because the cases use them just for
 * the wanted side, which needs no column.
 */
const definitions: ColumnDefinition[] = [
  { type: 'selectSingle', ...select },
  { type: 'selectMultiple', ...select },
  { type: 'checkbox', mode: 'completion', isLockingSection: false },
  { type: 'automatedCreatedAt' },
  { type: 'currency' },
  { type: 'longText' },
  { type: 'roomMembers' },
  { type: 'signature' },
];
/** One column of each type, its type being its key. */
const root = makeSection('root', [
  makeSection(
    'inner',
    definitions.map((definition) => makeColumn(definition.type, definition)),
  ),
]);

const holds = (condition: Condition, properties: ModularRecordProperties = {}, context: RecordContext = {}) =>
  executeCondition(root, context, {}, properties, condition, 'folder');

/**
 * Called without arguments it gives an empty list, which differs from a property without any
 * `value`. Cases use both, as they must count as equally empty.
 */
const single = (...value: string[]) => ({ columnType: 'selectSingle', value }) as const;
const multiple = (...value: string[]) => ({ columnType: 'selectMultiple', value }) as const;
const user = (...value: string[]) => ({ columnType: 'user', value }) as const;
/**
 * A date and time without a zone is read as local time, which fits the comparison by local days. A
 * date alone would be read as UTC and could fall on the day before.
 */
const day = (value: string) => ({ columnType: 'date', value: new Date(value) }) as const;

// Own and wanted types may differ: a single choice is compared with a multiple one, a currency
// with a number, an automated date with a picked one. Absent, null and empty values are listed for
// several types because each must come out as empty, while the currency 0 must not.
test.each<
  [own: ModularRecordProperty, predicate: string, wanted: ModularRecordProperty | undefined, expected: boolean]
>([
  [single('a'), 'is', single('a'), true],
  [{ columnType: 'selectSingle' }, 'is', single(), true],
  [{ columnType: 'selectSingle' }, 'isAnyOf', multiple('a'), false],
  [{ columnType: 'selectSingle' }, 'isNoneOf', multiple('a'), true],
  [single('b'), 'isNoneOf', multiple('a', 'b'), false],
  [multiple(), 'isExactly', multiple(), true],
  [multiple('a', 'b'), 'isExactly', multiple('b', 'a'), true],
  [multiple('a'), 'isExactly', multiple('a', 'b'), false],
  [multiple('a'), 'hasAllOf', multiple(), true],
  [multiple(), 'hasAllOf', multiple(), false],
  [multiple('a', 'b'), 'hasAllOf', multiple('b', 'c'), false],
  [multiple('a', 'b'), 'hasAnyOf', multiple('b', 'c'), true],
  [multiple('a'), 'hasNoneOf', multiple(), true],
  [multiple(), 'isEmpty', undefined, true],
  [{ columnType: 'checkbox', value: true, updatedBy: 'jean' }, 'isCheckedByAnyOf', user('jean', 'ana'), true],
  [{ columnType: 'checkbox', value: false, updatedBy: 'jean' }, 'isCheckedByNoneOf', user('jean'), true],
  [{ columnType: 'automatedCreatedAt', value: new Date('2024-05-01T12:30') }, 'is', day('2024-05-01T09:00'), true],
  [{ columnType: 'automatedCreatedAt' }, 'isEqualOrBefore', day('2024-05-01T09:00'), false],
  [{ columnType: 'currency', value: 0 }, 'isNotEmpty', undefined, true],
  [{ columnType: 'currency', value: 10 }, 'lessThanSymbol', { columnType: 'number', value: 9 }, false],
  [{ columnType: 'currency' }, 'lessThanSymbol', { columnType: 'number', value: 9 }, false],
  [
    { columnType: 'longText', value: 'Façade à revoir' },
    'contains',
    { columnType: 'shortText', value: 'FACADE' },
    true,
  ],
  [{ columnType: 'roomMembers', value: ['jean'] }, 'hasAnyOf', user('jean'), true],
  [{ columnType: 'signature', value: null }, 'isEmpty', undefined, true],
])('%j %s %j: %s', (own, predicate, wanted, expected) => {
  // The column's type serves as its key. The column stands in the section "inner", so finding it
  // takes a search below the root.
  const on = { columnKey: own.columnType, predicate };
  // Predicates such as `isEmpty` have nothing to compare with and form a standalone condition, so
  // a case without a wanted value picks that kind.
  const condition: Condition = wanted
    ? { type: 'couple-record', ...on, value: wanted }
    : { type: 'standalone-record', ...on };
  expect(holds(condition, { [own.columnType]: own })).toBe(expected);
});

// Empty groups follow `every` and `some`: "and" over nothing holds, "or" over nothing does not. A
// draft holds, so that a half-written condition hides nothing, whereas a missing column fails even
// `isEmpty`.
test.each<[string, Condition, boolean]>([
  ['nothing that all must hold', { type: 'composite', operator: 'and', conditions: [] }, true],
  ['nothing of which one must hold', { type: 'composite', operator: 'or', conditions: [] }, false],
  ['a condition being written', { type: 'draft' }, true],
  ['a column that is gone', { type: 'standalone-record', columnKey: 'gone', predicate: 'isEmpty' }, false],
  ['a comparison with nothing', { type: 'metadata', predicate: 'hasAnyOf' }, false],
  ["the room's labels", { type: 'metadata', predicate: 'hasAnyOf', value: multiple('urgent') }, true],
  ["the room's state", { type: 'standalone-metadata', predicate: 'isNotArchived' }, false],
])('%s', (_, condition, expected) => {
  // These belong to the room's record. The tested record itself is passed as empty, so the labels
  // can only be found through the context.
  const properties = { labels: multiple('urgent') };
  const record = { id: 'room', schemaId: 'schema', type: 'default', properties } as const;
  expect(holds(condition, {}, { room: { isArchivedForAll: true, record } })).toBe(expected);
});

// "valueOf" is there because every plain object inherits a method of that name: a bare lookup in a
// table of predicates would find it and take it for a known one.
test.each<[Condition, string]>([
  [
    { type: 'couple-record', columnKey: 'currency', predicate: 'rhymes', value: single() },
    'Condition currency rhymes selectSingle was written but does not exist',
  ],
  [
    { type: 'standalone-record', columnKey: 'currency', predicate: 'rhymes' },
    'Standalone condition currency rhymes was written but does not exist',
  ],
  [
    { type: 'standalone-metadata', predicate: 'valueOf' },
    'Standalone metadata condition valueOf was written but does not exist',
  ],
  [
    { type: 'metadata', predicate: 'rhymes', value: single() },
    'Metadata condition rhymes was written but does not exist',
  ],
])('an unknown predicate does not hold: %j', (condition, warning) => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  expect(holds(condition)).toBe(false);
  // Compares the whole list of calls, so a second warning or an extra argument fails as well.
  expect(warn.mock.calls).toEqual([[warning]]);
  warn.mockRestore();
});

// Splitting letters from their accents is not enough here: œ, ß and ł have no such parts and need
// replacements of their own. İ in lower case leaves a loose dot that has to go, and Korean
// syllables must come out whole.
test.each([
  ['Cœur Éclairé', 'coeur eclaire'],
  ['STRASSE Straße', 'strasse strasse'],
  ['Łódź İzmir e\u0301', 'lodz izmir e'],
  ['× 서울', '× 서울'],
  [undefined, ''],
])('%s is searched as "%s"', (text, expected) => {
  expect(normalizeTextForSearch(text)).toBe(expected);
});

test('letters lose their marks and keep their size', () => {
  // A capital ligature becomes one capital and one small letter, "Œ" giving "Oe". The last word
  // holds its accent as a separate character.
  expect(removeDiacritics('Élodie Œuvre Ærø ß × Łódź e\u0301')).toBe('Elodie Oeuvre Aero ss × Lodz e');
});

test('a phone completes a word with a blank, which nobody looks for', () => {
  expect(normalizeSoughtText('Étage ')).toBe('etage');
});

test('the longest piece of a template that every text made from it shows', () => {
  // Placeholders and tags both cut the text. That leaves "Report", "of the" and "site visit", and
  // the last is the longest. Were the tag merely dropped, "of the site visit" would win, which the
  // text with its markup does not contain.
  expect(longuestNonTemplatedText('Report {{date}} of the <b>site visit</b>')).toBe('site visit');
});
