/*
 * Puts one record into a Redux store, draws its card and checks the texts, the colour of the due
 * date and what a press does. `showCard` does the setup for both tables of cases, which differ
 * only in the record's properties. Since dates and lateness are compared with fixed texts, the
 * locale and the clock are set before any test runs.
 */
import { configureStore } from '@reduxjs/toolkit';
import { fireEvent, render } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { Provider } from 'react-redux';
import { makeModularFolder } from 'shared/core/domain/record/testRecord';
import type { ModularRecordProperties } from 'shared/core/domain/record/types';
import { makeColumn, makeFolderSchema } from 'shared/core/domain/schema/testSchema';
import { setMomentLocale } from 'shared/core/localisation/dateLocale';
import { modularFolderReducers, OfflineModularFolderStateActions } from 'shared/core/modules/modularFolder';
import { poolReducers } from 'shared/core/modules/pool';
import { userReducers } from 'shared/core/modules/user';
import { Color } from 'shared/uiKit';
import { SimpleFolderCard } from '.';

beforeAll(() => {
  setMomentLocale('en-GB');
  // Months count from zero, so it's 2 May 2026, 08:00. The clock still runs on with real time, so
  // that awaited rendering isn't stuck on a timer.
  jest.useFakeTimers({ now: new Date(2026, 4, 2, 8), advanceTimers: true });
});
afterAll(() => jest.useRealTimers());

const users = {
  ann: { username: 'Ann Lee', firstName: 'Ann', lastName: 'Lee' },
  ben: { username: 'Ben Carter', firstName: 'Ben', lastName: 'Carter' },
};
const schema = makeFolderSchema(
  [
    makeColumn('title'),
    makeColumn('due', { type: 'date' }),
    makeColumn('who', { type: 'user', allowMultiple: true }),
    makeColumn('done', { type: 'checkbox', mode: 'completion', isLockingSection: false }),
  ],
  { highlightedCheckbox: 'done' },
);

async function showCard(properties: Record<string, object>) {
  const store = configureStore({
    reducer: {
      modularFolders: modularFolderReducers,
      pool: poolReducers,
      schema: () => ({ schemas: { schema } }),
      offline: () => ({}),
      // The reducer's own initial state, with just the users replaced: the card finds names there.
      user: () => ({ ...userReducers(undefined, { type: 'start' }), users }),
    },
    // The records hold `Date` objects, which the serializability check would report.
    middleware: (getDefault) => getDefault({ serializableCheck: false, immutableCheck: false }),
  });
  const crack = makeModularFolder({ id: 'crack', properties: properties as unknown as ModularRecordProperties });
  store.dispatch(OfflineModularFolderStateActions.set({ aggregates: { crack } } as never));
  const open = jest.fn();
  const shown = await render(
    <Provider store={store}>
      <SimpleFolderCard schemaId="schema" modularFolderId="crack" onPress={open} />
    </Provider>,
  );
  // A text with an inserted value has several children, so they are joined before comparing.
  // `queryAllByText` gives an empty list, not an error, where nothing matches.
  return { ...shown, open, texts: () => shown.queryAllByText(/./).map(({ children }) => children.join('')) };
}

const title = { columnType: 'shortText', value: 'Crack' };
/**
 * `paul` isn't among the users but still counts: Ben is shown as BCA, the other two as +2.
 */
const who = { columnType: 'user', value: ['ben', 'ann', 'paul'] };
const due = (value: Date) => ({ columnType: 'date', value });
const done = (updatedBy: string, value = true) => ({
  columnType: 'checkbox',
  value,
  updatedBy,
  updatedAt: new Date(2026, 2, 18, 9, 5),
});

// Once done, who did it and when take the place of the people. With the checkbox at false they are
// back, although `updatedBy` is still filled.
test.each([
  [
    'is to be done by some people until a day',
    { title, due: due(new Date(2026, 4, 3)), who },
    ['Crack', 'BCA +2', '03/05/2026'],
  ],
  ['is no longer done', { title, who, done: done('ann', false) }, ['Crack', 'BCA +2']],
  ['is done', { title, who, done: done('ann') }, ['Crack', 'doneBy ALE 09:05 18/03/2026']],
  ['was done by a stranger', { done: done('paul') }, ['doneBy userNonRecognized 09:05 18/03/2026']],
])('the card of a record that %s', async (_case, properties, expected) => {
  const { texts } = await showCard(properties);
  expect(texts()).toEqual(expected);
});

// Lateness goes by the day, not the hour: 07:00 today has passed at 08:00 and isn't late, while
// 23:00 yesterday is.
test.each([
  ['yesterday', new Date(2026, 4, 1, 23), '01/05/2026', true],
  ['this morning', new Date(2026, 4, 2, 7), '02/05/2026', false],
])('what was due %s', async (_case, date, text, isLate) => {
  const { getByText, open } = await showCard({ title, due: due(date) });
  const pill = getByText(text);
  expect(StyleSheet.flatten(pill.props.style).color === Color.ORANGE_BASIC).toBe(isLate);
  // Pressed on the pill, not on the card itself: the press must still reach the card's handler,
  // and just once.
  await fireEvent.press(pill);
  expect(open).toHaveBeenCalledTimes(1);
});
