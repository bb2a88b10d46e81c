import type { OfflineMessageSlice } from '../offlineMessage/types';
import type { UploadSlice } from './types';

/** Of the files that somebody has sent and that have yet to leave. */
export const selectSentPaths = ({ upload, offlineMessage }: UploadSlice & OfflineMessageSlice): readonly string[] =>
  [...upload.prepared.map(({ message }) => message), ...offlineMessage.queue].flatMap((message) =>
    'file' in message ? [message.file.path] : [],
  );
