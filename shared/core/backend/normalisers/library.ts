/*
 * Turns the documents of the schema library into domain objects: schemas with their presentation
 * and report templates, and the tags they are sorted by. A schema passes through the snapshot
 * reader, which drops it if reading it throws, while its report templates go through a list reader
 * of their own, so that a bad template costs only itself. Each schema also carries a folder schema
 * derived from the same document.
 */
import type { LibrarySchema, LibrarySchemaPresentation, SchemaLibraryTag } from '../../domain/schema/library';
import type { ReportTemplateVariant } from '../../domain/schema/reportTemplate';
import { nullId, parseDate } from '../../runtime/helpers';
import { parseRemotePath, prepareDownloadUrl } from '../downloadUrls';
import type { RawLibraryPresentation, RawLibrarySchema, RawSchemaLibraryTags } from '../raw';
import { normalizeFileReference } from './attachments';
import { type Identified, readList, readSnapshots, type Snapshot } from './reading';
import { normalizeSchemaSection } from './schemas';
import { readReportFormat } from './templates';

type RawReportTemplate = NonNullable<RawLibrarySchema['reportTemplates']>[number];

/**
 * Absent pictures and reports become null, whereas a video that is absent or not from YouTube
 * becomes undefined. The presentation itself must exist: destructuring a missing one throws, and
 * the whole library schema is then left out.
 */
export const normalizeLibrarySchemaPresentation = ({
  description,
  coverPicture,
  video,
  sampleReport,
}: RawLibraryPresentation): LibrarySchemaPresentation => ({
  description,
  coverPictureUrl: coverPicture ? prepareDownloadUrl(coverPicture.downloadUrl) : null,
  video: video?.type === 'youtube' ? { type: video.type, id: video.id, url: video.url } : undefined,
  sampleReport: sampleReport ? normalizeFileReference(sampleReport) : null,
});

/**
 * The two variants keep their format in different places: a default template on itself, a custom
 * one on its `file`. Whatever isn't `default` is read as custom, so a template without a file
 * throws here and is dropped by the list reader.
 */
function readVariant(template: RawReportTemplate): ReportTemplateVariant {
  if (template.variant === 'default') return { variant: 'default', format: readReportFormat(template.format) };
  const { name, file } = template;
  // The outer `file` describes the template's format, the inner one holds the name and address of
  // the document.
  const { filename, downloadUrl } = file.file;
  return {
    variant: 'custom',
    name,
    format: readReportFormat(file.format),
    file: normalizeFileReference({ filename, downloadUrl: parseRemotePath(downloadUrl) }),
  };
}

/** A pool takes a schema of its own from this one. */
const toFolderSchema = (id: string, data: RawLibrarySchema): LibrarySchema['schema'] => ({
  id,
  collection: 'folder',
  type: 'custom',
  poolId: '',
  name: data.name,
  description: '',
  icon: data.icon,
  color: '#000000',
  index: data.index,
  autoIncrement: data.index,
  highlightedCheckbox: data.highlightedCheckbox,
  defaultVisibility: 'hidden',
  rootSection: normalizeSchemaSection(data.definition),
  updatedAt: parseDate(data.updatedAt),
});

/**
 * In the report templates, the variant's fields are spread after the stored ones and so replace
 * the raw `format` and `file`. `index` is the stored position: if the second of three can't be
 * read, the others keep 0 and 2. A company id equal to `nullId` means no company and becomes
 * undefined.
 */
export const normalizeLibrarySchema = (snapshots: readonly Snapshot<RawLibrarySchema>[]) =>
  readSnapshots(
    snapshots,
    (id, data): LibrarySchema => ({
      id,
      name: data.name,
      icon: data.icon,
      enabled: data.enabled,
      index: data.index,
      language: data.language,
      companyId: data.companyId === nullId ? undefined : data.companyId,
      tagIds: data.tags?.map((tag) => tag.id),
      schema: toFolderSchema(id, data),
      presentation: normalizeLibrarySchemaPresentation(data.presentation),
      reportTemplates: readList(data.reportTemplates, (template, index) => ({
        ...template,
        ...readVariant(template),
        index,
        updatedAt: parseDate(template.updatedAt),
      })),
      updatedAt: parseDate(data.updatedAt),
    }),
  );

/**
 * Flattens the tags of all documents into one list. `index` is the position within a tag's own
 * document, so it starts again at 0 with each one and is unique only if there is a single
 * document.
 */
export const normalizeSchemaLibraryTags = (documents: readonly Identified<RawSchemaLibraryTags>[]) =>
  documents.flatMap(({ order }) =>
    readList(
      order,
      ({ id, name, language, updatedAt }, index): SchemaLibraryTag => ({
        id,
        index,
        name,
        language,
        updatedAt: parseDate(updatedAt),
      }),
    ),
  );
