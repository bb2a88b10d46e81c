import type { FileReference } from '../attachment';

export type ReportFormat = 'docx' | 'xlsx';

/** The app's own layout, or a file that somebody has put in its place. */
export type ReportTemplateVariant =
  | { variant: 'default'; format: ReportFormat }
  | { variant: 'custom'; name: string; format: ReportFormat; file: FileReference };

/** How a record's report looks. */
export type ReportTemplate = ReportTemplateVariant & {
  id: string;
  poolId: string;
  schemaId: string;
  /** Place among the schema's templates, from 0 without gaps. */
  index: number;
  enabled: boolean;
  updatedAt: Date;
};
