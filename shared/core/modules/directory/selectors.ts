import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { DIRECTORY_MAX_DEPTH, type Directory, ROOT_DIRECTORY_ID } from '../../domain/directory';
import { getEmptyArray } from '../../runtime/helpers';
import type { DirectorySlice } from './types';

type Directories = readonly Directory[];

export const selectState = ({ directory }: DirectorySlice) => directory;

const selectAll = (state: DirectorySlice): Directories => selectState(state).directories;

const selectById = createSelector([selectAll], (directories) => new Map(directories.map((each) => [each.id, each])));

export const selectDirectory = weakMapMemoize(
  (directoryId: string) =>
    (state: DirectorySlice): Directory | undefined =>
      selectById(state).get(directoryId),
);

export const selectAreDirectoriesLoaded =
  (roomId: string) =>
  (state: DirectorySlice): boolean =>
    selectState(state).loadedRoomIds.includes(roomId);

/** In their order, as all lists of them that follow. */
export const selectRoomDirectories = weakMapMemoize((roomId: string) =>
  createSelector(
    [selectAll],
    (directories): Directories =>
      directories.filter((directory) => directory.roomId === roomId).sort((one, other) => one.index - other.index),
  ),
);

export const selectChildDirectories = weakMapMemoize((roomId: string, parentId: string) =>
  createSelector(
    [selectRoomDirectories(roomId)],
    (directories): Directories => directories.filter((directory) => directory.parentId === parentId),
  ),
);

export const selectRootDirectories = (roomId: string) => selectChildDirectories(roomId, ROOT_DIRECTORY_ID);

export const selectChildDirectoryCount = weakMapMemoize(
  (roomId: string, parentId: string) => (state: DirectorySlice) =>
    selectChildDirectories(roomId, parentId)(state).length,
);

/** Whether it takes no others. One that isn't there takes none either. */
export const selectDirectoryIsMaxDepth = weakMapMemoize((directoryId: string) => (state: DirectorySlice): boolean => {
  if (directoryId === ROOT_DIRECTORY_ID) return false;
  const directory = selectDirectory(directoryId)(state);
  return !directory || directory.depth >= DIRECTORY_MAX_DEPTH;
});

/** Children first, then what lies below each of them. */
function findBelow(directories: Directories, parentId: string): Directories {
  // Until it's confirmed, a directory has its name as id, and somebody may type that of the top.
  const children = directories.filter(({ id, parentId: above }) => above === parentId && id !== parentId);
  return [...children, ...children.flatMap(({ id }) => findBelow(directories, id))];
}

/** The directory itself, and all below it. `skip` spares the search where nobody needs it. */
export const selectSubDirectoriesOfDirectoryId = weakMapMemoize((directoryId: string, skip = false) =>
  createSelector(
    [selectAll, selectDirectory(directoryId)],
    (directories, directory): Directories =>
      skip || !directory ? getEmptyArray() : [directory, ...findBelow(directories, directoryId)],
  ),
);

/** Of the directory and of all below it. */
export const selectChildFileCount = weakMapMemoize((directoryId: string) =>
  createSelector([selectSubDirectoriesOfDirectoryId(directoryId)], (directories) =>
    directories.reduce((count, { files }) => count + files.length, 0),
  ),
);

/** Where the message is filed. */
export const selectDirectoriesOfMessage = weakMapMemoize((messageId: string) =>
  createSelector(
    [(state: DirectorySlice) => selectState(state).messageIdToDirectoryIds[messageId], selectById],
    (directoryIds, directories): Directories =>
      directoryIds?.flatMap((id) => directories.get(id) ?? []) ?? getEmptyArray(),
  ),
);
