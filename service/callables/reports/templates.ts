/*
 * Manages the templates that a schema's reports are written with: uploading a file, adding or
 * replacing a template by it, renaming, ordering and deleting. A new file is first uploaded to the
 * pool's folder, then examined in a slow preparing step, and only the run step that follows writes
 * to the documents. Rights are asked for in both steps, since they can change in between.
 * Templates of one pool and schema form a list, ordered by their index.
 */
import type { RawReportFormat, RawReportTemplate, Stored } from 'shared/core/backend/raw';
import type { ReportCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { idOf, type ReadableDocuments } from '../../documents/typedDocuments';
import { notFound, Refusal } from '../../http/refusal';
import { columnsOf } from '../../makers';
import { makeReport } from '../../reports';
import { documentId, filename, shortText } from '../payloads';
import { requireGranted } from '../rights';
import { prepared, serve } from '../serve';
import type { CallContext, PreparationContext, ReadingContext } from '../types';

type Template = Stored<RawReportTemplate>;

/**
 * Uploads go to this folder and checkFile accepts paths from it alone, so both have to build it
 * here.
 */
const folderOf = (poolId: string) => `pools/${poolId}/reports`;

export function findTemplate({ collection }: ReadableDocuments, id: string): Template {
  const template = collection('reportTemplates-projection-36').get(id)?.fields;
  if (!template) throw notFound('Template');
  return template;
}

/** Those that may change what a schema's reports look like may change the schema. */
function requireTemplate(context: ReadingContext, id: string): Template {
  const template = findTemplate(context.documents, id);
  // The right depends on the pool, which only the template itself tells, so it has to be found
  // first.
  requireGranted(context, template.poolId, 'Schema.edit');
  return template;
}

/**
 * Returns the pool that the schema really belongs to, so that a caller can compare it with the one
 * named in a request.
 */
function requirePoolOfSchema(context: ReadingContext, schemaId: string): string {
  const schema = context.documents.collection('schemas-projection-48').get(schemaId)?.fields;
  if (!schema) throw notFound('Schema');
  requireGranted(context, schema.poolId, 'Schema.edit');
  return schema.poolId;
}

type SentFile = { poolId: string; schemaId: string; storagePath: string; forceAdd: boolean };

/** Looks into a new file: whether it is a document at all, and which of its tags no field has. */
async function checkFile(context: PreparationContext, { poolId, schemaId, storagePath, forceAdd }: SentFile) {
  const { files, user } = context;
  // The closing slash matters: without it, a folder whose name merely begins like this one would
  // match too. A path from elsewhere gets the same answer as a file that doesn't exist.
  if (!storagePath.startsWith(`${folderOf(poolId)}/`) || !files.exists(storagePath)) throw notFound('File');
  // Upper case is accepted, so "Letter.DOCX" gives the format "docx". With another extension the
  // file is not opened at all and ends in the 415 below.
  const [, extension = ''] = /\.(docx|xlsx)$/i.exec(storagePath) ?? [];
  const format = extension.toLowerCase() as RawReportFormat;
  const path = files.localPath(storagePath);
  const tags = extension ? await makeReport(user.userId, 'findTags', { format, path }) : undefined;
  if (!tags) throw new Refusal(415, 'UnreadableTemplate');
  const schema = context.documents.collection('schemas-projection-48').get(schemaId)?.fields;
  // If the schema is gone the set is empty, and each tag counts as unknown.
  const known = new Set(schema && columnsOf(schema.rootSection).map(({ reportKey }) => reportKey));
  // A tag that is used several times is named once. A file with "title" twice and "colour" once,
  // for a schema that has only a title, gives ["colour"].
  const unknownTags = [...new Set(tags)].filter((tag) => !known.has(tag));
  return { format, unknownTags, isTaken: unknownTags.length === 0 || forceAdd };
}

type Checked = Awaited<ReturnType<typeof checkFile>>;

/**
 * A file that was taken in spite of unknown tags answers with success and still lists them.
 * Without any, the key is left out instead of sending an empty list.
 */
const toAnswer = ({ isTaken, unknownTags }: Checked) => ({
  success: isTaken,
  ...(unknownTags.length > 0 && { unknownTags }),
});

const toFile = ({ files }: CallContext, storagePath: string, { format }: Checked) => ({
  filename: storagePath.slice(storagePath.lastIndexOf('/') + 1),
  downloadUrl: files.downloadUrl(storagePath),
  format,
});

/**
 * Sorted by index, because the order in which the documents are found need not be that of the
 * list.
 */
const templatesOf = ({ documents }: CallContext, { poolId, schemaId }: Pick<Template, 'poolId' | 'schemaId'>) =>
  documents
    .collection('reportTemplates-projection-36')
    .find({ equal: { poolId, schemaId } })
    .sort((a, b) => a.fields.index - b.fields.index);

export type TemplateCall =
  | 'addReportTemplate'
  | 'deleteReportTemplate'
  | 'editCustomReportTemplateFile'
  | 'editReportTemplate'
  | 'generateReportTemplateUploadPath'
  | 'reorderReportTemplate';

/** The calls on the documents by which reports are written. */
export const reportTemplateCallables = serve<Extract<keyof ReportCalls, TemplateCall>>({
  generateReportTemplateUploadPath: {
    payload: z.object({ poolId: documentId, filename }),
    run(context, { poolId, filename }) {
      requireGranted(context, poolId, 'Schema.edit');
      return context.files.createUploadTarget(folderOf(poolId), filename);
    },
  },

  addReportTemplate: prepared({
    payload: z.object({
      poolId: documentId,
      schemaId: documentId,
      name: shortText,
      storagePath: shortText,
      forceAdd: z.boolean(),
    }),
    // The pool comes from the request and decides in which folder the file is looked for, so it
    // must be the schema's own.
    prepare(context, template) {
      if (requirePoolOfSchema(context, template.schemaId) !== template.poolId) throw notFound('Schema');
      return checkFile(context, template);
    },
    run(context, { poolId, schemaId, name, storagePath }, checked) {
      // Examining the file takes time, in which the schema may be deleted or the right withdrawn,
      // so both are checked again before anything is stored.
      requirePoolOfSchema(context, schemaId);
      // Not an error but an answer with the unknown tags, after which the caller can send the same
      // path again with forceAdd.
      if (!checked.isTaken) return toAnswer(checked);
      // The count of the present templates is the next free place at the end: with 0, 1 and 2
      // taken, the new one gets 3.
      context.documents.collection('reportTemplates-projection-36').set(context.createId(), {
        poolId,
        schemaId,
        name,
        variant: 'custom',
        file: toFile(context, storagePath, checked),
        index: templatesOf(context, { poolId, schemaId }).length,
        enabled: true,
        updatedAt: context.now,
      });
      return toAnswer(checked);
    },
  }),

  editCustomReportTemplateFile: prepared({
    payload: z.object({ reportTemplateId: documentId, storagePath: shortText, forceAdd: z.boolean() }),
    // Pool and schema come from the stored template, while the path and forceAdd come from the
    // request.
    prepare: (context, { reportTemplateId, ...file }) =>
      checkFile(context, { ...requireTemplate(context, reportTemplateId), ...file }),
    run(context, { reportTemplateId, storagePath }, checked) {
      // Only custom templates have a file of their own to replace. This also repeats the check of
      // rights after the examination.
      if (requireTemplate(context, reportTemplateId).variant !== 'custom') throw new Refusal(400, 'NoCustomTemplate');
      if (!checked.isTaken) return toAnswer(checked);
      const file = toFile(context, storagePath, checked);
      const templates = context.documents.collection('reportTemplates-projection-36');
      templates.update(reportTemplateId, { file, updatedAt: context.now } as Partial<Template>);
      return toAnswer(checked);
    },
  }),

  editReportTemplate: {
    payload: z.object({
      reportTemplateId: documentId,
      editions: z.object({ name: shortText.optional(), enabled: z.boolean().optional() }),
    }),
    run(context, { reportTemplateId, editions: { name, enabled } }) {
      // The usual one is called by what it is in each language.
      const isNamed = requireTemplate(context, reportTemplateId).variant === 'custom' && name !== undefined;
      // What was not sent is left out rather than set to undefined. The time is renewed even if
      // nothing else changes.
      const changes = { ...(isNamed && { name }), ...(enabled !== undefined && { enabled }), updatedAt: context.now };
      context.documents.collection('reportTemplates-projection-36').update(reportTemplateId, changes);
      return { updatedAt: context.now };
    },
  },

  reorderReportTemplate: {
    payload: z.object({ editions: z.record(documentId, z.object({ index: z.int().min(0) })) }),
    run(context, { editions }) {
      for (const [id, { index }] of Object.entries(editions)) {
        // Asked for each id, since the templates named in one request may belong to different
        // pools.
        requireTemplate(context, id);
        const changes = { index, updatedAt: context.now };
        context.documents.collection('reportTemplates-projection-36').update(id, changes);
      }
      return { updatedAt: context.now };
    },
  },

  deleteReportTemplate: {
    payload: z.object({ reportTemplateId: documentId }),
    run(context, { reportTemplateId }) {
      const templates = context.documents.collection('reportTemplates-projection-36');
      // Whoever deletes what is gone already has what they want.
      if (!templates.get(reportTemplateId)) return { updatedAt: context.now };
      // Read before the deletion, as its pool and schema are needed afterwards to find the rest of
      // the list.
      const template = requireTemplate(context, reportTemplateId);
      templates.delete(reportTemplateId);
      // Closes the gap: if the second of three goes, the index 2 becomes 1, and the first, whose
      // index still fits, is not written again.
      for (const [index, other] of templatesOf(context, template).entries()) {
        if (other.fields.index !== index) templates.update(idOf(other), { index, updatedAt: context.now });
      }
      return { updatedAt: context.now };
    },
  },
});
