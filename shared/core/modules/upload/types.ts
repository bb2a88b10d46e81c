import type { sendFileMessage } from '../sending/actions';

export type FileMessage = ReturnType<typeof sendFileMessage>['payload'];

export type PreparedUpload = { senderId: string; message: FileMessage };

export type UploadState = {
  /**
   * Files on their way into the queue of messages, in order. Photos are made smaller first, which takes a batch many
   * seconds: whoever closes the app by then must not lose them.
   */
  prepared: readonly PreparedUpload[];
};

/** The part of the store's state that this domain's selectors read. */
export type UploadSlice = { upload: UploadState };
