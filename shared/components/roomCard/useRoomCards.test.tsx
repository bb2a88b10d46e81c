/*
 * Checks when the list of rooms talks to the store and the back end, and what it reports while
 * typing, after errors and without network. The hook runs on a store that records actions and
 * never changes, so a page stays in the state that a test gave it. Time is faked, and tests move
 * it forward to pass the pauses of the hook.
 */
import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { DEFAULT_ROOM_FILTERS, type RoomFilters } from 'shared/core/modules/filter';
import { RoomCardUtils } from 'shared/core/modules/roomCard';
import { type RoomCardsOptions, useRoomCards } from './useRoomCards';

const query = { poolId: 'acme', userId: 'ann', filters: DEFAULT_ROOM_FILTERS };
/**
 * Computed by the same function as in the code, from the same pool, user and filters. The page
 * must lie under this key to be found.
 */
const filterId = RoomCardUtils.computeSubscriptionFilterId(query);

/**
 * What differs between the tests. Left out, it means an online list without errors and without
 * rooms.
 */
type Circumstances = { hasError?: boolean; isOnline?: boolean; roomIds?: readonly string[] };

/** A list of which there is more. */
async function show(options: RoomCardsOptions, circumstances: Circumstances = {}) {
  // The page always claims to have more, so that a missing request is due to the hook and not to a
  // list at its end.
  const { hasError = false, isOnline = true, roomIds = [] } = circumstances;
  const page = {
    query,
    cursorContext: { hasMore: true, alreadyMoreLoaded: false, hasError },
    idsFromSubscription: roomIds,
    idsFromLoaded: [],
    isLoading: false,
    isLoadingMore: false,
  };
  const actions: UnknownAction[] = [];
  const state = {
    user: { userAuth: { uid: 'ann' } },
    app: { network: { isInternetReachable: isOnline } },
    roomCard: { roomCards: {}, pages: { [filterId]: page }, pinnedRoomCardIds: {}, arePinnedRoomCardsLoading: false },
  };
  const store = configureStore({
    reducer: (before = state, action) => {
      // Leaves out the setup actions of Redux, which would break the exact comparisons below.
      if (!action.type.startsWith('@@')) actions.push(action);
      return before;
    },
  });
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  const { result, rerender } = await renderHook(useRoomCards, { initialProps: options, wrapper });
  return {
    // A function, since the result is replaced on each render and a copy taken once would grow
    // stale.
    cards: () => result.current,
    rerender,
    /** What was asked since the last time. */
    takeActions: (type?: string) => actions.splice(0).filter((action) => !type || action.type === type),
  };
}
/**
 * Builds new objects on each call, so the hook can't rely on the identity of its filters.
 */
const withFilters = (filters: Partial<RoomFilters>) => ({
  poolId: 'acme',
  filters: { ...DEFAULT_ROOM_FILTERS, ...filters },
});

// Has to precede the rendering of the hook, or its timers would run on the real clock.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('the store hears of every letter, the back end only once nobody types', async () => {
  const { cards, rerender, takeActions } = await show(withFilters({}));
  // Throws away what opening the list has dispatched, to leave only what typing causes.
  takeActions();
  // Each letter comes 100 ms after the last, and each time the list is asked for more. None of
  // these requests may get through while the user types.
  for (const searchText of ['a', 'ab', 'abc']) {
    await rerender(withFilters({ searchText }));
    await act(() => jest.advanceTimersByTimeAsync(100));
    await act(async () => cards().loadMore());
  }
  expect(cards().isTyping).toBe(true);
  // All three carry the same filterId: the search text isn't part of what identifies a list.
  expect(takeActions()).toEqual(
    ['a', 'ab', 'abc'].map((value) => ({ type: '@roomCard/updateSearchText', payload: { filterId, value } })),
  );
  // Three held-back requests end in a single one, once 400 ms have gone by without a letter.
  await act(() => jest.advanceTimersByTimeAsync(400));
  expect(takeActions()).toEqual([{ type: '@roomCard/loadMore', payload: { filterId } }]);
});

// One request goes out on opening and the next within five seconds. As the page keeps its error,
// only time can have caused the second.
test.each([false, true])('a list that has failed is tried again after a while (all of it: %s)', async (loadAll) => {
  const { takeActions } = await show({ ...withFilters({}), loadAll }, { hasError: true });
  expect(takeActions('@roomCard/loadMore')).toHaveLength(1);
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(takeActions()).toEqual([{ type: '@roomCard/loadMore', payload: { filterId } }]);
});

test('a blank behind the last word changes nothing', async () => {
  const { cards, rerender, takeActions } = await show(withFilters({ searchText: 'roof' }));
  // Lets the pause after the first text run out, so that isTyping could only become true again
  // through the blank.
  await act(() => jest.advanceTimersByTimeAsync(400));
  takeActions();
  await rerender(withFilters({ searchText: 'roof ' }));
  expect(cards().isTyping).toBe(false);
  expect(takeActions()).toEqual([]);
});

// Typing on keeps the subscription, and another status ends it. The closing action must equal the
// opening one but for its type, with the text "a" of that time and not the later "ab", so that
// both name the same subscription.
test('other filters are another list, which is closed as it was opened', async () => {
  const { rerender, takeActions } = await show(withFilters({ searchText: 'a' }));
  const [opened] = takeActions('@roomCard/subscribe');
  await rerender(withFilters({ searchText: 'ab' }));
  expect(takeActions('@roomCard/unsubscribe')).toEqual([]);
  await rerender(withFilters({ searchText: 'ab', statusId: 'done' }));
  expect(takeActions('@roomCard/unsubscribe')).toEqual([{ ...opened, type: '@roomCard/unsubscribe' }]);
});

// Offline and without a known room, an empty result could just mean that nothing was loaded, so it
// is reported as an error. Online it is believed. One known id is enough to trust it offline too,
// even if the search leaves nothing to show.
test.each([
  { isOnline: true, roomIds: [], hasError: false },
  { isOnline: false, roomIds: [], hasError: true },
  // None that was looked for: the list itself is known.
  { isOnline: false, roomIds: ['roof'], hasError: false },
])('without network, an empty list is not taken for one without rooms: %j', async ({ hasError, ...circumstances }) => {
  const { cards } = await show(withFilters({ searchText: 'cellar' }), circumstances);
  expect(cards()).toMatchObject({ otherRoomCards: [], hasError });
});

// Covers opening as well as an explicit loadMore, both of which would need a pool to address.
test('nothing is asked for before there is a pool', async () => {
  const { cards, takeActions } = await show({ poolId: undefined, filters: DEFAULT_ROOM_FILTERS });
  await act(async () => cards().loadMore());
  expect(takeActions()).toEqual([]);
});
