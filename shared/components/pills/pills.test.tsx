/*
 * Renders ModularCardPills against a small store and compares the texts on the card, in order,
 * with what each column type should give. drawPills builds the schema, the record properties and
 * the store from one table of columns, so that a case needs just a definition and a value.
 */
import { configureStore } from '@reduxjs/toolkit';
import { render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import type { ModularRecordProperty } from 'shared/core/domain/record/types';
import type { ColumnDefinition } from 'shared/core/domain/schema';
import { makeColumn, makeFolderSchema } from 'shared/core/domain/schema/testSchema';
import type { User } from 'shared/core/domain/user';
import { setMomentLocale } from 'shared/core/localisation/dateLocale';
import { numberFormatter } from 'shared/core/localisation/numberFormatter';
import { ModularCardPills } from '.';

// Expected texts such as '£9.50' and '1,200' depend on the locale, so numbers and dates are both
// set before any case runs.
beforeAll(() => {
  numberFormatter.setLocale('en-GB');
  setMomentLocale('en-GB');
});

const option = (label: string, index: number) => ({ label, index, color: '#27BD66' });
const options = { a: option('Roof', 0), b: option('Wall', 1), c: option('Floor', 2) };
const users = { ann: { username: 'Ann Lee', firstName: 'Ann', lastName: 'Lee' }, ben: { username: 'Ben' } };

/**
 * The third entry is the type under which the value was stored, for a column that has changed its
 * type since.
 */
type Column = [definition: ColumnDefinition, value?: unknown, typeBefore?: ColumnDefinition['type']];

/**
 * Gives the drawn texts from top to bottom of the tree, or an empty list when no pill appears.
 */
async function drawPills(columns: Record<string, Column>) {
  const elements = Object.entries(columns).map(([key, [definition]]) => makeColumn(key, definition));
  // Without a value the column gets no property at all, as in a record that was never filled in.
  // The stored type falls back to the column's present one.
  const properties = Object.entries(columns).flatMap(([key, [{ type }, value, columnType = type]]) =>
    value === undefined ? [] : [[key, { columnType, value } as ModularRecordProperty]],
  );
  const schema = makeFolderSchema(elements);
  const store = configureStore({
    reducer: () => ({ schema: { schemas: { schema } }, offline: {} }),
    // These development checks of the toolkit would examine the whole state, which is only a
    // fixture here.
    middleware: (getDefault) => getDefault({ serializableCheck: false, immutableCheck: false }),
  });
  // The key 'gone' has no column in the schema, so every case also shows that an unknown column
  // adds no pill.
  await render(
    <Provider store={store}>
      <ModularCardPills
        schemaId="schema"
        pillColumns={['gone', ...Object.keys(columns)]}
        recordProperties={Object.fromEntries(properties)}
        extraContext={{ poolMembers: users as unknown as Record<string, User>, currencyCode: 'GBP' }}
        testID="site"
      />
    </Provider>,
  );
  // The pattern needs a letter, digit, underscore or hyphen, which passes over blank texts.
  // Joining the children makes one string of a text that was rendered in pieces.
  return screen.queryAllByText(/[\w-]/).map((element) => element.children.join(''));
}

// An undefined value leaves the property out, yet the checkbox still shows its column name,
// 'value'. The number 0 counts as nothing to show. Months in Date start at 0, so the 2 comes out
// as 03.
test.each<[string, ColumnDefinition, unknown, string[]]>([
  ['a text', { type: 'shortText' }, 'Oak', ['Oak']],
  ['an empty text', { type: 'longText' }, '', []],
  ['a number with its unit', { type: 'number', symbol: 'kg' }, 1200, ['1,200\u202fkg']],
  ['nothing of a number', { type: 'number' }, 0, []],
  ['an amount', { type: 'currency' }, 9.5, ['£9.50']],
  ['a date', { type: 'date' }, new Date(2026, 2, 18), ['18/03/2026']],
  ['an address', { type: 'geolocation' }, { coords: {}, address: { description: 'Quay 4' } }, ['Quay 4']],
  [
    'a box that nobody has touched',
    { type: 'checkbox', mode: 'completion', isLockingSection: false },
    undefined,
    ['value'],
  ],
  ['a choice', { type: 'selectSingle', options }, ['b'], ['Wall']],
  ['three choices', { type: 'selectMultiple', options }, ['b', 'a', 'c'], ['Wall', '+ 2']],
  ['a choice that has gone', { type: 'selectMultiple', options }, ['x', 'a'], []],
  ['two people', { type: 'user', allowMultiple: true }, ['ann', 'ben'], ['Ann Lee +1']],
  ['a guest', { type: 'user' }, ['paul'], []],
  ['a signature', { type: 'signature' }, {}, []],
])('a card shows %s', async (_case, definition, value, expected) => {
  expect(await drawPills({ value: [definition, value] })).toEqual(expected);
});

// Both columns hold ['b'] stored as selectSingle. The selectMultiple column can still read it and
// draws 'Wall', whereas the shortText column must add nothing.
test('a value outlives a change from one choice to several, but not to a text', async () => {
  const choices: Column = [{ type: 'selectMultiple', options }, ['b'], 'selectSingle'];
  expect(await drawPills({ choices, text: [{ type: 'shortText' }, ['b'], 'selectSingle'] })).toEqual(['Wall']);
});
