/*
 * Holds the directories of the followed rooms in one flat list, next to an index from message ids
 * to the directories that contain them. The index is rebuilt when a room's list arrives, and
 * adding, deleting or renaming leaves it as it was, so its readers must expect ids that the list
 * no longer has.
 */
import { createReducer } from '@reduxjs/toolkit';
import type { Directory } from '../../domain/directory';
import { UserActions } from '../user/actions';
import { DirectoryStateActions } from './actions';
import type { DirectoryState } from './types';

const initialState: DirectoryState = { directories: [], loadedRoomIds: [], messageIdToDirectoryIds: {} };

function indexByMessage(directories: readonly Directory[]): DirectoryState['messageIdToDirectoryIds'] {
  const index: Record<string, string[]> = {};
  for (const { id, files } of directories) {
    for (const { messageId } of files) {
      // A message filed in several directories gets their ids in the order of the list.
      index[messageId] ??= [];
      index[messageId].push(id);
    }
  }
  return index;
}

export const directoryReducers = createReducer(initialState, (builder) => {
  builder
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState)
    .addCase(DirectoryStateActions.setForRoom, (state, { payload: { roomId, directories } }) => {
      // The room's earlier directories, optimistic ones included, give way to the new list, while
      // those of other rooms stay.
      const all = [...state.directories.filter((directory) => directory.roomId !== roomId), ...directories];
      const loadedRoomIds = [...new Set([...state.loadedRoomIds, roomId])];
      return { directories: all, loadedRoomIds, messageIdToDirectoryIds: indexByMessage(all) };
    })
    .addCase(DirectoryStateActions.add, (state, { payload: { directory } }) => ({
      ...state,
      directories: [...state.directories, directory],
    }))
    .addCase(DirectoryStateActions.delete, (state, { payload: { directoryId } }) => ({
      ...state,
      directories: state.directories.filter(({ id }) => id !== directoryId),
    }))
    .addCase(DirectoryStateActions.rename, ({ directories }, { payload: { directoryId, newName } }) => {
      const directory = directories.find(({ id }) => id === directoryId);
      // Immer turns this assignment into a new state. An unknown id changes nothing.
      if (directory) directory.name = newName;
    });
});
