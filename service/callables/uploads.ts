/*
 * Hands out upload targets in a room's folder or in the caller's own, after a check that the
 * caller may use that folder.
 */
import { z } from 'zod';
import { forbidden } from '../http/refusal';
import { uploadFolderOfRoom, uploadFolderOfUser } from './attachments';
import { requireWriter } from './messages/writing';
import { documentId, filename, listOf } from './payloads';
import { serve } from './serve';

export const uploadCallables = serve<'createFolderUploadPaths' | 'createUserSpaceUploadPath'>({
  createFolderUploadPaths: {
    payload: z.object({ roomId: documentId, filenames: listOf(filename) }),
    run(context, { roomId, filenames }) {
      // Comes before the map, so that a throw here leaves no target made for any of the names.
      requireWriter(context, roomId);
      return filenames.map((name) => context.files.createUploadTarget(uploadFolderOfRoom(roomId, context.user), name));
    },
  },

  createUserSpaceUploadPath: {
    payload: z.object({ userId: documentId, filename }),
    run({ files, user }, { userId, filename }) {
      // The folder is built from the id in the payload, so another person's id has to stop here.
      if (userId !== user.userId) throw forbidden();
      return files.createUploadTarget(uploadFolderOfUser(userId), filename);
    },
  },
});
