import { givesNothing, givesResult, givesUpdateTime } from './answers';

export const reportApi = {
  addReportTemplate: givesResult('addReportTemplate'),
  bulkExportModularFoldersInRoom: givesNothing('bulkExportModularFoldersInRoom'),
  deleteReportTemplate: givesUpdateTime('deleteReportTemplate'),
  editCustomReportTemplateFile: givesResult('editCustomReportTemplateFile'),
  editReportTemplate: givesUpdateTime('editReportTemplate'),
  generateModularFolderPDFReport: givesResult('generateModularFolderPDFReport'),
  generateReportTemplateUploadPath: givesResult('generateReportTemplateUploadPath'),
  generateRoomReport: givesResult('generateRoomReport'),
  reorderReportTemplate: givesUpdateTime('reorderReportTemplate'),
  sendRoomReport: givesResult('sendRoomReport'),
};
