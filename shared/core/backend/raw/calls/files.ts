import type { RawUploadTarget } from './value';

export type FileCalls = {
  /** For a file that only the user's own calls may use. */
  createUserSpaceUploadPath: { payload: { userId: string; filename: string }; answer: RawUploadTarget };
};
