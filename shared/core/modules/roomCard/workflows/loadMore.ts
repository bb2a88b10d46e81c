/*
 * Loads further pages at the end of a list on request, and begins the loaded part anew when the
 * search text changes. Both rely on the cursors of the page: `lastAtAll` tells where to go on, and
 * a reset puts it back to the end of the live page.
 */
import { call, delay, put, race, select, take, takeEvery } from 'typed-redux-saga';
import { BatchActions } from '../../../runtime/batching';
import { RoomCardActions, RoomCardStateActions } from '../actions';
import { selectRoomCardsPage } from '../selectors';
import type { RoomCardCursor } from '../types';
import {
  createReloadActions,
  fixPotentialOffset,
  isEndOfLoad,
  loadPage,
  RETRY_PAUSE_MS,
  setStartOfLoaded,
} from './loading';

function* loadAfter(filterId: string, startAfter: RoomCardCursor, isRetry: boolean) {
  // Some screens ask again as soon as a load has ended, also where it has failed.
  if (isRetry) yield* delay(RETRY_PAUSE_MS);
  const { first, last, isFull } = yield* loadPage(filterId, startAfter);
  // Read after the load, as a snapshot may have moved the end of the live page meanwhile.
  const page = yield* select(selectRoomCardsPage(filterId));
  const { firstLoaded, lastFromSubscription } = page?.cursorContext ?? {};
  const isFirstLoad = first && !firstLoaded;
  // A page that isn't full was the last. `lastAtAll` is then cleared, and further requests return
  // at once.
  yield* put(
    BatchActions({
      actions: [
        ...(isFirstLoad ? [setStartOfLoaded(filterId, first, lastFromSubscription)] : []),
        RoomCardStateActions.setCursorForLastAtAll({ filterId, cursor: isFull ? last : undefined }),
        RoomCardStateActions.setHasMore({ filterId, hasMore: isFull }),
        RoomCardStateActions.setAlreadyMoreLoaded({ filterId, alreadyMoreLoaded: true }),
        RoomCardStateActions.setHasError({ filterId, hasError: false }),
      ],
    }),
  );
  // Cards may have left the live page while those after it were on their way.
  if (isFirstLoad && lastFromSubscription && lastFromSubscription !== startAfter) {
    // The cursors are compared as objects: until a new snapshot comes, `lastAtAll` and
    // `lastFromSubscription` hold the same one.
    yield* fixPotentialOffset(filterId, lastFromSubscription);
  }
}

export function* loadMoreRoomCardsSaga() {
  yield* takeEvery(RoomCardActions.loadMore, function* ({ payload: { filterId } }) {
    const page = yield* select(selectRoomCardsPage(filterId));
    // `takeEvery` doesn't hold back a second request. The flag does, or the same page would be
    // loaded twice.
    if (!page?.cursorContext.lastAtAll || page.isLoadingMore) return;
    const { lastAtAll, hasError } = page.cursorContext;
    yield* put(RoomCardStateActions.setIsLoadingMore({ filterId, isLoadingMore: true }));
    try {
      const { end } = yield* race({
        load: call(loadAfter, filterId, lastAtAll, hasError),
        end: take(isEndOfLoad(filterId)),
      });
      // The flag is left alone: it is reset along with the list, and a newer load may have set it
      // again.
      if (end) return;
    } catch (error) {
      console.error('Cannot load more room cards', error);
      // The cursor hasn't moved, so the next request tries the same page, after a pause.
      yield* put(RoomCardStateActions.setHasError({ filterId, hasError: true }));
    }
    yield* put(RoomCardStateActions.setIsLoadingMore({ filterId, isLoadingMore: false }));
  });
}

export function* updateSearchTextSaga() {
  yield* takeEvery(RoomCardActions.updateSearchText, function* ({ payload: { filterId, value } }) {
    // Loads nothing itself: the new text counts from the next request on.
    yield* put(
      BatchActions({
        actions: [
          RoomCardStateActions.setHasError({ filterId, hasError: false }),
          RoomCardStateActions.setSearchText({ filterId, searchText: value }),
          ...createReloadActions(filterId),
        ],
      }),
    );
  });
}
