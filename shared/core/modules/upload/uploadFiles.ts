/*
 * Brings the files of an upload request to the place that its context names. Conversations get one
 * message per file through sendFileMessages, a modularFolder gets a batch of attachments, and a
 * directory gets one action with all files. The bucket is emptied after the delivery has gone
 * through; an error before that is logged and reported as uploadFilesFailure.
 */
import { call, put, select } from 'typed-redux-saga';
import { BatchActions } from '../../runtime/batching';
import { generateContextId, type MediaSenderContext } from '../../runtime/helpers';
import { removeFilesSenderBucket } from '../fileBucket/actions';
import { selectFilesInSenderBucket } from '../fileBucket/selectors';
import { stagedFiles } from '../fileBucket/stagedFiles';
import { fillDirectoryWithFile } from '../message/actions';
import { OfflineModularFolderActions } from '../modularFolder';
import { uploadFilesFailure, type uploadFilesRequest } from '../room/actions';
import { sendFileMessages, toFileMessage } from './preparation';

type FileToSend = ReturnType<typeof uploadFilesRequest>['payload']['files'][number];

/** Hands the files to whoever brings them to that place. */
function* deliver(context: MediaSenderContext, files: readonly FileToSend[]) {
  switch (context.type) {
    case 'room':
    case 'share':
    case 'shareExtension': {
      // The rest is spread into each message, where the context's type has no place.
      const { type: _, ...place } = context;
      yield* sendFileMessages(files.map((file) => toFileMessage({ ...place, optimisticId: file.optimisticId }, file)));
      break;
    }
    case 'modularFolder': {
      const { roomId, modularFolderId: id, columnKey } = context;
      // One action per file but a single dispatch: three files make three attachments in one
      // batch.
      const actions = files.map((file) =>
        OfflineModularFolderActions.addAttachment({ roomId, id, columnKey, files: [file] }),
      );
      yield* put(BatchActions({ actions }));
      break;
    }
    case 'directory': {
      const { type: _, ...place } = context;
      yield* put(fillDirectoryWithFile({ ...place, files }));
    }
  }
}

/** Sends what was gathered for a place, and empties its bucket. Documents come from none: photos that wait there stay. */
export function* uploadFilesSaga({ payload: { context, files } }: ReturnType<typeof uploadFilesRequest>) {
  const id = generateContextId(context);
  const paths = files.map(({ path }) => path);
  yield* call(stagedFiles.release, paths);
  try {
    yield* deliver(context, files);
    // Read after the delivery, to see the bucket as it is by now. One path in common is enough to
    // tell that the files came from it.
    const { list } = yield* select(selectFilesInSenderBucket(id));
    if (list.some(({ path }) => paths.includes(path))) yield* put(removeFilesSenderBucket({ id, emptyAll: true }));
  } catch (error) {
    console.error('Cannot upload files', error);
    yield* put(uploadFilesFailure(error));
  }
}
