/*
 * Tests the search context through its provider, and `startNearMatch` by itself. The back end is
 * mocked so that each search stays pending until the test settles it through `answers`, which lets
 * answers arrive late or in the wrong order. `openSearch` renders the context in room `site` with
 * a real store and returns helpers to search and to read what is shown. The store's alert reducer
 * is the real one, so the message to the user can be checked there.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import { Firestore } from 'shared/core/backend/documents';
import { NetworkError } from 'shared/core/backend/errors';
import { alertReducers } from 'shared/core/modules/alert';
import { byId, makeLog, makeMessage } from 'shared/core/modules/message/testMessages';
import { useMeshContext } from 'shared/uiKit/hooks';
import { startNearMatch } from './results/startNearMatch';
import { SearchConversationContext, SearchConversationContextProvider } from './SearchConversationContext';

jest.mock('platform/analytics', () => ({ productAnalytics: { track: async () => {} } }));
// Jest lifts these mocks above the imports, so the context gets them as well.
jest.mock('shared/core/backend/api', () => ({ Api: { searchMessagesInRoom: jest.fn() } }));
jest.mock('shared/core/backend/documents', () => ({ Firestore: { fetchNamedMessages: jest.fn() } }));

const user = { userAuth: { uid: 'ann' }, users: {}, blockedUserIds: { rude: true } };
/**
 * Two messages that may be shown, one from a blocked sender and one log.
 */
const messages = byId(
  makeMessage({ id: 'wall' }),
  makeMessage({ id: 'door' }),
  makeMessage({ id: 'insult', senderId: 'rude' }),
  makeLog({ id: 'log' }),
);
/**
 * Kept by query, so searches can be settled in any order; the same query searched twice would keep
 * only the later one.
 */
const answers: { [query: string]: { resolve(ids: string[]): void; reject(error: Error): void } } = {};

async function openSearch() {
  const store = configureStore({ reducer: { user: (state = user) => state, alert: alertReducers } });
  const wrapper = ({ children }: PropsWithChildren) => (
    <Provider store={store}>
      <SearchConversationContextProvider>{children}</SearchConversationContextProvider>
    </Provider>
  );
  const { result } = await renderHook(() => useMeshContext(SearchConversationContext), { wrapper });
  await act(async () => result.current.setRoomId('site'));
  // Two steps, because `executeSearch` reads the query from the rendered state. The `void` keeps
  // `act` from waiting for an answer that the test gives only later.
  const search = async (query: string) => {
    await act(async () => result.current.setQuery(query));
    await act(async () => void result.current.executeSearch());
  };
  const shown = () => result.current.results.map(({ message }) => message.id);
  return { store, search, shown, current: () => result.current };
}

beforeEach(() => {
  jest
    .mocked(Firestore.fetchNamedMessages)
    .mockImplementation(async (ids) => Object.fromEntries(Object.entries(messages).filter(([id]) => ids.includes(id))));
  jest.mocked(Api.searchMessagesInRoom).mockImplementation(
    ({ query }) =>
      new Promise((resolve, reject) => {
        // Each id comes back with the query as its only match.
        answers[query] = { resolve: (ids) => resolve(ids.map((id) => ({ id, matches: [query] }))), reject };
      }),
  );
});

test('a late answer to an older word, or for a room that was left, shows nothing', async () => {
  const { search, shown, current } = await openSearch();
  await search('w');
  await search('wall');
  // Of these four only `wall` is left: `log` is a log, `insult` comes from a blocked sender, and
  // no message is found for `gone`.
  await act(async () => answers.wall?.resolve(['log', 'wall', 'insult', 'gone']));
  // The older search answers last and must not replace the newer results.
  await act(async () => answers.w?.resolve(['door']));
  expect([shown(), current().fetching]).toEqual([['wall'], false]);

  // This search is still on its way when the room changes, so its answer meets a context that has
  // been reset.
  await search('door');
  await act(async () => current().setRoomId('other'));
  await act(async () => answers.door?.resolve(['door']));
  expect(current()).toMatchObject({ query: '', results: [], hasSearched: false, fetching: false });
});

test('without network it says so, and shows nothing of the search before', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const { store, search, shown, current } = await openSearch();
  await search('wall');
  await act(async () => answers.wall?.resolve(['wall']));
  await search('door');
  // A network error leads to the info alert; other failures would give an error alert.
  const lost = new NetworkError('lost', { path: '', elapsedDurationMs: 0, cause: undefined });
  await act(async () => answers.door?.reject(lost));
  expect([shown(), current().query, current().fetching]).toEqual([[], 'door', false]);
  expect(store.getState().alert).toMatchObject({ type: 'info', title: 'offlineDefaultTitle' });
});

/**
 * 17 characters, 20 times: `door` then stands at 344, far beyond the 150 in sight. The cut looks
 * for a space from 304 on, finds one at 305 and starts at 306, two sentences before the match. The
 * row of 300 letters has no space there, so it is cut right at the match.
 */
const long = 'The wall is dry. '.repeat(20);
test.each([
  ['a short text', 'The door is open', 'The door is open'],
  ['a long text', `${long}The door is open`, '… The wall is dry. The wall is dry. The door is open'],
  ['a long word', `${'x'.repeat(300)}door`, '… door'],
  ['a text found by its file', long, long],
])('%s is shown from near what was found in it', (_name, content, shown) => {
  expect(startNearMatch([{ type: 'text', content }], ['door'])).toEqual([{ type: 'text', content: shown }]);
});
