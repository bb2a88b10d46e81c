/*
 * Builds the offline operation that puts a signature into one column of a record. The id, user and
 * time are fixed when the payload is augmented, and the expected record is written from them.
 * Sending then uploads the file and removes it from the device, in that order.
 */
import { Api } from '../../../backend/api';
import type { ModularFolder } from '../../../domain/record/types';
import { fileAllocator } from '../../../files/fileAllocator';
import type { ModernFile } from '../../../files/modernFile';
import { EditOneOperationBuilder } from '../../../offline/builders';
import { uuid } from '../../../runtime/device';
import { createAttachmentFromModernFile } from '../attachments';
import { incrementPendingOperations } from '../records';
import type { ModularFolderDependencies } from './dependencies';
import { explainRefusal } from './explainRefusal';

type Signature = {
  id: string;
  columnKey: string;
  /** A permanent one, which leaves the device once the back end has it. */
  file: ModernFile;
};

export const addSignatureOperation = EditOneOperationBuilder.create<ModularFolder>()
  .payload<Signature>()
  .touches(({ columnKey }) => [columnKey])
  .dependsOn<ModularFolderDependencies>()
  .augment((_, { getCurrentUserId }) => ({
    signatureId: uuid(),
    userId: getCurrentUserId(),
    at: new Date().toISOString(),
  }))
  .expected((record, { columnKey, file, signatureId, userId, at }) => {
    incrementPendingOperations(record);
    // The time travels as an ISO string and becomes a date only here. Attachment and property
    // share it, so both carry the same moment.
    const updatedAt = new Date(at);
    record.properties[columnKey] = {
      columnType: 'signature',
      value: createAttachmentFromModernFile(signatureId, userId, file, updatedAt),
      updatedAt,
      updatedBy: userId,
    };
  })
  .mutate(async ({ id, columnKey, file }, _, once) => {
    // Noted before the file goes: if the app ends in between, the next run must not miss it.
    const send = () => Api.addSignatureToModularFolder({ folderId: id, columnKey, file });
    // A refusal is rethrown before the deletion below is reached, so the file stays on the device
    // when sending fails.
    const answer = await once('signature', send).catch((error) => {
      throw explainRefusal(error);
    });
    // By now the back end has answered, so a failed deletion is only logged. Letting it reject
    // would make a signature that was sent look like a failed one.
    await fileAllocator.delete(file.path).catch((error) => console.error('Cannot delete a sent signature', error));
    return answer;
  });
