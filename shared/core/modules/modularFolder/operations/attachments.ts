/*
 * Adds, removes and places attachments of a record, first in the local copy and then at the back
 * end. In each operation, expected changes the record in place and counts it as pending, and
 * mutate sends the call. What touches returns, column keys and attachment ids, tells which queued
 * tasks concern the same thing, so that deleting a photo waits for its upload. New files go up in
 * steps before the record learns of them, whereas an attachment from a message is named by the ids
 * of its room and message.
 */
import { Api } from '../../../backend/api';
import type { Attachment } from '../../../domain/attachment';
import type { Geolocation } from '../../../domain/geolocation';
import type { ModularFolder } from '../../../domain/record/types';
import { FileUploadHelper } from '../../../files/fileUploadHelper';
import { type ModernFile, ModernFileHelper } from '../../../files/modernFile';
import { EditOneOperationBuilder } from '../../../offline/builders';
import { uuid } from '../../../runtime/device';
import { MessageHelper } from '../../message/messageHelper';
import { createAttachmentFromModernFile, getModularFolderAttachmentValue } from '../attachments';
import { incrementPendingOperations } from '../records';
import type { ModularFolderDependencies } from './dependencies';
import { explainRefusal } from './explainRefusal';

/** The lists of the record's attachments: of the one column, or of all of them. */
const getAttachmentLists = ({ properties }: ModularFolder, columnKey?: string): Attachment[][] =>
  Object.entries(properties).flatMap(([key, property]) =>
    property.columnType === 'attachment' && property.value && (columnKey === undefined || key === columnKey)
      ? [property.value]
      : [],
  );

export const deleteAttachmentOperation = EditOneOperationBuilder.create<ModularFolder>()
  .payload<{ id: string; attachmentId: string; columnKey?: string }>()
  .touches(({ attachmentId }) => [attachmentId])
  .expected((record, { attachmentId, columnKey }) => {
    incrementPendingOperations(record);
    for (const attachments of getAttachmentLists(record, columnKey)) {
      const index = attachments.findIndex(({ id }) => id === attachmentId);
      // An id that isn't found gives -1, and splice(-1, 1) would take away the last attachment
      // instead.
      if (index >= 0) attachments.splice(index, 1);
    }
  })
  .mutate(({ id, columnKey, attachmentId }, { id: requestId }) =>
    Api.deleteModularFolderAttachment({ requestId, folderId: id, columnKey, documentId: attachmentId }),
  );

export const updateAttachmentGeolocationOperation = EditOneOperationBuilder.create<ModularFolder>()
  .payload<{ id: string; attachmentId: string; columnKey: string; geolocation?: Geolocation }>()
  .touches(({ attachmentId }) => [attachmentId])
  .expected((record, { attachmentId, columnKey, geolocation }) => {
    incrementPendingOperations(record);
    // flat() copies the lists but not the attachments in them, so the assignment below reaches the
    // record.
    const attachment = getAttachmentLists(record, columnKey)
      .flat()
      .find(({ id }) => id === attachmentId);
    // Other types, such as documents, stay as they are, though the record counts as pending all
    // the same. An undefined geolocation removes the place.
    if (attachment?.type === 'image' || attachment?.type === 'video') attachment.geolocation = geolocation;
  })
  .mutate(({ id, geolocation, attachmentId }, { id: requestId }) =>
    Api.updateModularFolderAttachmentGeolocation({ requestId, folderId: id, geolocation, attachmentId }),
  );

export type AttachedFiles = {
  id: string;
  roomId: string;
  columnKey?: string;
  /** Permanent ones, which leave the device once the back end has them. */
  files: readonly ModernFile[];
};

/**
 * Each file gets its id at dispatch, so later tasks can name an attachment that hasn't been sent.
 * User and time are fixed then as well, and don't shift when the expected state is worked out
 * again.
 */
export const addAttachmentOperation = EditOneOperationBuilder.create<ModularFolder>()
  .payload<AttachedFiles>()
  .dependsOn<ModularFolderDependencies>()
  .creates(({ files }) => files.length)
  .augment((_, { getCurrentUserId }) => ({ userId: getCurrentUserId(), at: new Date() }))
  .touches(({ columnKey, allocatedIds }) => (columnKey ? [columnKey, ...allocatedIds] : undefined))
  .sendsFiles()
  .expected((record, { columnKey, files, allocatedIds, userId, at }) => {
    incrementPendingOperations(record);
    // The nth allocated id belongs to the nth file. A column that holds something else yields no
    // list, and then nothing is pushed.
    getModularFolderAttachmentValue(record, columnKey)?.push(
      ...files.map((file, index) => createAttachmentFromModernFile(allocatedIds[index] ?? uuid(), userId, file, at)),
    );
  })
  .mutate(({ id, roomId, columnKey, files }, { id: requestId }, once) =>
    FileUploadHelper.uploadThreeSteps(files, {
      once,
      createUploadPaths: () =>
        Api.createFolderUploadPaths({ roomId, filenames: files.map(({ filename }) => filename) }),
      onceUploaded: (uploaded) =>
        Api.addModularFolderAttachments({
          requestId,
          folderId: id,
          columnKey,
          attachments: uploaded.map(({ file, storagePath }) => ({
            filename: file.filename,
            storagePath,
            text: ModernFileHelper.getText(file),
            coords: ModernFileHelper.getCoordinates(file),
          })),
        }),
    }).catch((error) => {
      // A 404 becomes an error with a readable text, and other errors pass unchanged. Thrown
      // again, since a returned value would count as success.
      throw explainRefusal(error);
    }),
  );

export const addAttachmentFromMessageOperation = EditOneOperationBuilder.create<ModularFolder>()
  .payload<{ id: string; roomId: string; messageId: string; columnKey?: string }>()
  .touches(({ columnKey }) => (columnKey ? [columnKey] : undefined))
  .dependsOn<ModularFolderDependencies>()
  .augment(({ roomId, messageId }, { getMessage }): { attachment?: Attachment } => {
    const message = getMessage(roomId, messageId);
    return MessageHelper.hasAttachment(message) ? { attachment: message.attachment } : {};
  })
  .expected((record, { columnKey, attachment }) => {
    incrementPendingOperations(record);
    // Without an attachment in the local message no list changes, but the call still goes out with
    // the message's id.
    if (attachment) getModularFolderAttachmentValue(record, columnKey)?.push(attachment);
  })
  .mutate(({ id, roomId, messageId, columnKey }) =>
    Api.addModularFolderAttachmentFromMessage({ columnKey, folderId: id, messageId, roomId }),
  );
