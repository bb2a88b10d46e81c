/*
 * Writes folders into a flattened tree, where each is a document that names its parent and carries
 * entries for the files of its messages. Parents and messages have to be stored before the folder,
 * because depth and files are read from them once.
 */
import { nullId } from '../documents/typedDocuments';
import { fileOf } from '../projections/messages';
import type { Made, Workshop } from './workshop';

type DirectoryInput = {
  id?: string;
  roomId: string;
  name?: string;
  parentDirectoryId?: string;
  /** Messages whose photos, videos and documents lie in it. */
  messageIds?: readonly string[];
};

export function directoryMakers({ documents, createId }: Workshop) {
  const directories = documents.collection('flattenedDirectoryTree-1n');
  return {
    makeDirectory({
      id = createId('directory'),
      roomId,
      name = `Folder ${id}`,
      parentDirectoryId = nullId,
      messageIds = [],
    }: DirectoryInput): Made<'flattenedDirectoryTree-1n'> {
      const parent = directories.get(parentDirectoryId)?.fields;
      // Without a stored parent the folder is at the top, with depth 1.
      const depth = (parent?.depth ?? 0) + 1;
      if (parent) directories.update(parentDirectoryId, { deepestChildDepth: depth });
      // Siblings are counted before a new folder is stored, so the first gets index 0.
      const { fields } = directories.set(id, {
        roomId,
        name,
        index: directories.find({ equal: { roomId, parentDirectoryId } }).length,
        depth,
        deepestChildDepth: 0,
        parentDirectoryId,
        files: messageIds.flatMap((messageId) => {
          // A message that isn't stored or brought no file adds nothing.
          const message = documents.collection('messages-projection-2n').get(messageId)?.fields;
          return (message && fileOf(messageId, message)) ?? [];
        }),
      });
      return { id, ...fields };
    },
  };
}
