/*
 * Runs the hook against a real message store and a faked message source, to see which rows it
 * shows while the network is slow, fails or sends little of use. Each test puts messages in the
 * store, sets what the source answers and when, then moves a fake clock and looks at the rows. The
 * store and the mocks are shared by all tests, so what one leaves behind can reach the next.
 */
import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { byId, makeMessage } from 'shared/core/modules/message/testMessages';
import { MessageDataSelectors, MessageDataStateActions, messageDataReducer } from 'shared/core/modules/messageData';
import type { createMessageSource } from 'shared/core/modules/messageWindow';
import { useBidirectionalMessageProps } from './useBidirectionalMessageProps';

jest.mock('platform/documents', () => ({}));
jest.mock('platform/identity', () => ({ identity: { onIdentityChange: () => () => {} } }));
jest.mock('platform/network', () => ({ reachability: { onReport: () => () => {} } }));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => null } }));
// Jest lifts this call above the imports and lets the factory name an outer variable only if it
// begins with "mock". The variable is read when the source is created, by which time it is set.
jest.mock('shared/core/modules/messageWindow/messageSource', () => ({ createMessageSource: () => mockSource }));

/**
 * Both slices stay as they are, since their reducers return what they get. The last test depends
 * on eve being blocked.
 */
const given = { app: { network: { isInternetReachable: true } }, user: { blockedUserIds: { eve: true } } };
const store = configureStore({
  reducer: combineReducers({
    app: (state = given.app) => state,
    user: (state = given.user) => state,
    messageData: messageDataReducer,
  }),
  // Messages carry Date objects, which the serializable check would warn about.
  middleware: (getDefault) => getDefault({ serializableCheck: false, immutableCheck: false }),
});
const room = { roomId: 'site' };
const message = makeMessage(room);
type Source = ReturnType<typeof createMessageSource>;
/**
 * By default the device has kept nothing, so a failed opening leaves the screen empty unless a
 * test provides a run.
 */
const fetchKept = jest.fn<ReturnType<Source['fetchKept']>, []>(async () => []);
const fetchLast = jest.fn<ReturnType<Source['fetchLast']>, []>();
const fetchAroundId = jest.fn<ReturnType<Source['fetchAroundId']>, [string]>();
const fetchBeforeId = jest.fn<ReturnType<Source['fetchBeforeId']>, [string]>();
const mockSource: Partial<Source> = {
  getIdFromItem: ({ id }) => id,
  // The source reads and writes the list in the same store that the hook selects from, so a page
  // that is stored comes back as rows.
  getLinkedList: () => MessageDataSelectors.selectMessageLinkedList('site')(store.getState()),
  storeLinkedList: (linkedList) => void store.dispatch(MessageDataStateActions.addLinkedList({ ...room, linkedList })),
  fetchLast,
  fetchAroundId,
  fetchBeforeId,
  fetchKept,
};

const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
const open = (startId?: string) =>
  useBidirectionalMessageProps(
    startId,
    'site',
    async () => {},
    () => undefined,
  );

beforeEach(() => {
  // The hook measures its waiting with setTimeout and Date.now, and the fake clock moves both.
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(console, 'log').mockImplementation();
});

test('on a network that does not answer, what the device has kept is shown before long', async () => {
  const page = { messages: byId(message), messageDocs: {}, shouldActAsNewMessage: false };
  store.dispatch(MessageDataStateActions.addMessages({ ...room, ...page }));
  // Never settles, so neither success nor failure can end the wait: only the patience of 700 ms
  // brings out the kept message.
  fetchLast.mockReturnValueOnce(new Promise(() => {}));
  fetchKept.mockResolvedValueOnce([[message]]);
  const { result, unmount } = await renderHook(() => open(), { wrapper });
  expect(result.current.rows.messagesToDisplay).toEqual([]);
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(result.current.rows.messagesToDisplay).toEqual([message]);
  await unmount();
  // The next test counts the calls of fetchLast from zero.
  fetchLast.mockClear();
});

test('a conversation whose first messages fail to come asks for them again, also when the network seems fine', async () => {
  const page = { messages: byId(message), messageDocs: {}, shouldActAsNewMessage: false };
  store.dispatch(MessageDataStateActions.addMessages({ ...room, ...page }));
  fetchLast.mockRejectedValueOnce(new Error('lost')).mockRejectedValueOnce(new Error('lost'));
  fetchLast.mockResolvedValue({ items: [message], end: true });

  const { result } = await renderHook(() => open(), { wrapper });
  expect(result.current.rows.messagesToDisplay).toEqual([]);
  // Each act ends by flushing renders and effects, so a new failure count reaches useRetries
  // before the clock goes on.
  for (let seconds = 0; seconds < 10; seconds += 2) await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(result.current.rows.messagesToDisplay).toEqual([message]);
  // Two failures and one success. Once the target is on screen, a retry has nothing left to ask
  // for.
  expect(fetchLast).toHaveBeenCalledTimes(3);
});

