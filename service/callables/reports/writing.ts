/*
 * Carries a report from the choice of its look to a download address. findLook settles format and
 * template file, writeReport has the content made and stored, and handOut records the stored file
 * and returns its address, clearing away some old ones as it goes. doInTurn is for longer work on
 * the service's own thread, which callers split into short pieces.
 */
import { setImmediate } from 'node:timers/promises';
import type { RawReportTemplate, Stored } from 'shared/core/backend/raw';
import { idOf } from '../../documents/typedDocuments';
import { notFound } from '../../http/refusal';
import { takeTurn, workFor } from '../../limits/work';
import { type Format, makeReport, type Report, toFilename } from '../../reports';
import type { CallContext, PreparationContext } from '../types';
import { findTemplate } from './templates';

/** Written by the template's own file, or with the usual look. */
export type Look = { format: Format; templatePath?: string };

type Files = Pick<PreparationContext, 'files' | 'user'>;

/** In parts, between which others are served. */
export async function doInTurn<Result>(
  { budgets, user }: Pick<PreparationContext, 'budgets' | 'user'>,
  work: () => Result,
): Promise<Result> {
  await takeTurn(budgets, user.userId);
  const result = workFor(budgets, user.userId, work);
  // Hands control back to the event loop, so that waiting requests get served before the next
  // part. A promise that is already settled would not do that.
  await setImmediate();
  return result;
}

export function findLook(
  { documents, files }: Pick<PreparationContext, 'documents' | 'files'>,
  { schemaId, templateId, asPdf }: { schemaId: string; templateId: string; asPdf?: boolean },
): Look {
  const template: Stored<RawReportTemplate> = findTemplate(documents, templateId);
  if (template.schemaId !== schemaId) throw notFound('Template');
  // Comes before the template's own file is looked at, so a PDF always has the usual look.
  if (asPdf) return { format: 'pdf' };
  if (template.variant === 'default') return { format: template.format };
  const { format, downloadUrl } = template.file;
  // The template stores a download address, which has to be led back to a path in storage before
  // the file can be read.
  const storagePath = files.findByDownloadUrl(new URL(downloadUrl));
  if (!storagePath) throw notFound('File');
  return { format, templatePath: files.localPath(storagePath) };
}

export type WrittenFile = { filename: string; storagePath: string };

/**
 * The returned filename is the one that was asked for, whatever path the storage chose.
 */
export async function keepFile({ files, user }: Files, filename: string, content: Uint8Array): Promise<WrittenFile> {
  const { storagePath } = files.createUploadTarget(`reports/${user.userId}`, filename);
  await files.write(storagePath, Buffer.from(content));
  return { filename, storagePath };
}

/** Reports are made anew whenever somebody wants one. Only mails lead to older ones. */
const LIFETIME_MS = 30 * 24 * 60 * 60 * 1000;
/**
 * Bounds the clearing for each report handed out: 50 old files are gone after three, by 20, 20 and
 * 10.
 */
const mostAtOnce = 20;

/** Gives the file to whoever gets its address, and makes place for it. */
export function handOut(
  { createId, documents, files, now }: Pick<CallContext, 'createId' | 'documents' | 'files' | 'now'>,
  { filename, storagePath }: WrittenFile,
) {
  const reports = documents.collection('reportFiles');
  reports.set(createId(), { storagePath, createdAt: now });
  // A file handed out on 31 March clears those from before the same hour on 1 March. The new entry
  // bears the present time and so is never among them.
  const value = new Date(now.getTime() - LIFETIME_MS);
  const where = { kind: 'field', field: ['createdAt'], operator: '<', value } as const;
  for (const old of reports.find({ where, limit: mostAtOnce })) {
    files.delete(old.fields.storagePath);
    reports.delete(idOf(old));
  }
  return { filename, downloadUrl: files.downloadUrl(storagePath) };
}

export async function writeReport(context: Files, report: Report, look: Look) {
  const content = await makeReport(context.user.userId, 'writeReport', { ...look, report });
  return keepFile(context, toFilename(report.title, look.format), content);
}
