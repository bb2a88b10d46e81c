/*
 * Serves the calls that make reports and tables. Most work in two steps: prepare checks rights and
 * makes the file, which can take long, and run checks the rights again before it hands the file
 * out or mails it. The bulk export makes nothing itself. It stores a document in unsentReports,
 * and mailReports, which listens for commits there, makes and mails the reports later.
 */
import type { ReportCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { notFound } from '../../http/refusal';
import { workFor } from '../../limits/work';
import { describeRecord, describeRoom, makeReport, type RoomReportFilters, toFilename } from '../../reports';
import { documentId, latelyAddedRequestId, listOfAll, requestId } from '../payloads';
import { findRecord, requireRecord } from '../records/access';
import { requireRoom } from '../rights';
import { condition } from '../schemas/payloads';
import { prepared, serve } from '../serve';
import type { CallContext, PreparationContext } from '../types';
import { isRecordIn } from './byMail';
import { mailFile } from './mail';
import { requireSchemaToExport, tabulateRecords } from './table';
import { reportTemplateCallables, type TemplateCall } from './templates';
import { doInTurn, findLook, handOut, keepFile, type WrittenFile, writeReport } from './writing';

const record = z.object({ folderId: documentId, templateId: documentId });
/**
 * The date range may be missing, but when it is given it needs both ends.
 */
const filters = z.object({
  includeDocuments: z.boolean(),
  includeMessages: z.boolean(),
  dateRange: z.object({ from: z.iso.datetime(), until: z.iso.datetime() }).optional(),
  folderIds: listOfAll(documentId).optional(),
});
/**
 * Plain fields rather than a schema, so that sendRoomReport can spread them beside its own
 * requestId and email.
 */
const room = { roomId: documentId, filters, templateId: documentId };
/**
 * Trimmed before it is checked, so a space pasted along with the address doesn't get it refused.
 */
const address = z.string().trim().pipe(z.email());

/**
 * The look is found by the record's own schema, not by one the caller names. It is looked up
 * before the record is described, so a template that can't be found costs no such work.
 */
function reportOnRecord(context: PreparationContext, { folderId, templateId }: z.infer<typeof record>, asPdf = false) {
  const { schemaId } = requireRecord(context, folderId).record;
  const look = findLook(context, { schemaId, templateId, asPdf });
  const { budgets, documents, files, user } = context;
  const report = workFor(budgets, user.userId, () => describeRecord(documents, files, folderId));
  return writeReport(context, report, look);
}

/** It may have waited for others, and the caller have left the room since. */
function handOutOnRecord(context: CallContext, { folderId }: z.infer<typeof record>, file: WrittenFile) {
  findRecord(context, folderId);
  return handOut(context, file);
}

type RoomReport = { roomId: string; filters: RoomReportFilters; templateId: string };

/**
 * The description is done in pieces, each passed through doInTurn, instead of in one go as for a
 * single record.
 */
async function reportOnRoom(context: PreparationContext, { roomId, filters, templateId }: RoomReport) {
  const { schemaId } = requireRoom(context, roomId).record;
  const look = findLook(context, { schemaId, templateId });
  const { documents, files } = context;
  const report = await describeRoom(documents, files, roomId, filters, (work) => doInTurn(context, work));
  return writeReport(context, report, look);
}

/** The calls that make reports, and those on what they look like. */
export const reportCallables = {
  ...reportTemplateCallables,
  ...serve<Exclude<keyof ReportCalls, TemplateCall>>({
    generateModularFolderReport: prepared({
      payload: record,
      prepare: (context, payload) => reportOnRecord(context, payload),
      run: handOutOnRecord,
    }),

    generateModularFolderPDFReport: prepared({
      payload: record,
      prepare: (context, payload) => reportOnRecord(context, payload, true),
      run: handOutOnRecord,
    }),

    generateRoomReport: prepared({
      payload: z.object(room),
      prepare: reportOnRoom,
      run(context, { roomId }, file) {
        // It may have taken minutes.
        requireRoom(context, roomId);
        return { downloadUrl: handOut(context, file).downloadUrl };
      },
    }),

    sendRoomReport: prepared({
      payload: z.object({ requestId: latelyAddedRequestId, ...room, email: address }),
      isOncePerRequestId: true,
      // The mail is counted against the caller's budget first, before the report is begun.
      prepare(context, payload) {
        context.budgets.spend('send mails', context.caller);
        return reportOnRoom(context, payload);
      },
      // The room is required while the arguments are put together, ahead of handOut and mailFile.
      // A caller who has lost the room by then is refused before anything is handed out or sent.
      run: (context, { email, roomId }, file) =>
        mailFile({ ...context, to: email, poolId: requireRoom(context, roomId).poolId }, handOut(context, file)),
    }),

    exportXlsFromModularFolders: prepared({
      payload: z.object({ schemaId: documentId, filters: condition.optional() }),
      async prepare(context, { schemaId, filters }) {
        const table = await tabulateRecords(context, schemaId, filters);
        const content = await makeReport(context.user.userId, 'writeTable', table);
        return keepFile(context, toFilename(table.title, 'xlsx'), content);
      },
      // The right to export is asked for once more, since making the table may have taken a while.
      run(context, { schemaId }, file) {
        requireSchemaToExport(context, schemaId);
        return handOut(context, file);
      },
    }),

    bulkExportModularFoldersInRoom: {
      payload: z.object({
        requestId,
        destinationEmail: address,
        roomId: documentId,
        schemaId: documentId,
        modularFolderIds: listOfAll(documentId),
        templateId: documentId,
        asPdf: z.boolean(),
      }),
      isOncePerRequestId: true,
      // What remains in look is schemaId, templateId and asPdf. They are stored with the job so
      // that writeAll can find the same look later.
      run(context, { roomId, modularFolderIds, destinationEmail, requestId, ...look }) {
        context.budgets.spend('send mails', context.caller);
        const { poolId } = requireRoom(context, roomId);
        // Called only for its refusal; the result is dropped here, and writeAll looks it up again
        // when the reports are made.
        findLook(context, look);
        // One record in the room is enough. Of three ids with one still there, the job is
        // accepted, describeRecords leaves out the other two, and a single report is mailed
        // instead of a zip.
        if (!modularFolderIds.some((id) => isRecordIn(context, roomId, id))) throw notFound('Record');
        // Committing this document is what starts the work. The user's id goes along because
        // writeAll checks the room again in that user's name, when the call itself is long over.
        context.documents.collection('unsentReports').set(context.createId(), {
          ...look,
          poolId,
          roomId,
          recordIds: modularFolderIds,
          to: destinationEmail,
          userId: context.user.userId,
        });
      },
    },
  }),
};
