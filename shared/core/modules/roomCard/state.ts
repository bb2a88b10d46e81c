/*
 * Keeps the room cards of the store and the lists that show them. A card is held once, by room id,
 * while the pages and the pinned ids hold ids only, so a changed card changes wherever it is
 * listed. Live and loaded answers both go through `storeCards` into that one record, and their ids
 * go to separate parts of the page. `setPageInitialState` has to come before a list's other
 * actions, as those change nothing in a page that isn't there. Changes of a room are written to
 * its card too, and where one fails, the failure action writes the values it carries over it.
 */
import { createReducer, current, type Draft } from '@reduxjs/toolkit';
import { applyRecordUpdate } from '../../domain/record/properties';
import type { ModularRecordProperties } from '../../domain/record/types';
import type { RoomVisibility } from '../../domain/room';
import { ZSchemaRemarkableColumns } from '../../domain/schema/columnTypes';
import { nullId } from '../../runtime/helpers';
import { mergeInPlace } from '../poolMember/mergeInPlace';
import {
  markRoomRead,
  markRoomReadFailure,
  markRoomUnread,
  markRoomUnreadFailure,
  RoomArchiveStateActions,
  RoomStateActions,
  seeMessage,
  updateRoomRecord,
  updateRoomRecordFailure,
  updateRoomVisibility,
  updateRoomVisibilityFailure,
} from '../room/actions';
import { RoomCardStateActions } from './actions';
import type { MemberRoomCard, RoomCard, RoomCardCursorContext, RoomCardState, RoomCards, RoomCardsPage } from './types';
import { isMemberCard } from './utils';

/**
 * The loading flag starts as true, so that having no pinned ids yet isn't taken for having none.
 */
const initialState: RoomCardState = {
  roomCards: {},
  pages: {},
  pinnedRoomCardIds: {},
  arePinnedRoomCardsLoading: true,
};

type State = Draft<RoomCardState>;
/**
 * Leaves out the cursors, as `Object.assign` would put a partial context in place of the whole
 * one. They go through `changeCursors`, which merges them.
 */
type Changes = Partial<Omit<RoomCardsPage, 'query' | 'cursorContext'>>;

/**
 * Changes for a list without a page are dropped, so they can't create one that has only some of
 * its fields.
 */
function changePage({ pages }: State, filterId: string, changes: Changes): void {
  const page = pages[filterId];
  if (page) Object.assign(page, changes);
}

/**
 * A key given as undefined counts as a change: it is copied too and so clears the cursor. A key
 * that is left out keeps its value.
 */
function changeCursors({ pages }: State, filterId: string, changes: Partial<RoomCardCursorContext>): void {
  const page = pages[filterId];
  if (page) Object.assign(page.cursorContext, changes);
}

/** Cards that come again as they were stay the same objects, so that their rows needn't be drawn anew. */
function replaceCards({ roomCards }: State, received: readonly RoomCard[]): void {
  // The room id is the key, so of two cards for one room in the same answer the later one stays.
  const byRoomId = Object.fromEntries(received.map((roomCard) => [roomCard.roomId, roomCard]));
  // `current` takes a plain copy of the draft. The cards already known are spread in first, as the
  // merge is given the whole record and not just what has come.
  mergeInPlace(roomCards, { ...current(roomCards), ...byRoomId });
}

/** A list may bring both cards of a room that the user has pinned, while the member's own comes with the pinned ones. */
function storeCards(state: State, roomCards: RoomCards): void {
  // A member's card is taken in any case. A pool card is dropped if the stored card of its room is
  // pinned, as it would replace the pin and the unread mark along with the rest.
  const isWanted = (roomCard: RoomCard) => isMemberCard(roomCard) || !state.roomCards[roomCard.roomId]?.pinned;
  replaceCards(state, Object.values(roomCards).filter(isWanted));
}

function changeCard({ roomCards }: State, roomId: string, changes: Partial<RoomCard>): void {
  const roomCard = roomCards[roomId];
  if (roomCard) Object.assign(roomCard, changes);
}

/**
 * A pool card has neither an unread mark nor a pin time, and its `pinned` is always false. The
 * check on the type keeps such values from being written to it.
 */
