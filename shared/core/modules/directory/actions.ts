/*
 * Defines the folders' actions in two sets: requests that people's doings give rise to, and
 * changes to the folders that the store holds. Adding and downloading carry a loader id from the
 * caller. The request marks that loader as loading, and the matching success or failure action
 * updates it, so a caller can follow its own request among several.
 */
import { createAction } from '@reduxjs/toolkit';
import type { Directory } from '../../domain/directory';
import type { DefaultDirectoryTree } from '../../domain/pool';
import { LoaderStatus } from '../loader/types';
import { actionUpdateLoaderMetaFailure, actionUpdateLoaderMetaSuccess, createLoaderMeta } from '../loader/utils';

type InRoom = { roomId: string };
type OneDirectory = InRoom & { directoryId: string };

/**
 * Passes the payload on unchanged and derives the meta from it: a loaderId of "add" gives the meta
 * of loader "add" with the status LOADING.
 */
const startLoader = <Payload extends { loaderId: string }>(payload: Payload) => ({
  payload,
  meta: createLoaderMeta({ id: payload.loaderId, status: LoaderStatus.LOADING }),
});

/**
 * Removing, renaming and moving have no loader id, so a caller can't follow them through a loader.
 */
export const DirectoryActions = {
  subscribe: createAction<InRoom>('@directory/SUBSCRIBE'),
  unsubscribe: createAction<InRoom>('@directory/UNSUBSCRIBE'),
  add: createAction('@directory/ADD', startLoader<InRoom & { name: string; parentId: string; loaderId: string }>),
  addSuccess: createAction('@directory/ADD_SUCCESS', actionUpdateLoaderMetaSuccess),
  addFailure: createAction('@directory/ADD_FAILURE', actionUpdateLoaderMetaFailure),
  remove: createAction<OneDirectory>('@directory/REMOVE'),
  rename: createAction<OneDirectory & { newDirectoryName: string }>('@directory/RENAME'),
  /** Without a sibling to come after, it becomes the first. */
  move: createAction<OneDirectory & { newParentDirectoryId: string; afterSiblingDirectoryId?: string }>(
    '@directory/MOVE',
  ),
  /** With all that lies in it and below, as one archive. */
  downloadDirectory: createAction('@directory/DOWNLOAD_Directory', startLoader<OneDirectory & { loaderId: string }>),
  downloadDirectorySelectionSuccess: createAction(
    '@directory/DOWNLOAD_MEDIA_SELECTION_SUCCESS',
    actionUpdateLoaderMetaSuccess,
  ),
  downloadDirectorySelectionFailure: createAction(
    '@directory/DOWNLOAD_MEDIA_SELECTION_FAILURE',
    actionUpdateLoaderMetaFailure,
  ),
  /** What the rooms created from now on begin with. */
  setDefaultTreeForPool: createAction<{ poolId: string; tree: DefaultDirectoryTree }>(
    '@directory/SET_DEFAULT_TREE_FOR_POOL',
  ),
};

/**
 * Directory ids do without the room here, except where a room's whole list is set.
 */
export const DirectoryStateActions = {
  /** All that the room has. */
  setForRoom: createAction<InRoom & { directories: readonly Directory[] }>('@directory/state/SET_FOR_ROOM'),
  add: createAction<{ directory: Directory }>('@directory/state/ADD'),
  delete: createAction<{ directoryId: string }>('@directory/state/DELETE'),
  rename: createAction<{ directoryId: string; newName: string }>('@directory/state/RENAME'),
};
