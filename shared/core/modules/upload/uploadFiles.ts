import { call, put } from 'typed-redux-saga';
import { BatchActions } from '../../runtime/batching';
import { generateContextId, type MediaSenderContext } from '../../runtime/helpers';
import { removeFilesSenderBucket } from '../fileBucket/actions';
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
      const { type: _, ...place } = context;
      yield* sendFileMessages(files.map((file) => toFileMessage({ ...place, optimisticId: file.optimisticId }, file)));
      break;
    }
    case 'modularFolder': {
      const { roomId, modularFolderId: id, columnKey } = context;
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

/** Sends what was gathered for a place, and empties its bucket. */
export function* uploadFilesSaga({ payload: { context, files } }: ReturnType<typeof uploadFilesRequest>) {
  yield* call(
    stagedFiles.release,
    files.map(({ path }) => path),
  );
  try {
    yield* deliver(context, files);
    yield* put(removeFilesSenderBucket({ id: generateContextId(context), emptyAll: true }));
  } catch (error) {
    console.error('Cannot upload files', error);
    yield* put(uploadFilesFailure(error));
  }
}
