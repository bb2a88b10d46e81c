export { FormatSelectionSheet, ReportTemplateSelectionSheet } from './reportSheets';
export {
  getReportTemplateDropzoneParameters,
  getReportTemplateIcon,
  getReportTemplateName,
  type ReportFileFormat,
} from './reportTemplates';
export { useReportTemplateSelection } from './useReportTemplateSelection';
export { useShareReport } from './useShareReport';
