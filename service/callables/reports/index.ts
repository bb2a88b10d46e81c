import { setImmediate } from 'node:timers/promises';
import type { ReportCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { notFound } from '../../http/refusal';
import { takeTurn, workFor } from '../../limits/work';
import {
  describeRecord,
  describeRoom,
  makeReport,
  type Report,
  type RoomReportFilters,
  toFilename,
} from '../../reports';
import { documentId, listOf, requestId } from '../payloads';
import { requireRecord } from '../records/access';
import { requireRoom } from '../rights';
import { condition } from '../schemas/payloads';
import { prepared, serve } from '../serve';
import type { CallContext, PreparationContext } from '../types';
import { mailFailure, mailFile } from './mail';
import { tabulateRecords } from './table';
import { reportTemplateCallables, type TemplateCall } from './templates';
import { findLook, handOut, keepFile, type Look, writeReport } from './writing';

const record = z.object({ folderId: documentId, templateId: documentId });
const filters = z.object({
  includeDocuments: z.boolean(),
  includeMessages: z.boolean(),
  dateRange: z.object({ from: z.iso.datetime(), until: z.iso.datetime() }).optional(),
  // All of a kind are chosen by one press.
  folderIds: z.array(documentId).max(20_000).optional(),
});
const room = { roomId: documentId, filters, templateId: documentId };
const address = z.string().trim().pipe(z.email());

function reportOnRecord(context: PreparationContext, { folderId, templateId }: z.infer<typeof record>, asPdf = false) {
  const { schemaId } = requireRecord(context, folderId).record;
  const look = findLook(context, { schemaId, templateId, asPdf });
  const { budgets, documents, files, user } = context;
  const report = workFor(budgets, user.userId, () => describeRecord(documents, files, folderId));
  return writeReport(context, report, look);
}

type RoomReport = { roomId: string; filters: RoomReportFilters; templateId: string };

/** In parts, between which others are served. */
async function doInTurn<Result>({ budgets, user }: PreparationContext, work: () => Result): Promise<Result> {
  await takeTurn(budgets, user.userId);
  const result = workFor(budgets, user.userId, work);
  await setImmediate();
  return result;
}

async function reportOnRoom(context: PreparationContext, { roomId, filters, templateId }: RoomReport) {
  const { schemaId } = requireRoom(context, roomId).record;
  const look = findLook(context, { schemaId, templateId });
  const { documents, files } = context;
  const report = await describeRoom(documents, files, roomId, filters, (work) => doInTurn(context, work));
  return writeReport(context, report, look);
}

type Wanted = { look: Look; poolId: string; reports: Report[] };

/** One that a colleague has deleted since it was chosen is left out: nobody could take it off a list that hides it. */
async function describeRecords(context: PreparationContext, roomId: string, ids: readonly string[]): Promise<Report[]> {
  const { documents, files } = context;
  const reports: Report[] = [];
  for (const id of ids) {
    await doInTurn(context, () => {
      if (documents.collection('modularFolders-projection-2n').get(id)?.fields.roomId !== roomId) return;
      reports.push(describeRecord(documents, files, id));
    });
  }
  if (reports.length === 0) throw notFound('Record');
  return reports;
}

async function writeAll(context: CallContext, look: Look, reports: readonly Report[]) {
  const [first, second] = reports;
  if (first && !second) return writeReport(context, first, look);
  const content = await makeReport(context.user.userId, 'writeReports', { ...look, reports });
  return keepFile(context, toFilename(first?.subtitle ?? '', 'zip'), content);
}

/** Hundreds of reports take minutes. Nobody waits for them with a phone in hand. */
async function sendReports(context: CallContext, to: string, { look, poolId, reports }: Wanted): Promise<void> {
  const mailing = { ...context, poolId, to };
  try {
    mailFile(mailing, handOut(context, await writeAll(context, look, reports)));
  } catch (error) {
    console.error('Reports were not made', error);
    mailFailure(mailing);
  }
}

/** The calls that make reports, and those on what they look like. */
export const reportCallables = {
  ...reportTemplateCallables,
  ...serve<Exclude<keyof ReportCalls, TemplateCall>>({
    generateModularFolderReport: prepared({
      payload: record,
      prepare: (context, payload) => reportOnRecord(context, payload),
      run: (context, _payload, file) => handOut(context, file),
    }),

    generateModularFolderPDFReport: prepared({
      payload: record,
      prepare: (context, payload) => reportOnRecord(context, payload, true),
      run: (context, _payload, file) => handOut(context, file),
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
      payload: z.object({ requestId, ...room, email: address }),
      isOncePerRequestId: true,
      prepare(context, payload) {
        context.budgets.spend('send mails', context.caller);
        return reportOnRoom(context, payload);
      },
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
      run: (context, _payload, file) => handOut(context, file),
    }),

    bulkExportModularFoldersInRoom: prepared({
      payload: z.object({
        requestId,
        destinationEmail: address,
        roomId: documentId,
        schemaId: documentId,
        modularFolderIds: listOf(documentId),
        templateId: documentId,
        asPdf: z.boolean(),
      }),
      isOncePerRequestId: true,
      async prepare(context, { roomId, modularFolderIds, ...wanted }): Promise<Wanted> {
        context.budgets.spend('send mails', context.caller);
        const { poolId } = requireRoom(context, roomId);
        const look = findLook(context, wanted);
        return { look, poolId, reports: await describeRecords(context, roomId, modularFolderIds) };
      },
      run(context, { destinationEmail }, wanted) {
        void sendReports(context, destinationEmail, wanted);
      },
    }),
  }),
};
