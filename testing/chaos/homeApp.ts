/*
 * Starts the shared store without any screen and offers a test plain functions that dispatch to it
 * or read room ids from it. Nothing is listed before `openHome` has subscribed, which `signIn`
 * does as its last step. Subscriptions, paging and selectors all build on the one `query`, so they
 * speak of the same list.
 */
import { identity } from 'platform/identity';
import { DEFAULT_ROOM_FILTERS } from 'shared/core/modules/filter';
import { selectCurrentPoolLocation } from 'shared/core/modules/pool';
import { RoomActions } from 'shared/core/modules/room';
import {
  RoomCardActions,
  RoomCardUtils,
  selectFilteredPinnedRoomCards,
  selectFilteredRoomCards,
  selectHasMoreRoomCards,
} from 'shared/core/modules/roomCard';
import { runSagaAsPromise } from 'shared/core/runtime/runSagaAsPromise';
import { waitFor } from 'shared/core/runtime/sagaHelpers';
import { getStore } from 'shared/core/runtime/store';
import { injectSharedRedux, type RootState } from 'shared/core/start';

/** The app as it starts on a phone, with the home list on screen. */

injectSharedRedux();
const { dispatch, getState } = getStore<RootState>();
const query = { poolId: 'bridge', userId: 'ann', filters: DEFAULT_ROOM_FILTERS };
/**
 * Derived from `query` and not written out, because `loadMore` and the check for more rooms find
 * the subscription by this id.
 */
const filterId = RoomCardUtils.computeSubscriptionFilterId(query);

export async function signIn(customToken: string): Promise<void> {
  await identity.signInWithCustomToken(customToken);
  await openHome();
}
/**
 * Can be called without `signIn` when the app restarts with its user still known. It waits for the
 * current pool's location before it subscribes.
 */
export async function openHome(): Promise<void> {
  await runSagaAsPromise(waitFor, selectCurrentPoolLocation);
  dispatch(RoomCardActions.subscribeToPinned(query));
  dispatch(RoomCardActions.subscribe(query));
}

/**
 * Returns at once, before the next page is there, so a caller has to poll `getOtherIds` or
 * `isAtEnd`.
 */
export const scroll = () => void dispatch(RoomCardActions.loadMore({ filterId }));
export const isAtEnd = () => !selectHasMoreRoomCards(filterId)(getState());
export const pin = (roomId: string) => void dispatch(RoomActions.pin({ roomId }));
export const unpin = (roomId: string) => void dispatch(RoomActions.unpin({ roomId }));
export const archive = (roomId: string, isArchived: boolean) =>
  void dispatch(RoomActions.changeArchived({ roomId, isArchived }));

export const getPinnedIds = () => selectFilteredPinnedRoomCards(query)(getState()).map(({ roomId }) => roomId);
export const getOtherIds = () => selectFilteredRoomCards(query)(getState()).map(({ roomId }) => roomId);
