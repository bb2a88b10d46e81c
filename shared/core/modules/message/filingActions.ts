/*
 * Declares the actions that file a room's messages and device files into records and directories,
 * or take messages out again. A request passes through `startLoader`, which copies the payload's
 * `loaderId` into the action's meta with the status LOADING. Where a request has a Success and a
 * Failure action, the loader helpers prepare these, so the outcome is reported on a loader too.
 * `unflagMessage` is the exception: it carries no loader.
 */
import { createAction } from '@reduxjs/toolkit';
import type { ModernFile } from '../../files/modernFile';
import type { MediaSenderContext } from '../../runtime/helpers';
import { LoaderStatus } from '../loader/types';
import { actionUpdateLoaderMetaFailure, actionUpdateLoaderMetaSuccess, createLoaderMeta } from '../loader/utils';

/**
 * Whoever dispatches a request chooses the `loaderId`, and can follow the progress under that id.
 */
type WithLoader = { roomId: string; loaderId: string };
type IntoDirectory = WithLoader & { directoryId: string };
/**
 * Picks the directory variant out of the union of sender contexts. `fillDirectoryWithFile` takes
 * its fields without `type`, and they must include `roomId` and `loaderId`, or `startLoader`
 * wouldn't accept the payload.
 */
type DirectoryContext = Extract<MediaSenderContext, { type: 'directory' }>;

/**
 * The payload goes through unchanged. A request with `loaderId` 'a' gets meta for loader 'a', so
 * the caller never builds meta itself. The type parameter keeps the further fields of each payload
 * typed.
 */
const startLoader = <Payload extends WithLoader>(payload: Payload) => ({
  payload,
  meta: createLoaderMeta({ id: payload.loaderId, status: LoaderStatus.LOADING }),
});

/** Makes a record of the room's selected messages. */
export const createFolderFromSelection = createAction(
  '@message/CREATE_FOLDER_FROM_SELECTION',
  startLoader<WithLoader & { schemaId: string }>,
);
export const createFolderFromSelectionSuccess = createAction(
  '@message/CREATE_FOLDER_FROM_SELECTION_SUCCESS',
  actionUpdateLoaderMetaSuccess,
);
export const createFolderFromSelectionFailure = createAction(
  '@message/CREATE_FOLDER_FROM_SELECTION_FAILURE',
  actionUpdateLoaderMetaFailure,
);

/** Puts them into a record. Without a column the back end chooses one for each. */
export const attachToFolderFromSelection = createAction(
  '@message/ATTACH_TO_FOLDER_FROM_SELECTION',
  startLoader<
    WithLoader & {
      schemaId: string;
      folderId: string;
      folderTitle: string;
      isRoomExternal: boolean;
      /**
       * Left out, the choice is made for each message separately; given, the one column holds for
       * the whole selection.
       */
      columnKey?: string;
    }
  >,
);
export const attachToFolderFromSelectionSuccess = createAction(
  '@message/ATTACH_TO_FOLDER_FROM_SELECTION_SUCCESS',
  actionUpdateLoaderMetaSuccess,
);
export const attachToFolderFromSelectionFailure = createAction(
  '@message/ATTACH_TO_FOLDER_FROM_SELECTION_FAILURE',
  actionUpdateLoaderMetaFailure,
);

/** Puts them into a directory. */
export const attachInDirectoryFromSelection = createAction(
  '@message/ATTACH_IN_DIRECTORY_FROM_SELECTION',
  startLoader<IntoDirectory>,
);
export const attachInDirectoryFromSelectionSuccess = createAction(
  '@message/ATTACH_IN_DIRECTORY_FROM_SELECTION_SUCCESS',
  actionUpdateLoaderMetaSuccess,
);
export const attachInDirectoryFromSelectionFailure = createAction(
  '@message/ATTACH_IN_DIRECTORY_FROM_SELECTION_FAILURE',
  actionUpdateLoaderMetaFailure,
);

/**
 * Names its messages itself, whereas the requests that file a selection carry only the room and
 * leave the ids to be looked up there.
 */
export const removeMessagesFromDirectory = createAction(
  '@message/REMOVE_MESSAGES_FROM_DIRECTORY',
  startLoader<IntoDirectory & { messageIds: readonly string[] }>,
);
export const removeMessagesFromDirectorySuccess = createAction(
  '@message/REMOVE_MESSAGES_FROM_DIRECTORY_SUCCESS',
  actionUpdateLoaderMetaSuccess,
);
export const removeMessagesFromDirectoryFailure = createAction(
  '@message/REMOVE_MESSAGES_FROM_DIRECTORY_FAILURE',
  actionUpdateLoaderMetaFailure,
);

/** Takes it out of every record. */
export const unflagMessage = createAction<{ roomId: string; messageId: string }>('@message/UNFLAG_MESSAGE');

export const fillDirectoryWithMessage = createAction(
  '@message/FILL_DIRECTORY_WITH_MESSAGE',
  startLoader<IntoDirectory & { messageId: string }>,
);

/** Puts files of this device into a directory. `source` says how they were chosen. */
export const fillDirectoryWithFile = createAction(
  '@message/FILL_DIRECTORY_WITH_FILE',
  startLoader<Omit<DirectoryContext, 'type'> & { files: readonly ModernFile[] }>,
);
