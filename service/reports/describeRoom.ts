/*
 * Gathers a room's report from its records, its messages and its own form, worked through in that
 * order, though the form comes first in the result. Records and messages are read in small pieces
 * through doInTurn, so the data may change between two pieces, and each record is looked up again
 * when its turn comes. The filters choose among records and messages; the form's own answers are
 * given whatever the filters say.
 */
import type { RawUserMessage, Stored } from 'shared/core/backend/raw';
import type { RawRoomReportFilters, Received } from 'shared/core/backend/raw/calls';
import { idOf, type ReadableDocuments } from '../documents/typedDocuments';
import type { FileStore } from '../files/types';
import { notFound } from '../http/refusal';
import { type Language, readLanguage } from '../language';
import { describePlace, type Message, shorten, textIn, writeContent, writeWordsOrKind } from '../projections/messages';
import { describeForm, describeRecord, toReportFile } from './describeRecord';
import type { Answer, Report, ReportPart } from './types';
import { createValueWriter, toPrintable } from './valueWriter';

export type RoomReportFilters = Received<RawRoomReportFilters>;

const MESSAGES: Record<Language, string> = {
  en: 'Messages',
  fr: 'Messages',
  it: 'Messaggi',
  de: 'Nachrichten',
  es: 'Mensajes',
};

const REMOVED: Record<Language, string> = {
  en: 'This message has been deleted.',
  fr: 'Ce message a été supprimé.',
  it: 'Questo messaggio è stato eliminato.',
  de: 'Diese Nachricht wurde gelöscht.',
  es: 'Este mensaje se ha borrado.',
};

/** Does a small part of the work, between which others are served. */
type DoInTurn = <Result>(work: () => Result) => Promise<Result>;

const MESSAGES_AT_ONCE = 500;

