/*
 * Gives the calls on reports, their templates and exports. Addresses of generated reports pass
 * through `prepareDownloadUrl` before they are handed on. The bulk export and the report by mail
 * go through `orderOnce`: the first sends its request id within the payload, the second hands it
 * over apart from it.
 */
import type { CompositeCondition } from '../../domain/condition/types';
import type { Payload } from '../callApi';
import { prepareDownloadUrl } from '../downloadUrls';
import { WorkflowConversion } from '../normalisers/conditions';
import { givesNothing, givesNothingToOrder, givesResult, givesUpdateTime } from './answers';
import { orderOnce } from './orderOnce';

const exportXlsFromModularFolders = givesResult('exportXlsFromModularFolders');
const generateRoomReport = givesResult('generateRoomReport');

/** A report on one record, at an address that this device can reach. Nothing where there is none to be had. */
function givesReport(callable: 'generateModularFolderReport' | 'generateModularFolderPDFReport') {
  // Built once for each callable and shared by all calls of the method.
  const generate = givesResult(callable);
  return async (payload: Payload<typeof callable>) => {
    // The added undefined makes the compiler insist on the check below.
    const report: Awaited<ReturnType<typeof generate>> | undefined = await generate(payload);
    // A missing report is handed on as it is, so callers have to check before they read the
    // address.
    return report && { filename: report.filename, downloadUrl: prepareDownloadUrl(report.downloadUrl) };
  };
}

export const reportApi = {
  addReportTemplate: givesResult('addReportTemplate'),
  bulkExportModularFoldersInRoom: orderOnce(givesNothing('bulkExportModularFoldersInRoom')),
  deleteReportTemplate: givesUpdateTime('deleteReportTemplate'),
  editCustomReportTemplateFile: givesResult('editCustomReportTemplateFile'),
  editReportTemplate: givesUpdateTime('editReportTemplate'),
  // Filters are converted from the domain's form to the raw one. Without them the field is
  // undefined and drops out of the JSON.
  exportXlsFromModularFolders: ({ schemaId, filters }: { schemaId: string; filters?: CompositeCondition }) =>
    exportXlsFromModularFolders({ schemaId, filters: filters && WorkflowConversion.toRawCondition(filters) }),
  generateModularFolderPDFReport: givesReport('generateModularFolderPDFReport'),
  generateModularFolderReport: givesReport('generateModularFolderReport'),
  generateReportTemplateUploadPath: givesResult('generateReportTemplateUploadPath'),
  async generateRoomReport(payload: Payload<'generateRoomReport'>) {
    // Only the address is taken from the answer.
    const { downloadUrl } = await generateRoomReport(payload);
    return { downloadUrl: prepareDownloadUrl(downloadUrl) };
  },
  reorderReportTemplate: givesUpdateTime('reorderReportTemplate'),
  sendRoomReport: orderOnce(givesNothingToOrder('sendRoomReport')),
};
