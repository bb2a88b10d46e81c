/*
 * Wraps the back end's callable functions for dummies, so that callers get plain data instead of
 * the response around it. Creating and asking for an upload path return that data as it came,
 * while renaming, attaching a file and renaming many pass it through `toUpdateTime`.
 */
import { toUpdateTime } from '../../backend/api/answers';
import { httpsCallableUnprefixed, type Payload } from '../../backend/callApi';

const create = httpsCallableUnprefixed('dummy-createDummy');
const rename = httpsCallableUnprefixed('dummy-renameDummy');
const createDummyFileUploadPath = httpsCallableUnprefixed('dummy-createDummyFileUploadPath');
const attachFileDummy = httpsCallableUnprefixed('dummy-attachFileDummy');
const renameMany = httpsCallableUnprefixed('dummy-renameManyDummy');
const deleteDummy = httpsCallableUnprefixed('dummy-deleteDummy');

export const DummyApi = Object.freeze({
  create: async (payload: Payload<'dummy-createDummy'>) => (await create(payload)).data,
  rename: async (payload: Payload<'dummy-renameDummy'>) => toUpdateTime((await rename(payload)).data),
  createDummyFileUploadPath: async (payload: Payload<'dummy-createDummyFileUploadPath'>) =>
    (await createDummyFileUploadPath(payload)).data,
  attachFileDummy: async (payload: Payload<'dummy-attachFileDummy'>) =>
    toUpdateTime((await attachFileDummy(payload)).data),
  renameMany: async (payload: Payload<'dummy-renameManyDummy'>) => toUpdateTime((await renameMany(payload)).data),
  // The answer is dropped, but awaiting it matters: a refused deletion rejects here too.
  async delete(payload: Payload<'dummy-deleteDummy'>): Promise<void> {
    await deleteDummy(payload);
  },
});
