/**
 * Builds the loader ids: per schema for additions, per template for file replacements.
 */
export const generateAddReportTemplateLoaderId = (schemaId: string) => `add-reportTemplate-${schemaId}`;

export const generateEditReportTemplateFileLoaderId = (reportTemplateId: string) =>
  `edit-reportTemplate-file-${reportTemplateId}`;