test('a conversation that opens slowly is never empty again, whatever becomes of a jump in the meantime', async () => {
  const page = { messages: byId(message), messageDocs: {}, shouldActAsNewMessage: false };
  store.dispatch(MessageDataStateActions.addMessages({ ...room, ...page }));
  // Names no list, so that this test doesn't begin with one that an earlier test stored.
  store.dispatch(MessageDataStateActions.setLinkedList(room));
  fetchKept.mockResolvedValueOnce([[message]]);
  const found = { before: [], item: message, after: [], ends: { before: true, after: true } };
  fetchAroundId.mockImplementation(async (id) => {
    await new Promise((resolve) => setTimeout(resolve, id === message.id ? 1500 : 3000));
    if (id === message.id) return found;
    throw new Error('lost');
  });

  const { result } = await renderHook(() => open(message.id), { wrapper });
  await act(() => jest.advanceTimersByTimeAsync(1000));
  // Caught at once, because it rejects while the loop below is still running. It starts at 1000 ms
  // and fails at 4000. If the opening had given way to it, the retry then takes 1500 ms more and
  // ends at 5500, within the 6000 that the loop reaches.
  const jump = result.current.showMessage('elsewhere').catch(() => 'failed');
  for (let seconds = 0; seconds < 5; seconds += 1) {
    expect(result.current.rows.messagesToDisplay).toEqual([message]);
    await act(() => jest.advanceTimersByTimeAsync(1000));
  }
  expect([await jump, result.current.isOpen]).toEqual(['failed', true]);
});

test.each([
  ['stays there', false],
  ['is taken to the newest message once they ask for it', true],
])('whoever reads what stands in for a conversation %s', async (_, isEndWanted) => {
  const newest = makeMessage(room);
  const page = { messages: byId(message, newest), messageDocs: {}, shouldActAsNewMessage: false };
  store.dispatch(MessageDataStateActions.addMessages({ ...room, ...page }));
  store.dispatch(MessageDataStateActions.setLinkedList(room));
  fetchKept.mockResolvedValueOnce([[message]]);
  const ends = { before: true, after: false };
  fetchAroundId.mockResolvedValue({ before: [], item: message, after: [], ends });
  fetchLast.mockImplementationOnce(async () => {
    await new Promise((resolve) => setTimeout(resolve, 1500));
    return { items: [newest], end: false };
  });
  const scrollTo = jest.fn(async () => {});
  const readsFirst = () => message.id;

  const { result } = await renderHook(() => useBidirectionalMessageProps(undefined, 'site', scrollTo, readsFirst), {
    wrapper,
  });
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await act(() => result.current.onScroll({ contentHeight: 800, scrollHeight: 800, scroll: 0 }));
  // Takes that mark back and restarts the reading time. At 1500 ms only 500 of the 3000 have
  // passed, so the newest message wins. No second request goes out, as the newest was wanted
  // already.
  if (isEndWanted) await act(() => result.current.requestNewest());
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(result.current.rows.messagesToDisplay).toEqual([isEndWanted ? newest : message]);
});

test('what a conversation had failed to open with takes nobody away from a message that they look for', async () => {
  const found = makeMessage(room);
  const page = { messages: byId(message, found), messageDocs: {}, shouldActAsNewMessage: false };
  store.dispatch(MessageDataStateActions.addMessages({ ...room, ...page }));
  store.dispatch(MessageDataStateActions.setLinkedList(room));
  fetchAroundId.mockRejectedValueOnce(new Error('lost')).mockImplementation(async (id) => {
    await new Promise((resolve) => setTimeout(resolve, 3000));
    const item = id === found.id ? found : message;
    return { before: [], item, after: [], ends: { before: false, after: false } };
  });
  // One row is too few, so the hook asks for earlier ones. An empty page leaves the rows as they
  // are.
  fetchBeforeId.mockResolvedValue({ items: [], end: false });

  const { result } = await renderHook(() => open(message.id), { wrapper });
  await act(() => jest.advanceTimersByTimeAsync(1000));
  // Not awaited, as its answer needs the clock that only the next step moves.
  void result.current.showMessage(found.id);
  // The message is found at 4000 ms. The remaining time would let a late retry of the opening,
  // which takes 3000, replace it.
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  expect(result.current.rows.messagesToDisplay).toEqual([found]);
});

test('pages full of messages by somebody who is blocked hide nobody else', async () => {
  const others = makeMessage({ ...room, id: '0' });
  const hidden = ['1', '2', '3'].map((id) => makeMessage({ ...room, id, senderId: 'eve' }));
  const page = { messages: byId(others, ...hidden), messageDocs: {}, shouldActAsNewMessage: false };
  store.dispatch(MessageDataStateActions.addMessages({ ...room, ...page }));
  store.dispatch(MessageDataStateActions.setLinkedList(room));
  fetchLast.mockResolvedValue({ items: hidden.slice(2), end: false });
  // Gives the one message before the id: for 3 it is slice(2, 3), message 2, and for 1 it is
  // slice(0, 1), the visible one, with the end reached. The rows stay empty until then, so each
  // change of the list has to set off the next load.
  fetchBeforeId.mockImplementation(async (id) => ({
    items: [others, ...hidden].slice(Number(id) - 1, Number(id)),
    end: id === '1',
  }));

  const { result } = await renderHook(() => open(), { wrapper });
  await act(() => jest.advanceTimersByTimeAsync(100));
  expect(result.current.rows).toMatchObject({ messagesToDisplay: [others], firstChunkIsInView: true });
});
