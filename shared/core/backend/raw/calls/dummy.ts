/*
 * Types the calls on dummies. Those that change something carry a requestId, which the call for
 * upload paths does without. Attaching takes storage paths, whereas asking for upload targets
 * takes filenames alone.
 */
import type { RawUpdateTime, RawUploadTarget } from './value';

type Request = { requestId: string };

export type DummyCalls = {
  'dummy-attachFileDummy': {
    payload: Request & { dummyId: string; attachments: readonly { filename: string; storagePath: string }[] };
    answer: RawUpdateTime;
  };
  'dummy-createDummy': { payload: Request & { name: string }; answer: { id: string } };
  'dummy-createDummyFileUploadPath': {
    payload: { dummyId: string; attachments: readonly { filename: string }[] };
    /** One for each file, in order. */
    answer: readonly RawUploadTarget[];
  };
  'dummy-deleteDummy': { payload: Request & { id: string }; answer: undefined };
  'dummy-renameDummy': { payload: Request & { id: string; name: string }; answer: RawUpdateTime };
  'dummy-renameManyDummy': {
    /**
     * One requestId and one update time cover the whole batch, not each name.
     */
    payload: Request & { names: readonly { id: string; name: string }[] };
    answer: RawUpdateTime;
  };
};
