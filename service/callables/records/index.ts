/*
 * Binds the names of the record calls to the shape of their payload and to the code that answers
 * them. Handlers open the record with the right they need, hand the work to the neighbouring
 * modules, and mostly answer with the time of the change. Calls that bring work which may arrive
 * late use `findRecord`, let the conversation keep what has no place any more, and refuse a
 * deleted record after that; the others use `requireRecord`, which refuses at once. Prepared calls
 * gather something beforehand and receive it in `run` as the last argument.
 */
import type { RecordCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { deleteRecord } from '../../projections/records';
import { measureUploadedFiles, uploadFolderOfRoom } from '../attachments';
import { text } from '../messages/payloads';
import { coordinates, documentId, listOf, requestId, shortText, uploadedFile } from '../payloads';
import { geolocation, type PropertyInputs, propertyInput, propertyInputs } from '../recordProperties';
import { prepared, serve } from '../serve';
import { findRecord, refuseDeleted, requireRecord, requireUnlocked } from './access';
import { addFiles, deleteFile, filesIn, moveFile } from './attachments';
import { addRecords, duplicateRecord } from './creation';
import { editRecord } from './editing';
import { attachMessages, detachMessage, unflag } from './fromMessages';
import { closeLogs } from './logs';
import { findLastNumber, renameByNumber, splitNumbers } from './numbers';
import { reorderRecord } from './order';
import { addSignature, storeSignature } from './signatures';

const folderId = documentId;
const columnKey = documentId;
const reference = { requestId, folderId };

/** The calls on the records of rooms. */
export const recordCallables = serve<
  Exclude<keyof RecordCalls, 'createFolderUploadPaths'> | 'unflagModularFoldersMessage'
>({
  addModularFolders: {
    payload: z.object({ requestId, roomId: documentId, schemaId: documentId, folders: listOf(propertyInputs) }),
    isOncePerRequestId: true,
    // The answer is the list of new ids, in the order of the folders sent.
    run: (context, { roomId, schemaId, folders }) => addRecords(context, { roomId, schemaId }, folders),
  },

  addModularFolder: {
    payload: z.object({
      roomId: documentId,
      schemaId: documentId,
      messageIds: listOf(documentId),
      title: shortText.optional(),
    }),
    run(context, { roomId, schemaId, messageIds, title }) {
      // Without a title, or with an empty one, the values stay empty and the record gets its name
      // from the form and its number, such as "Visit #4".
      const values: PropertyInputs = title ? { title: { columnType: 'shortText', value: title } } : {};
      // One set of values goes in, so one id comes out.
      const [id = ''] = addRecords(context, { roomId, schemaId }, [values]);
      // The record must exist by now, as attaching opens it again by its id.
      return { folderId: id, successRate: attachMessages(context, { roomId, messageIds, folderId: id }) };
    },
  },

  editModularFolders: {
    payload: z.object({
      requestId,
      editions: listOf(z.object({ folderId, properties: listOf(z.tuple([columnKey, propertyInput])) })),
    }),
    isOncePerRequestId: true,
    run(context, { editions }) {
      // Of several, the phone sends each again by itself when one is refused.
      const find = editions.length > 1 ? requireRecord : findRecord;
      // An empty list opens nothing, so it succeeds for anybody who is signed in.
      for (const { folderId, properties } of editions) {
        const opened = find(context, folderId, 'Record.edit');
        // Should a field come twice in one edition, the later value wins.
        editRecord(context, opened, Object.fromEntries(properties));
        // Has to follow the edit: for a deleted record the edit puts the words into the
        // conversation, and refusing earlier would lose them.
        refuseDeleted(opened);
      }
      return { updatedAt: context.now };
    },
  },

  autoRenameModularFolders: prepared({
    payload: z.object({ requestId, poolId: documentId, schemaId: documentId, prefix: shortText }),
    // Checks the right to the form as well, before any part is planned. A form without records
    // gives 0.
    prepare: async (context, form) => findLastNumber(context, form),
    // With 60 as the last number the parts are 1 to 26, 26 to 51 and 51 to 76, the upper end left
    // out. With 0 there is still one part, so `run` has something to answer.
    split: (form, last) => splitNumbers(last).map((numbers) => ({ ...form, ...numbers })),
    run(context, form, last) {
      // Checks the form again, and gets the last number so that this record is written even if its
      // name is right already.
      renameByNumber(context, form, last);
      return { updatedAt: context.now };
    },
  }),

  duplicateModularFolder: {
    payload: z.object(reference),
    isOncePerRequestId: true,
    // Names no right, unlike the edits: whoever may open the record may copy it.
    run: (context, { folderId }) => duplicateRecord(context, requireRecord(context, folderId)),
  },

  reorderModularFolder: {
    payload: z.object({ roomId: documentId, folderId, afterId: folderId.optional() }),
    run(context, { roomId, folderId, afterId }) {
      // Without `afterId` the record goes first.
      reorderRecord(context, roomId, folderId, afterId);
      return { updatedAt: context.now };
    },
  },

  deleteModularFolder: {
    payload: z.object(reference),
    run(context, { folderId }) {
      // Whoever deletes what is gone already has what they want, above all after a lost answer.
      if (!context.documents.collection('modularFolders-projection-2n').get(folderId)) return;
      // Asks for two rights, so somebody who may edit records can still be refused here.
      const opened = requireRecord(context, folderId, 'Room.edit', 'Record.delete');
      // A record with a locked section stays, even when the owner asks.
      requireUnlocked(opened);
      const { schemaId } = opened.record;
      // Must come before the deletion, since the way back to the messages is read from the files
      // in the record.
      for (const key of opened.places.keys()) {
        for (const file of filesIn(opened, key)) unflag(context, file, schemaId, folderId);
      }
      deleteRecord(context.documents, folderId);
      // Lines in the conversation outlive the record, so they are marked as leading nowhere.
      closeLogs(context, folderId);
    },
  },

  addModularFolderAttachments: prepared({
    payload: z.object({
      ...reference,
      columnKey: columnKey.optional(),
      attachments: listOf(uploadedFile.extend({ text: text.optional(), coords: coordinates.optional() })),
    }),
    isOncePerRequestId: true,
    prepare(context, { folderId, attachments }) {
      // Opens a deleted record too, so photos taken for it are still measured and can reach the
      // conversation.
      const { record } = findRecord(context, folderId, 'Record.edit');
      return measureUploadedFiles(context.files, uploadFolderOfRoom(record.roomId, context.user), attachments);
    },
    run(context, { folderId, columnKey }, files) {
      // Opened again rather than taken from `prepare`, as the record may have changed while the
      // files were measured.
      const opened = findRecord(context, folderId, 'Record.edit');
      const ids = addFiles(context, opened, columnKey, files);
      // Comes after `addFiles` for the same reason as in the editions: the files are kept first,
      // then the call is refused.
      refuseDeleted(opened);
      return { ids, updatedAt: context.now };
    },
  }),

  addModularFolderAttachmentFromMessage: {
    payload: z.object({ roomId: documentId, messageId: documentId, folderId, columnKey: columnKey.optional() }),
    run(context, { messageId, ...selection }) {
      // With a single id the rate is 'total' or 'none'; 'partial' would need a number between 0
      // and 1.
      const successRate = attachMessages(context, { ...selection, messageIds: [messageId] });
      return { successRate, updatedAt: context.now };
    },
  },

  addModularFolderAttachmentsFromMessages: {
    payload: z.object({
      roomId: documentId,
      messageIds: listOf(documentId),
      folderId,
      columnKey: columnKey.optional(),
    }),
    run: (context, selection) => ({ successRate: attachMessages(context, selection), updatedAt: context.now }),
  },

  unflagModularFoldersMessage: {
    payload: z.object({ roomId: documentId, messageId: documentId }),
    run: (context, { roomId, messageId }) => detachMessage(context, roomId, messageId),
  },

  deleteModularFolderAttachment: {
    payload: z.object({ ...reference, columnKey: columnKey.optional(), documentId }),
    run(context, { folderId, columnKey, documentId }) {
      const opened = requireRecord(context, folderId, 'Record.edit');
      const file = deleteFile(context, opened, documentId, columnKey);
      // When no file comes back, the message keeps its flag.
      if (file) unflag(context, file, opened.record.schemaId, folderId);
      return { updatedAt: context.now };
    },
  },

  updateModularFolderAttachmentGeolocation: {
    payload: z.object({ ...reference, attachmentId: documentId, geolocation: geolocation.optional() }),
    run(context, { folderId, attachmentId, geolocation }) {
      // Without a geolocation in the payload, `undefined` is passed on for the file.
      moveFile(context, requireRecord(context, folderId, 'Record.edit'), attachmentId, geolocation);
      return { updatedAt: context.now };
    },
  },

  addSignatureToModularFolder: prepared({
    payload: z.object({ folderId, columnKey }),
    // Stores the image ahead of `run`, which then receives the stored file.
    prepare: (context, { folderId }) => storeSignature(context, folderId),
    run(context, { folderId, columnKey }, file) {
      const opened = findRecord(context, folderId, 'Record.edit');
      addSignature(context, opened, columnKey, file);
      // A signature for a deleted record goes into the conversation before this refuses the call.
      refuseDeleted(opened);
      // Wrapped in `response`, unlike the other answers here; the phone's side reads it at that
      // depth.
      return { response: { updatedAt: context.now } };
    },
  }),
});
