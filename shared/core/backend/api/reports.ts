import type { CompositeCondition } from '../../domain/condition/types';
import type { Payload } from '../callApi';
import { prepareDownloadUrl } from '../downloadUrls';
import { WorkflowConversion } from '../normalisers/conditions';
import { givesNothing, givesResult, givesUpdateTime } from './answers';

const exportXlsFromModularFolders = givesResult('exportXlsFromModularFolders');
const generateModularFolderReport = givesResult('generateModularFolderReport');

export const reportApi = {
  addReportTemplate: givesResult('addReportTemplate'),
  bulkExportModularFoldersInRoom: givesNothing('bulkExportModularFoldersInRoom'),
  deleteReportTemplate: givesUpdateTime('deleteReportTemplate'),
  editCustomReportTemplateFile: givesResult('editCustomReportTemplateFile'),
  editReportTemplate: givesUpdateTime('editReportTemplate'),
  exportXlsFromModularFolders: ({ schemaId, filters }: { schemaId: string; filters?: CompositeCondition }) =>
    exportXlsFromModularFolders({ schemaId, filters: filters && WorkflowConversion.toRawCondition(filters) }),
  generateModularFolderPDFReport: givesResult('generateModularFolderPDFReport'),
  async generateModularFolderReport(payload: Payload<'generateModularFolderReport'>) {
    const { filename, downloadUrl } = await generateModularFolderReport(payload);
    return { filename, downloadUrl: prepareDownloadUrl(downloadUrl) };
  },
  generateReportTemplateUploadPath: givesResult('generateReportTemplateUploadPath'),
  generateRoomReport: givesResult('generateRoomReport'),
  reorderReportTemplate: givesUpdateTime('reorderReportTemplate'),
  sendRoomReport: givesResult('sendRoomReport'),
};
