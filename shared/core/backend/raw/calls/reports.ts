import type { RawCompositeCondition } from '../condition';
import type { RawTimestamp } from '../value';
import type { RawUpdateTime, RawUploadTarget } from './value';

/** A refused file isn't an error: the answer names the tags that no column has, and `forceAdd` takes it all the same. */
type TemplateFileAnswer = { success: boolean; unknownTags?: readonly string[] };

type RecordReport = { folderId: string; templateId: string };

type ReportFile = { filename: string; downloadUrl: string };

/** Both sets of limits are left out for a report on the whole room. */
export type RawRoomReportFilters = {
  includeDocuments: boolean;
  includeMessages: boolean;
  dateRange?: { from: RawTimestamp; until: RawTimestamp };
  folderIds?: readonly string[];
};

export type ReportCalls = {
  addReportTemplate: {
    payload: { poolId: string; schemaId: string; name: string; storagePath: string; forceAdd: boolean };
    answer: TemplateFileAnswer;
  };
  /** The reports go to the address by mail. */
  bulkExportModularFoldersInRoom: {
    payload: {
      requestId: string;
      destinationEmail: string;
      roomId: string;
      schemaId: string;
      modularFolderIds: readonly string[];
      templateId: string;
      asPdf: boolean;
    };
    answer: undefined;
  };
  deleteReportTemplate: { payload: { reportTemplateId: string }; answer: RawUpdateTime };
  editCustomReportTemplateFile: {
    payload: { reportTemplateId: string; storagePath: string; forceAdd: boolean };
    answer: TemplateFileAnswer;
  };
  editReportTemplate: {
    payload: { reportTemplateId: string; editions: { name?: string; enabled?: boolean } };
    answer: RawUpdateTime;
  };
  exportXlsFromModularFolders: {
    payload: { schemaId: string; filters?: RawCompositeCondition };
    answer: ReportFile;
  };
  generateModularFolderPDFReport: { payload: RecordReport; answer: ReportFile };
  /** In the template's own format. */
  generateModularFolderReport: { payload: RecordReport; answer: ReportFile };
  generateReportTemplateUploadPath: { payload: { poolId: string; filename: string }; answer: RawUploadTarget };
  generateRoomReport: {
    payload: { roomId: string; filters: RawRoomReportFilters; templateId: string };
    answer: { downloadUrl: string };
  };
  /** New places by template id. */
  reorderReportTemplate: {
    payload: { editions: Readonly<Record<string, { index: number }>> };
    answer: RawUpdateTime;
  };
  sendRoomReport: {
    payload: {
      requestId: string;
      roomId: string;
      email: string;
      filters: RawRoomReportFilters;
      templateId: string;
    };
    answer: undefined;
  };
};
