/*
 * Gives the calls on records, their attachments and signatures. Where an answer holds a time
 * beside other fields, the method picks the fields it hands on and adds the time as a Date through
 * `toUpdateTime`. Where only the time matters, `givesUpdateTime` does it all.
 */
import type { Payload } from '../callApi';
import { givesResult, givesUpdateTime, toUpdateTime } from './answers';
import { type DeviceFile, postWithFile } from './multipart';

const addModularFolderAttachments = givesResult('addModularFolderAttachments');
const addModularFolderAttachmentFromMessage = givesResult('addModularFolderAttachmentFromMessage');
const addModularFolderAttachmentsFromMessages = givesResult('addModularFolderAttachmentsFromMessages');

type Signature = { folderId: string; columnKey: string; file: DeviceFile };

export const recordApi = {
  addModularFolder: givesResult('addModularFolder'),
  // `givesUpdateTime` would lose the success rate, so the answer is put together by hand.
  async addModularFolderAttachmentFromMessage(payload: Payload<'addModularFolderAttachmentFromMessage'>) {
    const result = await addModularFolderAttachmentFromMessage(payload);
    return { successRate: result.successRate, ...toUpdateTime(result) };
  },
  // The ids are kept beside the parsed time; other fields of the answer would have to be added
  // here to reach callers.
  async addModularFolderAttachments(payload: Payload<'addModularFolderAttachments'>) {
    const result = await addModularFolderAttachments(payload);
    return { ids: result.ids, ...toUpdateTime(result) };
  },
  async addModularFolderAttachmentsFromMessages(payload: Payload<'addModularFolderAttachmentsFromMessages'>) {
    const result = await addModularFolderAttachmentsFromMessages(payload);
    return { successRate: result.successRate, ...toUpdateTime(result) };
  },
  addModularFolders: givesResult('addModularFolders'),
  // The file travels as its own part of a form, so it's kept out of the payload.
  async addSignatureToModularFolder({ folderId, columnKey, file }: Signature) {
    // The answer is wrapped once more, in `response`, which is why `givesUpdateTime` doesn't fit.
    const { response } = await postWithFile('addSignatureToModularFolder', { folderId, columnKey }, file);
    return toUpdateTime(response);
  },
  autoRenameModularFolders: givesUpdateTime('autoRenameModularFolders'),
  createFolderUploadPaths: givesResult('createFolderUploadPaths'),
  deleteModularFolder: givesResult('deleteModularFolder'),
  deleteModularFolderAttachment: givesUpdateTime('deleteModularFolderAttachment'),
  duplicateModularFolder: givesResult('duplicateModularFolder'),
  editModularFolders: givesUpdateTime('editModularFolders'),
  reorderModularFolder: givesUpdateTime('reorderModularFolder'),
  updateModularFolderAttachmentGeolocation: givesUpdateTime('updateModularFolderAttachmentGeolocation'),
};
