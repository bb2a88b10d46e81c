/*
 * Turns a category that a pool's settings suggest into a folder of a room. The caller sends only
 * the category's id; the name is read from the stored settings and handed to `addDirectory`, so
 * depth, number and repeated names are treated as for a folder that somebody names by hand.
 */
import type { AiDirectoryCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { notFound } from '../../http/refusal';
import { requireWriter } from '../messages/writing';
import { documentId } from '../payloads';
import { requireRoom } from '../rights';
import { serve } from '../serve';
import { addDirectory } from './tree';

/** The calls on the names that a pool suggests for folders. */
export const aiDirectoryCallables = serve<keyof AiDirectoryCalls>({
  addDirectoryFromAiCategory: {
    payload: z.object({
      roomId: documentId,
      poolId: documentId,
      parentDirectoryId: documentId,
      categoryId: documentId,
    }),
    run(context, { roomId, poolId, parentDirectoryId, categoryId }) {
      requireWriter(context, roomId);
      const settings = context.documents.collection('poolAiDirectorySettings-projection-1n').get(poolId)?.fields;
      // Without settings, without categories or with an unknown id this is undefined, and the call
      // ends as not found.
      const category = settings?.categories?.find(({ id }) => id === categoryId);
      // Another pool's names are none of the room's business.
      if (!category || requireRoom(context, roomId).poolId !== poolId) throw notFound('Category');
      addDirectory(context, roomId, parentDirectoryId, category.name);
    },
  },
});
