/*
 * Checks and carries out the calls on a room's directories. A schema first reads the payload; then
 * the call makes sure of the caller's rights and hands the work to the functions for the tree, the
 * files or the archive. Writers may add, whoever is in the room may download, and changing what is
 * there takes the right to correct rooms. Adding uploads is the one call that works in several
 * steps: it measures the files first and then runs part by part.
 */
import type { DirectoryCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { measureUploadedFiles, uploadFolderOfRoom } from '../attachments';
import { text } from '../messages/payloads';
import { requireWriter } from '../messages/writing';
import { coordinates, documentId, latelyAddedRequestId, listOf, shortText, uploadedFile } from '../payloads';
import { requireGranted, requireRoom } from '../rights';
import { prepared, serve } from '../serve';
import { archiveDirectory } from './archive';
import { fileMessages, fileUploads, requirePlaceFor, sendUploads, unfileMessages } from './files';
import {
  addDirectory,
  countDirectories,
  moveDirectory,
  removeDirectory,
  renameDirectory,
  requireDirectory,
  requireTidier,
} from './tree';

/**
 * Both ids are needed, because a directory is only found together with the room it lies in.
 */
const reference = { roomId: documentId, directoryId: documentId };

/** Each is told to all who are in the room, and nobody else is served meanwhile. */
const FILES_AT_ONCE = 10;

/** Blanks alone are no name. */
const name = shortText.trim().min(1);

/** Every new room gets them all, and hundreds of rooms may be imported at once. */
const MOST_DEFAULT_DIRECTORIES = 200;

/** As deep as directories go. What lies deeper is refused: left out, it would seem to be saved. */
const defaultTree = z
  .array(
    z.object({
      id: shortText,
      name,
      directories: z
        .array(z.object({ id: shortText, name, directories: z.array(z.never()).optional() }))
        .max(30)
        .optional(),
    }),
  )
  .max(30)
  .refine((tree) => countDirectories(tree) <= MOST_DEFAULT_DIRECTORIES, 'Too many directories');

/** The calls that put the files of a room in order. */
export const directoryCallables = serve<keyof DirectoryCalls>({
  addDirectory: {
    payload: z.object({ requestId: latelyAddedRequestId, roomId: documentId, parentId: documentId, name }),
    isOncePerRequestId: true,
    run(context, { roomId, parentId, name }) {
      requireWriter(context, roomId);
      addDirectory(context, roomId, parentId, name);
    },
  },

  removeDirectory: {
    payload: z.object(reference),
    run(context, directory) {
      requireTidier(context, directory.roomId);
      removeDirectory(context, directory);
    },
  },

  renameDirectory: {
    payload: z.object({ ...reference, newDirectoryName: name }),
    // The rest of the payload is just the room's and the directory's id, which is the reference
    // that the tree's functions take.
    run(context, { newDirectoryName, ...directory }) {
      requireTidier(context, directory.roomId);
      renameDirectory(context, directory, newDirectoryName);
    },
  },

  moveDirectory: {
    payload: z.object({ ...reference, newParentId: documentId, afterSiblingId: documentId.optional() }),
    run(context, { newParentId, afterSiblingId, ...directory }) {
      requireTidier(context, directory.roomId);
      moveDirectory(context, directory, newParentId, afterSiblingId);
    },
  },

  addDirectoryFilesFromMessages: {
    payload: z.object({ ...reference, messageIds: listOf(documentId) }),
    run(context, { messageIds, ...directory }) {
      requireWriter(context, directory.roomId);
      fileMessages(context, requireDirectory(context, directory), messageIds);
    },
  },

  addDirectoryFiles: prepared({
    payload: z.object({
      ...reference,
      files: listOf(uploadedFile.extend({ text: text.optional(), coords: coordinates.optional() })),
    }),
    async prepare(context, { files: uploaded, ...directory }) {
      requireWriter(context, directory.roomId);
      // Looks at all files together and before they are measured, so a list without place is
      // refused before anything is sent.
      requirePlaceFor(context, requireDirectory(context, directory), uploaded);
      return measureUploadedFiles(context.files, uploadFolderOfRoom(directory.roomId, context.user), uploaded);
    },
    // The directory takes them together, at the end: whoever follows the room gets it whole with each change.
    split({ files, ...directory }) {
      // The whole list goes last. With up to ten files it is the only part.
      const parts = [{ ...directory, files }];
      // Cuts from the end and puts each part in front, which keeps the order. 25 files give parts
      // of 5, 10 and 10, and then all 25.
      for (let end = files.length; end > 0 && files.length > FILES_AT_ONCE; end -= FILES_AT_ONCE) {
        // Without the 0 as a lower bound, the first part of 25 would start at -5, which `slice`
        // counts from the end, and come out empty.
        parts.unshift({ ...directory, files: files.slice(Math.max(0, end - FILES_AT_ONCE), end) });
      }
      return parts;
    },
    run(context, { files, ...reference }, measured) {
      // Asked again for each part, since others are served in between and may have removed the
      // directory or the caller's rights.
      requireWriter(context, reference.roomId);
      const directory = requireDirectory(context, reference);
      // A part of at most ten sends its messages. The whole of a longer list doesn't, as its parts
      // did so before it.
      if (files.length <= FILES_AT_ONCE) {
        // What was measured covers all files of the call, so it is narrowed down to those of this
        // part.
        const paths = new Set(files.map(({ storagePath }) => storagePath));
        sendUploads(
          context,
          directory,
          measured.filter(({ storagePath }) => paths.has(storagePath)),
        );
      }
      // Only the whole list is as long as what was measured. With 25 files the parts of 5, 10 and
      // 10 stop here, while a list of ten is both sent and filed in one run.
      if (files.length === measured.length) fileUploads(context, directory, files);
    },
  }),

  removeDirectoryFiles: {
    payload: z.object({
      roomId: documentId,
      references: listOf(z.object({ directoryId: documentId, messageId: documentId })),
    }),
    run(context, { roomId, references }) {
      requireTidier(context, roomId);
      unfileMessages(context, roomId, references);
    },
  },

  downloadDirectoryContent: {
    payload: z.object(reference),
    run(context, directory) {
      requireRoom(context, directory.roomId);
      return archiveDirectory(context, requireDirectory(context, directory));
    },
  },

  setDefaultDirectoryTree: {
    payload: z.object({ poolId: documentId, tree: defaultTree }),
    run(context, { poolId, tree }) {
      requireGranted(context, poolId, 'Room.correct');
      const admin = context.documents.collection(`pools/${poolId}/poolPrivate`);
      // Only the names are kept. Each room's directories get ids of their own when they are made.
      const defaultDirectoryTree = tree.map(({ name, directories = [] }) => ({
        name,
        directories: directories.map((directory) => ({ name: directory.name })),
      }));
      // The document's other fields are passed along, with the new tree last so that it replaces
      // the old one.
      admin.set('admin', { ...admin.get('admin')?.fields, defaultDirectoryTree });
    },
  },
});
