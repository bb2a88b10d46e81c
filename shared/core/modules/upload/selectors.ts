import type { OfflineMessageSlice } from '../offlineMessage/types';
import { selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import type { UploadSlice } from './types';

/** Of the files that somebody has sent and that have yet to leave. */
export const selectSentPaths = ({ upload, offlineMessage }: UploadSlice & OfflineMessageSlice): readonly string[] =>
  [...upload.prepared.map(({ message }) => message), ...offlineMessage.queue].flatMap((message) =>
    'file' in message ? [message.file.path] : [],
  );

/** Whether files of the person who is signed in have yet to get into the queue of messages. */
export const selectIsPreparing = (state: UploadSlice & UserSlice): boolean =>
  state.upload.prepared.some(({ senderId }) => senderId === selectCurrentUserId(state));
