import type { Database } from '../../database';
import { type FieldsOf, idOf } from '../../documents/typedDocuments';
import { notFound } from '../../http/refusal';
import { describeRecord, makeReport, type Report, toFilename } from '../../reports';
import { createId } from '../area/createId';
import { requireRoom } from '../rights';
import type { CallContext } from '../types';
import { mailFailure, mailFile } from './mail';
import { doInTurn, findLook, handOut, keepFile, writeReport } from './writing';

type Wanted = FieldsOf<'unsentReports'>;
type Services = Pick<CallContext, 'budgets' | 'documents' | 'files' | 'outside'>;
type Context = Services & Pick<CallContext, 'user'>;

export const isRecordIn = ({ documents }: Pick<CallContext, 'documents'>, roomId: string, id: string): boolean =>
  documents.collection('modularFolders-projection-2n').get(id)?.fields.roomId === roomId;

/** One that a colleague has deleted since it was chosen is left out: nobody could take it off a list that hides it. */
async function describeRecords(context: Context, { roomId, recordIds }: Wanted): Promise<Report[]> {
  const { documents, files } = context;
  const reports: Report[] = [];
  for (const id of recordIds) {
    await doInTurn(context, () => {
      if (isRecordIn(context, roomId, id)) reports.push(describeRecord(documents, files, id));
    });
  }
  return reports;
}

async function writeAll(context: Context, wanted: Wanted) {
  requireRoom(context, wanted.roomId);
  const look = findLook(context, wanted);
  const reports = await describeRecords(context, wanted);
  const [first, second] = reports;
  if (!first) throw notFound('Record');
  if (!second) return writeReport(context, first, look);
  const content = await makeReport(context.user.userId, 'writeReports', { ...look, reports });
  return keepFile(context, toFilename(first.subtitle ?? '', 'zip'), content);
}

/**
 * Makes the reports that people are to get by mail. Hundreds take minutes, and nobody waits for them with a phone in hand.
 * What is under way when the service ends is done again after its next start. Gives the function that ends it.
 */
export function mailReports(services: Services, transaction: Database['transaction']): () => void {
  const { documents, outside } = services;
  const unsentReports = documents.collection('unsentReports');
  let isOver = false;

  async function send(id: string, wanted: Wanted): Promise<void> {
    const { poolId, to, userId } = wanted;
    const file = await writeAll({ ...services, user: { userId } }, wanted).catch((error: unknown) => {
      if (!isOver) console.error('Reports were not made', error);
    });
    if (isOver) return;
    transaction(() => {
      const mailing = { documents, outside, poolId, to };
      if (file) mailFile(mailing, handOut({ ...services, createId, now: new Date() }, file));
      else mailFailure(mailing);
      unsentReports.delete(id);
    });
  }

  /** What can't even be written down, on a full disk say, is left for the next start. */
  const begin = (id: string, wanted: Wanted) =>
    void send(id, wanted).catch((error: unknown) => console.error('Reports were not mailed', error));

  for (const document of unsentReports.find()) begin(idOf(document), document.fields);
  const stopListening = documents.onCommit((changes) => {
    for (const { path, after } of changes) {
      if (after && path.startsWith('unsentReports/')) begin(idOf(after), after.fields as Wanted);
    }
  });
  return () => {
    isOver = true;
    stopListening();
  };
}