/** What is known of a room: its own answers, its records and what was said, as far as the filters let it through. */
export async function describeRoom(
  documents: ReadableDocuments,
  files: Pick<FileStore, 'findByDownloadUrl' | 'localPath'>,
  roomId: string,
  { dateRange, folderIds, includeDocuments, includeMessages }: RoomReportFilters,
  doInTurn: DoInTurn,
): Promise<Report> {
  const { collection } = documents;
  const room = collection('rooms').get(roomId)?.fields;
  const schema = room && collection('schemas-projection-48').get(room.record.schemaId)?.fields;
  if (!schema) throw notFound('Room');
  const writer = createValueWriter(documents, room.poolId);
  // A bound that isn't given stays undefined and limits nothing. isInRange counts both ends as
  // inside.
  const [from, until] = [dateRange?.from, dateRange?.until].map((time) => (time ? new Date(time) : undefined));
  // Without a list every record passes, while an empty list becomes an empty set and lets none
  // through.
  const chosenIds = folderIds && new Set(folderIds);
  const isInRange = (at: Date) => (!from || at >= from) && (!until || at <= until);

  /** Made or filled in then. The record itself only knows of its last change, which may have come long after. */
  const isFromRange = (id: string) =>
    !dateRange ||
    collection('modularFolderHistory-1n')
      .find({ equal: { modularFolderId: id } })
      .some(({ fields }) => isInRange(fields.at));

  // Sorted by schema first, so that records of one kind stand together, and by roomSchemaOrder
  // within it.
  const found = collection('modularFolders-projection-2n')
    .find({ equal: { roomId } })
    .filter((record) => !chosenIds || chosenIds.has(idOf(record)))
    .sort(
      (a, b) =>
        a.fields.schemaId.localeCompare(b.fields.schemaId) || a.fields.roomSchemaOrder - b.fields.roomSchemaOrder,
    );
  const records: ReportPart[] = [];
  for (const id of found.map(idOf)) {
    await doInTurn(() => {
      // Somebody may delete it, or all of its kind, before its turn comes.
      const schemaId = collection('modularFolders-projection-2n').get(id)?.fields.schemaId;
      // describeRecord throws when the record or its schema is gone, which would end the whole
      // report. Checked in the same turn, with no await in between, such a record is just left
      // out.
      if (!schemaId || !collection('schemas-projection-48').get(schemaId) || !isFromRange(id)) return;
      const { title, subtitle, parts } = describeRecord(documents, files, id);
      // A part without answers serves as the record's heading, ahead of the parts of its form.
      records.push({ title, note: subtitle, answers: [] }, ...parts);
    });
  }

  // Used for quotes. Deletion is checked first, so that nothing a removed message said gets into
  // one.
  function writeInShort(message: Stored<RawUserMessage>): string {
    if (message.deletedAt) return REMOVED[readLanguage(writer.locale)];
    if (message.type === 'document') return message.attachment.original.filename;
    if (message.type === 'geolocation') return describePlace(message.geolocation);
    return writeWordsOrKind(documents, room?.poolId ?? '', message.type, textIn(message));
  }

  function findQuote(message: Message): Answer['quote'] {
    // A message with a file may be an answer too, so includeMessages is asked again here: where
    // messages are left out, their words don't come in as quotes either.
    if (!includeMessages || message.type === 'log' || !message.answerTo) return undefined;
    const answered = collection('messages-projection-2n').get(message.answerTo)?.fields;
    // An answer may name any message, also one of a room that its reader isn't in.
    if (answered?.roomId !== roomId || answered.type === 'log') return undefined;
    return {
      author: toPrintable(writer.nameOf(answered.senderId)),
      text: toPrintable(shorten(writeInShort(answered))),
    };
  }

  function toAnswer(message: Message): Answer[] {
    // Any message with an attachment goes by includeDocuments, whatever its type; the rest go by
    // includeMessages.
    const isFile = 'attachment' in message;
    const isWanted = isFile ? includeDocuments : includeMessages;
    if (!isWanted || message.type === 'log' || message.deletedAt) return [];
    return [
      {
        label: toPrintable(`${writer.nameOf(message.senderId)}\n${writer.writeMoment(message.createdAt)}`),
        reportKey: '',
        text: toPrintable(writeContent(documents, room?.poolId ?? '', message)),
        files: isFile ? [toReportFile(writer, files, message.attachment)] : [],
        quote: findQuote(message),
      },
    ];
  }
  const messages: Answer[] = [];
  let startAt: { values: readonly [Date, string]; before: false } | undefined;
  // With neither kind wanted the loop is over before it starts, and no message is read.
  for (let isOver = !includeDocuments && !includeMessages; !isOver; ) {
    await doInTurn(() => {
      const some = collection('messages-projection-2n').find({
        equal: { roomId },
        orderBy: [
          { field: ['createdAt'], descending: false },
          { field: 'id', descending: false },
        ],
        startAt,
        limit: MESSAGES_AT_ONCE,
      });
      // The date range is applied after reading, so a page may add nothing and still not be the
      // last.
      messages.push(...some.flatMap(({ fields }) => (isInRange(fields.createdAt) ? toAnswer(fields) : [])));
      const last = some.at(-1);
      // Both sort fields are needed: messages may share a createdAt, and the id then settles where
      // the next page goes on.
      if (last) startAt = { values: [last.fields.createdAt, idOf(last)], before: false };
      // A page that isn't full is the last. 1200 messages take pages of 500, 500 and 200; exactly
      // 1000 take a third, empty page, which leaves startAt as it was.
      isOver = some.length < MESSAGES_AT_ONCE;
    });
  }

  const { properties } = room.record;
  const form = describeForm(writer, files, { rootSection: schema.rootSection, properties, room });
  const conversation = { title: MESSAGES[readLanguage(writer.locale)], answers: messages };
  return {
    title: toPrintable(String(properties.title?.value ?? '')),
    subtitle: toPrintable(collection('pools').get(room.poolId)?.fields.name ?? ''),
    parts: [...form.parts, ...records, ...(messages.length > 0 ? [conversation] : [])],
    fields: form.fields,
  };
}
