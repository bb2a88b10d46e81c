/*
 * Keeps the records in one dictionary by id, with an index of ids per room and the last list of
 * ids from each origin beside it. A list that comes in is stored in two steps:
 * `setIdsForVisibility` notes its ids, then `set` merges the records and drops those that are
 * gone. The order matters, because `findGoneIds` asks the room's noted list whether a missing
 * record is still there. Load status and kept lists tell how far a room's list can be relied on.
 */
import { createReducer, current } from '@reduxjs/toolkit';
import type { ModularFolder } from '../../domain/record/types';
import { persistReducer } from '../../runtime/persistence';
import { CarouselStateActions } from '../app/actions';
import { mergeInPlace } from '../poolMember/mergeInPlace';
import { UserActions } from '../user/actions';
import { ModularFolderStateActions } from './actions';
import { OfflineModularFolderStateActions } from './offlineBundle';
import { groupModularFolderDictByRoomId } from './records';
import { type ModularFolderState, type ModularFolders, ModularFolderVisibilityType } from './types';

/**
 * Rooms and pools start without a list, which the selectors read as not loaded. The user's list
 * starts as an empty one and so counts as there.
 */
const initialState: ModularFolderState = {
  foldersByRoomId: {},
  modularFolders: {},
  roomLoadStatus: {},
  keptLists: {},
  folderByVisibility: { userVisible: [], roomVisible: {}, poolVisible: {} },
};

/**
 * The records of a room that a snapshot with other records of it lacks. The snapshots of pools and rooms overlap, and may
 * come out of step: while a room itself is followed, only its own list tells what has gone.
 */
function findGoneIds(
  { foldersByRoomId, roomLoadStatus, folderByVisibility }: ModularFolderState,
  roomId: string,
  records: ModularFolders,
): string[] {
  // If the room had a, b and c and the snapshot has a and c, then b is missing.
  const missing = Object.keys(foldersByRoomId[roomId] ?? {}).filter((id) => !(id in records));
  // While no network list of the room is in place, whatever is missing counts as gone.
  if (missing.length === 0 || roomLoadStatus[roomId] !== 'network') return missing;
  const listed = new Set(folderByVisibility.roomVisible[roomId]);
  // A pool's snapshot without b leaves b alone as long as the room's own list names it. If the
  // room has no list, the set is empty and all missing ids are gone.
  return missing.filter((id) => !listed.has(id));
}

const reducer = createReducer(initialState, (builder) => {
  builder
    .addCase(OfflineModularFolderStateActions.set, (state, { payload }) => {
      // A plain snapshot of the draft, so the loops below compare and copy ordinary objects while
      // `state` stays untouched until the end.
      const before = current(state) as ModularFolderState;
      const foldersByRoomId: Record<string, Readonly<Record<string, true>>> = { ...before.foldersByRoomId };
      const modularFolders: Record<string, ModularFolder> = { ...before.modularFolders };
      // Only rooms with at least one record in the payload come up here. A room that has become
      // empty isn't among them, hence `emptyRoom`.
      for (const [roomId, records] of Object.entries(groupModularFolderDictByRoomId(payload.aggregates))) {
        for (const id of findGoneIds(before, roomId, records)) delete modularFolders[id];
        Object.assign(modularFolders, records);
        const ids = Object.keys(before.foldersByRoomId[roomId] ?? {}).concat(Object.keys(records));
        // Gone records were deleted above, so this filter takes them out of the index too. With a
        // and b before, b and c coming in and a gone, the index becomes b and c.
        foldersByRoomId[roomId] = Object.fromEntries(ids.filter((id) => id in modularFolders).map((id) => [id, true]));
      }
      // Takes the draft as its target, since only changes to the draft reach the store.
      mergeInPlace(state.modularFolders, modularFolders);
      mergeInPlace(state.foldersByRoomId, foldersByRoomId);
    })
    .addCase(ModularFolderStateActions.emptyRoom, (state, { payload: { roomId } }) => {
      // The index names the records to delete, so it must go last.
      for (const id of Object.keys(state.foldersByRoomId[roomId] ?? {})) delete state.modularFolders[id];
      delete state.foldersByRoomId[roomId];
    })
    .addCase(ModularFolderStateActions.cleanModularFolderList, (state) => {
      state.foldersByRoomId = {};
      state.modularFolders = {};
    })
    .addCase(ModularFolderStateActions.setIdsForVisibility, ({ folderByVisibility }, { payload }) => {
      const { visibility, ids } = payload;
      switch (visibility.type) {
        case ModularFolderVisibilityType.User:
          folderByVisibility.userVisible = [...ids];
          break;
        case ModularFolderVisibilityType.Room:
          if (visibility.roomId) folderByVisibility.roomVisible[visibility.roomId] = [...ids];
          break;
        case ModularFolderVisibilityType.Pool:
          if (visibility.poolId) folderByVisibility.poolVisible[visibility.poolId] = [...ids];
      }
    })
    .addCase(ModularFolderStateActions.noteKeptList, ({ keptLists }, { payload }) => {
      keptLists[payload.roomId] = payload.kept;
    })
    .addCase(ModularFolderStateActions.updateRoomLoadStatus, ({ roomLoadStatus, keptLists }, { payload }) => {
      roomLoadStatus[payload.roomId] = payload.status;
      // A list from the network is the room's whole list. The other statuses leave the note as it
      // was.
      if (payload.status === 'network') keptLists[payload.roomId] = 'whole';
    })
    .addCase(ModularFolderStateActions.openCarousel, (state, { payload }) => {
      state.carousel = { ...payload, show: true };
    })
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState)
    .addMatcher(
      (action) => ModularFolderStateActions.closeCarousel.match(action) || CarouselStateActions.close.match(action),
      (state) => {
        state.carousel = { show: false };
      },
    );
});

/**
 * Only `keptLists` is named for keeping between runs. Records and load statuses start afresh.
 */
export const modularFolderReducers = persistReducer(
  { key: 'modularFolders', whitelist: ['keptLists'], gathered: ['keptLists'] },
  reducer,
);
