export { FormatSelectionSheet, ReportTemplateSelectionSheet } from './reportSheets';
export {
  getReportTemplateDropzoneParameters,
  getReportTemplateIcon,
  getReportTemplateName,
  type ReportFileFormat,
} from './reportTemplates';
export { useDownloadReport } from './useDownloadReport';
export { useReportTemplateSelection } from './useReportTemplateSelection';