function changeMemberCard({ roomCards }: State, roomId: string, changes: Partial<MemberRoomCard>): void {
  const roomCard = roomCards[roomId];
  if (roomCard?.type === 'member') Object.assign(roomCard, changes);
}

/**
 * `administrator` is stored as `private`, which `filter` hides from users who aren't in the room
 * unless they look as superadmin. The failure action comes through here as well, so its value is
 * mapped the same way.
 */
const changeVisibility = (
  state: State,
  { payload: { roomId, visibility } }: { payload: { roomId: string; visibility: RoomVisibility } },
) => changeCard(state, roomId, { visibility: visibility === 'administrator' ? 'private' : visibility });

/** Writes changed values of the room's record to the card, and to what the card shows of them. */
function changeRecord({ roomCards }: State, roomId: string, update: ModularRecordProperties): void {
  const roomCard = roomCards[roomId];
  if (!roomCard) return;
  const { ROOM_TITLE, ROOM_STATUS, ROOM_RESPONSIBLE, ROOM_LABELS } = ZSchemaRemarkableColumns;
  const chosen = (key: string) => (update[key]?.value ?? []) as readonly string[];
  // Only columns that the update names are touched. One that is named but has no value empties its
  // field: the title becomes an empty text, status and responsible become `nullId`, the labels an
  // empty list. From a status value of s1, s2 the card takes the first, s1.
  Object.assign(roomCard, {
    ...(update[ROOM_TITLE] && { title: String(update[ROOM_TITLE].value ?? '') }),
    ...(update[ROOM_STATUS] && { statusId: chosen(ROOM_STATUS)[0] ?? nullId }),
    ...(update[ROOM_RESPONSIBLE] && { responsibleId: chosen(ROOM_RESPONSIBLE)[0] ?? nullId }),
    ...(update[ROOM_LABELS] && { labelIds: chosen(ROOM_LABELS) }),
  });
  // The record has to change as well: `geolocationOf`, for one, reads from it and not from a field
  // of the card.
  applyRecordUpdate(roomCard.properties, update);
}

/**
 * Record and unread changes are undone with what the failure payload brings, `rollback` or
 * `oldValue`. Nothing is kept here of the values from before, so the payload must have them.
 */
