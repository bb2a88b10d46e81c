/*
 * Turns the records of one schema into a table for export. The right to export is checked first,
 * then the records are read page by page in a fixed order, and each becomes one row or none,
 * depending on its room and the filters. The cursor, the rows and the room cache are shared by the
 * turns, so pages must be read one after another.
 */
import type { RawCompositeCondition } from 'shared/core/backend/raw';
import type { Received } from 'shared/core/backend/raw/calls';
import { idOf } from '../../documents/typedDocuments';
import { type Language, readLanguage } from '../../language';
import { columnsOf } from '../../makers';
import type { FolderSchema, ModularRecord } from '../../projections/records';
import { type Cell, createConditionCheck, createValueWriter, type Table } from '../../reports';
import { findFolderSchema } from '../records/access';
import { findRoom, requireGranted } from '../rights';
import { toStoredCondition } from '../schemas/payloads';
import type { PreparationContext, ReadingContext } from '../types';
import { doInTurn } from './writing';

const ROOM: Record<Language, string> = {
  en: 'Conversation',
  fr: 'Conversation',
  it: 'Conversazione',
  de: 'Unterhaltung',
  es: 'Conversación',
};
/**
 * Both the size of a page and the mark by which the loop knows whether another may follow.
 */
const atOnce = 200;

export function requireSchemaToExport(context: ReadingContext, schemaId: string): FolderSchema {
  const schema = findFolderSchema(context.documents, schemaId);
  requireGranted(context, schema.poolId, 'Record.create');
  return schema;
}

/** All records of the schema that the caller sees, one in each line, with the room that each is in. */
export async function tabulateRecords(
  context: PreparationContext,
  schemaId: string,
  filters: Received<RawCompositeCondition> | undefined,
): Promise<Table> {
  const { documents } = context;
  const { name, poolId, rootSection } = requireSchemaToExport(context, schemaId);
  const writer = createValueWriter(documents, poolId);
  const check = createConditionCheck(rootSection);
  const condition = filters && toStoredCondition(filters);
  const columns = columnsOf(rootSection);
  // Also remembers rooms that were not found, hence the test with has(): many records of one such
  // room cost a single lookup.
  const rooms = new Map<string, ReturnType<typeof findRoom>>();

  // Gives a list of one row or an empty list, so that flatMap drops what the caller may not see or
  // did not ask for.
  function toRow({ roomId, properties }: ModularRecord): Cell[][] {
    if (!rooms.has(roomId)) rooms.set(roomId, findRoom(context, roomId));
    const room = rooms.get(roomId);
    if (!room || !check(properties, room)(condition)) return [];
    const cells = columns.map(({ key, definition }) => {
      const property = properties[key];
      // A missing answer still takes its cell, otherwise later cells would slip under the wrong
      // heading.
      return property ? writer.toCell(property, definition) : { text: '' };
    });
    return [[{ text: String(room.record.properties.title?.value ?? '') }, ...cells]];
  }

  // Holds one value for each field of orderBy, in the same order. The id settles ties between
  // equal incrementalIds.
  let startAt: { values: readonly [number, string]; before: false } | undefined;
  const readSome = () =>
    documents.collection('modularFolders-projection-2n').find({
      equal: { schemaId },
      orderBy: [
        { field: ['incrementalId'], descending: false },
        { field: 'id', descending: false },
      ],
      startAt,
      limit: atOnce,
    });
  const rows: Cell[][] = [];
  // In parts, between which others are served.
  for (let isLeft = true; isLeft; ) {
    await doInTurn(context, () => {
      const some = readSome();
      rows.push(...some.flatMap(({ fields }) => toRow(fields)));
      const last = some.at(-1);
      if (last) startAt = { values: [last.fields.incrementalId, idOf(last)], before: false };
      // A full page may be the last one: 400 records take three turns, of 200, 200 and 0, and the
      // empty one ends the loop.
      isLeft = some.length === atOnce;
    });
  }
  return { title: name, header: [ROOM[readLanguage(writer.locale)], ...columns.map((column) => column.name)], rows };
}
