import type { ReportFormat, ReportTemplate } from 'shared/core/domain/schema/reportTemplate';
import { i18n } from 'shared/core/localisation';
import type { IconProps } from 'shared/uiKit';

/** What somebody can have a report as. */
export type ReportFileFormat = ReportFormat | 'pdf';

const WORD = 'application/vnd.openxmlformats-officedocument.wordprocessingml.document';
const EXCEL = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

type DropzoneParameters = {
  /** By type, its extensions: none in particular. */
  acceptedMimeTypes: Readonly<Record<string, readonly string[]>>;
  invalidFileErrorKey: string;
};

/** Which files may become a template. Reports on rooms are written by Word alone. */
export const getReportTemplateDropzoneParameters = (context: 'room' | 'folder'): DropzoneParameters =>
  context === 'room'
    ? { acceptedMimeTypes: { [WORD]: [] }, invalidFileErrorKey: 'importFileErrorFileInvalidTypeDOCX' }
    : { acceptedMimeTypes: { [WORD]: [], [EXCEL]: [] }, invalidFileErrorKey: 'importFileErrorFileInvalidTypeDocxXlsx' };

export const getReportTemplateIcon = (format: ReportFormat): IconProps['name'] =>
  format === 'xlsx' ? 'table' : 'file-download-02';

export const getReportTemplateName = (template: ReportTemplate): string =>
  template.variant === 'default' ? i18n.t('defaultZelforTemplate') : template.name;

/** How the formats are called in every language. */
export const formatNames: Readonly<Record<ReportFormat, string>> = { docx: 'WORD', xlsx: 'EXCEL' };

/** The usual look exists for Word and for Excel, under one name. Where both are offered, each says which it is. */
export function getReportTemplateLabel(template: ReportTemplate, offered: readonly ReportTemplate[]): string {
  const name = getReportTemplateName(template);
  const isAlone = offered.every((other) => other === template || getReportTemplateName(other) !== name);
  return isAlone ? name : `${name} – ${formatNames[template.format]}`;
}
