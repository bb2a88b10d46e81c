import type { FileReference } from '../attachment';
import type { ReportTemplateVariant } from './reportTemplate';
import type { FolderSchema } from './types';

export type LibrarySchemaPresentation = {
  description: string;
  coverPictureUrl: string | null;
  video?: { type: 'youtube'; id: string; url: string };
  sampleReport: FileReference | null;
};

/** A ready-made schema that pools can take over. */
export type LibrarySchema = {
  id: string;
  name: string;
  icon: string;
  enabled: boolean;
  index: number;
  language: string;
  /** Absent when every company may use the schema. */
  companyId?: string;
  tagIds?: readonly string[];
  schema: FolderSchema;
  presentation: LibrarySchemaPresentation;
  reportTemplates: readonly (ReportTemplateVariant & { index: number; updatedAt: Date })[];
  updatedAt: Date;
};

export type SchemaLibraryTag = {
  id: string;
  /** Place among the tags of its document. */
  index: number;
  name: string;
  language: string;
  updatedAt: Date;
};
