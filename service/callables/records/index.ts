import type { RawAttachment, Stored } from 'shared/core/backend/raw';
import { z } from 'zod';
import type { FieldsOf } from '../../documents/typedDocuments';
import { notFound } from '../../http/refusal';
import { recordMakers } from '../../makers/records';
import { createAttachment, uploadFolderOfRoom } from '../attachments';
import { documentId, listOf, requestId } from '../payloads';
import { type PropertyInputs, propertyInput, propertyInputs, toStoredProperties } from '../recordProperties';
import { requireGranted, requireRoom } from '../rights';
import { prepared, serve } from '../serve';
import type { CallContext, ReadingContext } from '../types';

const folderId = documentId;

const makersOf = ({ documents, createId, now }: CallContext) =>
  recordMakers({ documents, createId: () => createId(), now: () => now });

function requireSchema({ documents }: ReadingContext, schemaId: string, poolId: string) {
  const schema = documents.collection('schemas-projection-48').get(schemaId)?.fields;
  if (schema?.collection !== 'folder' || schema.poolId !== poolId) throw notFound('Schema');
  return schema;
}

/** The record, unless the caller may not change it. */
function requireRecord(context: ReadingContext, id: string): FieldsOf<'modularFolders-projection-2n'> {
  const record = context.documents.collection('modularFolders-projection-2n').get(id)?.fields;
  if (!record) throw notFound('Record');
  requireRoom(context, record.roomId);
  requireGranted(context, record.poolId, 'Record.edit');
  return record;
}

/** As the makers take them. */
function toValues(context: CallContext, inputs: PropertyInputs, schema: ReturnType<typeof requireSchema>) {
  const author = { userId: context.user.userId, at: context.now };
  const stored = toStoredProperties(inputs, schema.rootSection, author);
  return Object.fromEntries(Object.entries(stored).map(([key, { value }]) => [key, value ?? undefined]));
}

export const recordCallables = serve<
  'addModularFolders' | 'addSignatureToModularFolder' | 'deleteModularFolder' | 'editModularFolders'
>({
  addModularFolders: {
    payload: z.object({ requestId, roomId: documentId, schemaId: documentId, folders: listOf(propertyInputs) }),
    isOncePerRequestId: true,
    run(context, { roomId, schemaId, folders }) {
      const { poolId } = requireRoom(context, roomId);
      requireGranted(context, poolId, 'Record.create');
      const { makeRecord } = makersOf(context);
      return folders.map((inputs) => {
        const schema = requireSchema(context, schemaId, poolId);
        const values = { title: `${schema.name} #${schema.autoIncrement + 1}`, ...toValues(context, inputs, schema) };
        const createdBy = context.user.userId;
        return makeRecord({ schemaId, roomId, values, createdBy, createdAt: context.now }).id;
      });
    },
  },

  editModularFolders: {
    payload: z.object({
      requestId,
      editions: listOf(z.object({ folderId, properties: listOf(z.tuple([z.string(), propertyInput])) })),
    }),
    run(context, { editions }) {
      const records = context.documents.collection('modularFolders-projection-2n');
      for (const { folderId, properties } of editions) {
        const record = requireRecord(context, folderId);
        const { rootSection } = requireSchema(context, record.schemaId, record.poolId);
        const author = { userId: context.user.userId, at: context.now };
        const changed = toStoredProperties(Object.fromEntries(properties), rootSection, author);
        records.update(folderId, { properties: { ...record.properties, ...changed }, updatedAt: context.now });
      }
      return { updatedAt: context.now };
    },
  },

  deleteModularFolder: {
    payload: z.object({ requestId, folderId }),
    run(context, { folderId }) {
      const records = context.documents.collection('modularFolders-projection-2n');
      const record = records.get(folderId)?.fields;
      // Whoever deletes what is gone already has what they want, above all after a lost answer.
      if (!record) return;
      requireRoom(context, record.roomId);
      requireGranted(context, record.poolId, 'Record.delete');
      records.delete(folderId);
    },
  },

  addSignatureToModularFolder: prepared({
    payload: z.object({ folderId, columnKey: z.string() }),
    async prepare(context, { folderId }) {
      const { roomId } = requireRecord(context, folderId);
      const [part] = context.parts;
      if (!part) throw notFound('File');
      const { storagePath } = context.files.createUploadTarget(uploadFolderOfRoom(roomId), part.filename);
      await context.files.write(storagePath, part.content);
      return { filename: part.filename, storagePath };
    },
    run(context, { folderId, columnKey }, file) {
      const record = requireRecord(context, folderId);
      const value: Stored<RawAttachment> = createAttachment(context, file);
      const signed = {
        columnType: 'signature',
        value,
        updatedAt: context.now,
        updatedBy: context.user.userId,
      } as const;
      context.documents.collection('modularFolders-projection-2n').update(folderId, {
        properties: { ...record.properties, [columnKey]: signed },
        updatedAt: context.now,
      });
      return { response: { updatedAt: context.now } };
    },
  }),
});
