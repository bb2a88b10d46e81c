import type { DirectoryCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { measureUploadedFiles, uploadFolderOfRoom } from '../attachments';
import { text } from '../messages/payloads';
import { requireWriter } from '../messages/writing';
import { coordinates, documentId, listOf, shortText, uploadedFile } from '../payloads';
import { requireGranted, requireRoom } from '../rights';
import { prepared, serve } from '../serve';
import { archiveDirectory } from './archive';
import { fileMessages, fileUploads, unfileMessages } from './files';
import { addDirectory, moveDirectory, removeDirectory, renameDirectory, requireDirectory, requireTidier } from './tree';

const reference = { roomId: documentId, directoryId: documentId };

/** Blanks alone are no name. */
const name = shortText.trim().min(1);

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
  .max(30);

/** The calls that put the files of a room in order. */
export const directoryCallables = serve<keyof DirectoryCalls>({
  addDirectory: {
    payload: z.object({ roomId: documentId, parentId: documentId, name }),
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
    prepare: ({ files }, { roomId, files: uploaded }) =>
      measureUploadedFiles(files, uploadFolderOfRoom(roomId), uploaded),
    run(context, { files: _, ...directory }, measured) {
      requireWriter(context, directory.roomId);
      fileUploads(context, requireDirectory(context, directory), measured);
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
      const defaultDirectoryTree = tree.map(({ name, directories = [] }) => ({
        name,
        directories: directories.map((directory) => ({ name: directory.name })),
      }));
      admin.set('admin', { ...admin.get('admin')?.fields, defaultDirectoryTree });
    },
  },
});
