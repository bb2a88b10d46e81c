/*
 * Sends the files gathered for a place by turning them into actions for other modules. The type of
 * the context decides which action they become; the saga puts these in order and then empties the
 * bucket of that context. An error before that last step leaves the bucket alone and is reported
 * through uploadFilesFailure.
 */
import { put } from 'typed-redux-saga';
import { ModernFileHelper } from '../../../files/modernFile';
import { BatchActions } from '../../../runtime/batching';
import { generateContextId, type MediaSenderContext } from '../../../runtime/helpers';
import { removeFilesSenderBucket } from '../../fileBucket/actions';
import { OfflineModularFolderActions } from '../../modularFolder';
import { sendFileMessage } from '../../sending/actions';
import { uploadFilesFailure, type uploadFilesRequest } from '../actions';

type Request = ReturnType<typeof uploadFilesRequest>['payload'];
type FileToSend = Request['files'][number];

/** Hands each file to whoever brings it to that place. */
function buildDeliveries(context: MediaSenderContext, files: readonly FileToSend[]) {
  switch (context.type) {
    case 'room':
    case 'share':
    case 'shareExtension': {
      // The type has done its work by choosing the case. What remains of the context goes into
      // each message.
      const { type: _, ...place } = context;
      return files.map((file) => {
        // For a file that isn't media, the message gets no coords or caption keys at all, rather
        // than undefined ones.
        const media = ModernFileHelper.isMedia(file) ? { coords: file.coordinates, caption: file.caption } : {};
        return sendFileMessage({ ...place, file, ...media, optimisticId: file.optimisticId });
      });
    }
    case 'modularFolder': {
      const { roomId, modularFolderId: id, columnKey } = context;
      const actions = files.map((file) =>
        OfflineModularFolderActions.addAttachment({ roomId, id, columnKey, files: [file] }),
      );
      // One action for each file, but a single delivery: three files give one batch of three
      // actions.
      return [BatchActions({ actions })];
    }
    case 'directory':
      // buildDeliveries runs to its end before the first put, so this error reaches the saga's
      // catch with nothing sent.
      throw new Error('Directories take no files');
  }
}

/** Sends what was gathered for a place, and empties its bucket. */
export function* uploadFilesSaga({ payload: { context, files } }: ReturnType<typeof uploadFilesRequest>) {
  try {
    for (const delivery of buildDeliveries(context, files)) yield* put(delivery);
    yield* put(removeFilesSenderBucket({ id: generateContextId(context), emptyAll: true }));
  } catch (error) {
    console.error('Cannot upload files', error);
    yield* put(uploadFilesFailure(error));
  }
}
