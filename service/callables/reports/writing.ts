import type { RawReportTemplate, Stored } from 'shared/core/backend/raw';
import { notFound } from '../../http/refusal';
import { type Format, makeReport, type Report, toFilename } from '../../reports';
import type { PreparationContext } from '../types';
import { findTemplate } from './templates';

/** Written by the template's own file, or with the usual look. */
export type Look = { format: Format; templatePath?: string };

type Files = Pick<PreparationContext, 'files' | 'user'>;

export function findLook(
  { documents, files }: PreparationContext,
  { schemaId, templateId, asPdf }: { schemaId: string; templateId: string; asPdf?: boolean },
): Look {
  const template: Stored<RawReportTemplate> = findTemplate(documents, templateId);
  if (template.schemaId !== schemaId) throw notFound('Template');
  if (asPdf) return { format: 'pdf' };
  if (template.variant === 'default') return { format: template.format };
  const { format, downloadUrl } = template.file;
  const storagePath = files.findByDownloadUrl(new URL(downloadUrl));
  if (!storagePath) throw notFound('File');
  return { format, templatePath: files.localPath(storagePath) };
}

/** Stores what was made, for whoever has its address. */
export async function keepFile({ files, user }: Files, filename: string, content: Uint8Array) {
  const { storagePath } = files.createUploadTarget(`reports/${user.userId}`, filename);
  await files.write(storagePath, Buffer.from(content));
  return { filename, downloadUrl: files.downloadUrl(storagePath) };
}

export async function writeReport(context: Files, report: Report, look: Look) {
  const content = await makeReport(context.user.userId, 'writeReport', { ...look, report });
  return keepFile(context, toFilename(report.title, look.format), content);
}
