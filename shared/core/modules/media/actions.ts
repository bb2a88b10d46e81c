/*
 * Defines the commands to download or share selected messages of a room, with the actions that end
 * them. A command opens a loader entry through its meta, and the workflow passes that meta on to
 * the success or failure action, which closes the same entry.
 */
import { createAction } from '@reduxjs/toolkit';
import { LoaderStatus } from '../loader/types';
import { actionUpdateLoaderMetaFailure, actionUpdateLoaderMetaSuccess, createLoaderMeta } from '../loader/utils';

type Selected = { roomId: string; messageIds: readonly string[] };

/**
 * One entry per room: for room `site` the id is `downloadingBulkMedia-site`. The command doesn't
 * derive it by itself but takes whatever `loaderId` its sender gives.
 */
export const getDownloadMediaLoadingId = (roomId: string) => `downloadingBulkMedia-${roomId}`;
export const getShareMediaLoadingId = (roomId: string) => `sharingBulkMedia-${roomId}`;

/** A photo goes into the phone's library, a document to its viewer, and several files come as an archive. */
export const downloadMediaSelection = createAction(
  '@media/DOWNLOAD_MEDIA_SELECTION',
  (payload: Selected & { loaderId: string }) => ({
    payload,
    meta: createLoaderMeta({ id: payload.loaderId, status: LoaderStatus.LOADING }),
  }),
);
export const downloadMediaSelectionSuccess = createAction(
  '@media/DOWNLOAD_MEDIA_SELECTION_SUCCESS',
  actionUpdateLoaderMetaSuccess,
);
/**
 * Called with the error first and the meta second. The error travels in `meta.loader.error`, and
 * the payload stays undefined.
 */
export const downloadMediaSelectionFailure = createAction(
  '@media/DOWNLOAD_MEDIA_SELECTION_FAILURE',
  actionUpdateLoaderMetaFailure,
);

/**
 * Unlike a download, sharing derives its loader id from the room, so the sender has none to
 * choose.
 */
export const shareMediaSelection = createAction('@media/SHARE_MEDIA_SELECTION', (payload: Selected) => ({
  payload,
  meta: createLoaderMeta({ id: getShareMediaLoadingId(payload.roomId), status: LoaderStatus.LOADING }),
}));
export const shareMediaSelectionSuccess = createAction(
  '@media/SHARE_MEDIA_SELECTION_SUCCESS',
  actionUpdateLoaderMetaSuccess,
);
export const shareMediaSelectionFailure = createAction(
  '@media/SHARE_MEDIA_SELECTION_FAILURE',
  actionUpdateLoaderMetaFailure,
);