export const roomCardReducers = createReducer(initialState, (builder) => {
  builder
    .addCase(RoomCardStateActions.setPageInitialState, ({ pages }, { payload: { filterId, queryContext } }) => {
      const { poolId, userId, filters, filterIdPrefix } = queryContext;
      const page: RoomCardsPage = {
        query: { poolId, userId, filters, filterIdPrefix },
        cursorContext: { hasMore: false, alreadyMoreLoaded: false, hasError: false },
        idsFromSubscription: [],
        idsFromLoaded: [],
        isLoading: true,
        isLoadingMore: false,
      };
      // A page under the same id is replaced together with its ids and cursors. The cards stay, as
      // other lists may show them.
      Object.assign(pages, { [filterId]: page });
    })
    .addCase(RoomCardStateActions.setIsLoading, (state, { payload: { filterId, isLoading } }) =>
      changePage(state, filterId, { isLoading }),
    )
    .addCase(RoomCardStateActions.setIsLoadingMore, (state, { payload: { filterId, isLoadingMore } }) =>
      changePage(state, filterId, { isLoadingMore }),
    )
    .addCase(RoomCardStateActions.setHasError, (state, { payload: { filterId, hasError } }) =>
      changeCursors(state, filterId, { hasError }),
    )
    .addCase(RoomCardStateActions.setFromSubscription, (state, { payload: { filterId, roomCards } }) => {
      storeCards(state, roomCards);
      // A card that has climbed into the live page leaves the loaded ones, or the list would have
      // it twice. With b, c loaded and a live page of a, b, only c stays among the loaded.
      changePage(state, filterId, {
        idsFromSubscription: Object.keys(roomCards),
        idsFromLoaded: state.pages[filterId]?.idsFromLoaded.filter((id) => !(id in roomCards)),
      });
    })
    .addCase(RoomCardStateActions.setLoadedIds, (state, { payload: { filterId, roomCards } }) =>
      changePage(state, filterId, { idsFromLoaded: Object.keys(roomCards) }),
    )
    .addCase(RoomCardStateActions.addToLoaded, (state, { payload: { poolId, filterId, roomCards } }) => {
      storeCards(state, roomCards);
      const page = state.pages[filterId];
      if (!page) return;
      // Pinned rooms count as listed too and are left out of the loaded ones until `setUnpinned`
      // adds them. With a pinned, b live and c loaded, a page of a, c, d adds only d.
      const listed = new Set([
        ...(state.pinnedRoomCardIds[poolId] ?? []),
        ...page.idsFromSubscription,
        ...page.idsFromLoaded,
      ]);
      page.idsFromLoaded.push(...Object.keys(roomCards).filter((id) => !listed.has(id)));
    })
    .addCase(RoomCardStateActions.setCursorForLastAtAll, (state, { payload: { filterId, cursor } }) =>
      changeCursors(state, filterId, { lastAtAll: cursor }),
    )
    .addCase(RoomCardStateActions.setCursorForFirstLoadedDoc, (state, { payload: { filterId, cursor } }) =>
      changeCursors(state, filterId, { firstLoaded: cursor }),
    )
    .addCase(RoomCardStateActions.setCursorForLastFromSubscription, (state, { payload: { filterId, cursor } }) =>
      changeCursors(state, filterId, { lastFromSubscription: cursor }),
    )
    .addCase(RoomCardStateActions.setHasMore, (state, { payload: { filterId, hasMore } }) =>
      changeCursors(state, filterId, { hasMore }),
    )
    .addCase(RoomCardStateActions.setAlreadyMoreLoaded, (state, { payload: { filterId, alreadyMoreLoaded } }) =>
      changeCursors(state, filterId, { alreadyMoreLoaded }),
    )
    .addCase(RoomCardStateActions.setSearchText, ({ pages }, { payload: { filterId, searchText } }) => {
      const page = pages[filterId];
      // The page stays under its id, which isn't made from the search text. Loads read the text
      // from this query, so it has to be here before the next one starts.
      if (page) page.query.filters.searchText = searchText;
    })
    .addCase(RoomCardStateActions.resetLoaded, (state, { payload: { filterId } }) => {
      const page = state.pages[filterId];
      if (!page) return;
      // Having loaded more proves that something follows the live page, even where the last load
      // has found the end. With `hasMore` false and `alreadyMoreLoaded` true, `hasMore` becomes
      // true again, and the next load starts where the live page ends.
      const { hasMore, alreadyMoreLoaded, lastFromSubscription } = page.cursorContext;
      changePage(state, filterId, { idsFromLoaded: [] });
      changeCursors(state, filterId, {
        hasMore: hasMore || alreadyMoreLoaded,
        alreadyMoreLoaded: false,
        lastAtAll: lastFromSubscription,
        firstLoaded: undefined,
      });
    })
    .addCase(RoomCardStateActions.setRoomCard, (state, { payload: { roomCard } }) => replaceCards(state, [roomCard]))
    .addCase(RoomCardStateActions.deleteRoomCard, ({ roomCards }, { payload }) => {
      // Only the card goes. Its id stays in the pages and among the pinned ones, so looking up a
      // listed id may find nothing.
      delete roomCards[payload.roomId];
    })
    .addCase(RoomCardStateActions.resetState, () => initialState)
    .addCase(RoomCardStateActions.resetPinnedState, (state, { payload }) => {
      // The ids are kept for each pool, but one loading flag serves them all.
      state.pinnedRoomCardIds[payload.poolId] = [];
      state.arePinnedRoomCardsLoading = true;
    })
    .addCase(RoomCardStateActions.setPinnedRoomCards, (state, { payload: { poolId, roomCards } }) => {
      // Goes through the ids from before, so it must run before they are replaced below. With a, b
      // pinned and b, c received, a loses its pin and the ids become b, c.
      for (const roomId of state.pinnedRoomCardIds[poolId] ?? []) {
        // Unpinned on another device, or lost. As long as it counts as pinned, no list shows it.
        if (!(roomId in roomCards)) changeMemberCard(state, roomId, { pinned: false, pinnedAt: undefined });
      }
      replaceCards(state, Object.values(roomCards));
      state.pinnedRoomCardIds[poolId] = Object.keys(roomCards);
    })
    .addCase(RoomCardStateActions.setArePinnedRoomCardsLoading, (state, { payload }) => {
      state.arePinnedRoomCardsLoading = payload.is;
    })
    .addCase(RoomCardStateActions.setPinned, (state, { payload: { poolId, roomId, at } }) => {
      // Without a member's card nothing could hold the pin. The id alone must not get among the
      // pinned ones, or `addToLoaded` would leave the room out of the lists.
      if (state.roomCards[roomId]?.type !== 'member') return;
      changeMemberCard(state, roomId, { pinned: true, pinnedAt: at });
      // A room that is pinned again moves to the front instead of standing there twice: pinning b
      // in a, b gives b, a.
      const others = (state.pinnedRoomCardIds[poolId] ?? []).filter((id) => id !== roomId);
      state.pinnedRoomCardIds[poolId] = [roomId, ...others];
    })
    .addCase(RoomCardStateActions.setUnpinned, (state, { payload: { poolId, roomId } }) => {
      state.pinnedRoomCardIds[poolId] = (state.pinnedRoomCardIds[poolId] ?? []).filter((id) => id !== roomId);
      // `addToLoaded` has left the room out while it was pinned, so its id is added where it is
      // missing. The pools and filters of the pages aren't looked at: a listed id doesn't mean
      // that the card fits the list.
      for (const { idsFromSubscription, idsFromLoaded } of Object.values(state.pages)) {
        if (!idsFromSubscription.includes(roomId) && !idsFromLoaded.includes(roomId)) idsFromLoaded.push(roomId);
      }
      changeMemberCard(state, roomId, { pinned: false, pinnedAt: undefined });
    })

    .addCase(RoomStateActions.setRoomEmoji, (state, { payload: { roomId, emoji } }) =>
      changeCard(state, roomId, { emoji }),
    )
    .addCase(updateRoomVisibility, changeVisibility)
    .addCase(updateRoomVisibilityFailure, changeVisibility)
    .addCase(updateRoomRecord, (state, { payload }) => changeRecord(state, payload.roomId, payload.update))
    .addCase(updateRoomRecordFailure, (state, { payload }) => changeRecord(state, payload.roomId, payload.rollback))
    .addCase(markRoomUnread, (state, { payload }) => changeMemberCard(state, payload.roomId, { unread: true }))
    .addCase(markRoomUnreadFailure, (state, { payload: { roomId, oldValue } }) =>
      changeMemberCard(state, roomId, { unread: oldValue }),
    )
    .addCase(markRoomRead, (state, { payload }) => changeMemberCard(state, payload.roomId, { unread: false }))
    .addCase(markRoomReadFailure, (state, { payload: { roomId, oldValue } }) =>
      changeMemberCard(state, roomId, { unread: oldValue }),
    )
    // Nobody tells of it where the card was loaded after the live page: the room would stay among the unread ones.
    .addCase(seeMessage, (state, { payload: { roomId, createdAt } }) => {
      // Seeing an older message isn't enough. With the last message at 10:05, seeing the one of
      // 10:03 leaves the room unread, and seeing that of 10:05 marks it as read. A card without a
      // last message stays as it is.
      const lastMessage = state.roomCards[roomId]?.lastMessageInfo;
      if (lastMessage && lastMessage.createdAt <= createdAt) changeMemberCard(state, roomId, { unread: false });
    })
    .addCase(RoomArchiveStateActions.setArchived, (state, { payload }) =>
      changeCard(state, payload.roomId, { archived: true }),
    )
    .addCase(RoomArchiveStateActions.setUnarchived, (state, { payload }) =>
      changeCard(state, payload.roomId, { archived: false }),
    )
    .addCase(RoomStateActions.setNotificationFilter, (state, { payload: { roomId, notificationFilter } }) =>
      changeMemberCard(state, roomId, { notificationSource: notificationFilter }),
    )
    .addCase(RoomStateActions.roomDeleted, ({ roomCards }, { payload }) => {
      delete roomCards[payload.roomId];
    });
});
