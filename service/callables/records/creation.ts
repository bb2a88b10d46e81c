/*
 * Creates records in a room, either from values that were sent or as a copy of an existing record.
 * Both ways first check the room, the rights and the schema, and then store through
 * `storeRecords`, which gives out numbers and positions, moves the schema's counter on and writes
 * the log. Values that a new record cannot take are told only after storing, because that needs
 * the finished record.
 */
import { notFound } from '../../http/refusal';
import { type Language, readLanguage } from '../../language';
import { placesOf } from '../../projections/recordLocks';
import { type FolderSchema, type Properties, storeNewRecord } from '../../projections/records';
import type { PropertyInputs } from '../recordProperties';
import { requireGranted, requireRoom } from '../rights';
import type { CallContext } from '../types';
import { findFolderSchema, type OpenRecord } from './access';
import { authorOf, describeRecord, sortValues } from './editing';
import { tellKeptValues, titleOf } from './keptValues';
import { addLogs } from './logs';
import { findFirstOrder } from './order';

type Place = { roomId: string; schemaId: string };

/** Also in a room that no longer offers the schema: the record may have waited for the network since. */
export function requireSchemaForNew(context: CallContext, { roomId, schemaId }: Place): FolderSchema {
  // The pool comes from the room and not from the caller, so the rights are checked where the
  // record will really lie.
  const { poolId } = requireRoom(context, roomId);
  requireGranted(context, poolId, 'Room.talk', 'Record.create');
  const schema = findFolderSchema(context.documents, schemaId);
  // A schema of another pool gets the same answer as one that does not exist.
  if (schema.poolId !== poolId) throw notFound('Schema');
  return schema;
}

/** Stores new records in this order. `make` is told the number of each. */
function storeRecords(
  context: CallContext,
  place: Place,
  schema: FolderSchema,
  count: number,
  make: (incrementalId: number, index: number) => Properties,
): OpenRecord[] {
  const { documents, now } = context;
  const places = placesOf(schema.rootSection);
  // Asked once for the whole batch; the records then take consecutive positions from there.
  const firstOrder = findFirstOrder(context, place, count);
  const records = Array.from({ length: count }, (_, index) => {
    const id = context.createId();
    // With a counter at 7 and three records, the numbers are 8, 9 and 10, and the counter is
    // stored as 10 below. Without that update the next call would give out the same numbers again.
    const incrementalId = schema.autoIncrement + 1 + index;
    const properties = make(incrementalId, index);
    const given = { ...place, id, incrementalId, roomSchemaOrder: firstOrder + index, properties };
    return { id, schema, places, record: storeNewRecord(documents, given, authorOf(context)) };
  });
  const autoIncrement = schema.autoIncrement + count;
  documents.collection('schemas-projection-48').update(place.schemaId, { autoIncrement, updatedAt: now });
  addLogs(
    context,
    place.roomId,
    records.map((record) => ({ type: 'folderCreated', ...describeRecord(record) })),
  );
  return records;
}

const isNamedByNumber = (schema: FolderSchema) => {
  const definition = placesOf(schema.rootSection).get('title')?.column.definition;
  return definition?.type === 'shortText' && definition.automation !== undefined;
};

const toTitle = (value: string, { now, user }: CallContext) =>
  ({ columnType: 'shortText', value, updatedAt: now, updatedBy: user.userId }) as const;

/** Answers the ids in the order of the values. */
export function addRecords(context: CallContext, place: Place, values: readonly PropertyInputs[]): string[] {
  const schema = requireSchemaForNew(context, place);
  // The values are sorted against a form that holds nothing yet, so a lock that is ticked among
  // them does not shut out the others.
  const empty = { places: placesOf(schema.rootSection), properties: {}, poolId: schema.poolId };
  const sorted = values.map((inputs) => sortValues(context, empty, inputs));
  const records = storeRecords(context, place, schema, values.length, (number, index) => {
    const { accepted = {} } = sorted[index] ?? {};
    if (isNamedByNumber(schema)) return accepted;
    // Whoever sends an empty title means it.
    const title = values[index] && 'title' in values[index] ? '' : `${schema.name} #${number}`;
    // An accepted title comes later in the object and so replaces this one. Without it, the eighth
    // record of a schema named Report is called "Report #8".
    return { title: toTitle(title, context), ...accepted };
  });
  for (const [index, record] of records.entries()) tellKeptValues(context, record, sorted[index]?.refused ?? {});
  return records.map(({ id }) => id);
}

const COPIES: Record<Language, (title: string) => string> = {
  en: (title) => `Copy - ${title}`,
  fr: (title) => `Copie - ${title}`,
  it: (title) => `Copia - ${title}`,
  de: (title) => `Kopie – ${title}`,
  es: (title) => `Copia: ${title}`,
};

/** Answers the id of the copy. */
export function duplicateRecord(context: CallContext, { record, places }: OpenRecord): string {
  const { poolId, roomId, schemaId } = record;
  // Copying needs the same rights as creating, and the fresh schema supplies the current counter.
  const schema = requireSchemaForNew(context, { roomId, schemaId });
  const name = COPIES[readLanguage(context.documents.collection('pools').get(poolId)?.fields.language)];
  // Leaves out values whose column is gone from the schema and those that are filled in
  // automatically, since the copy has a number of its own.
  const copied = Object.entries(record.properties).filter(([key]) => {
    const definition = places.get(key)?.column.definition;
    return definition && !('automation' in definition && definition.automation);
  });
  // The new title has to follow the copied values, or the old one would win: "Roof" becomes "Copy
  // - Roof" in an English pool. Where the title is automatic, neither is set here.
  const [copy] = storeRecords(context, { roomId, schemaId }, schema, 1, () => ({
    ...Object.fromEntries(copied),
    ...(!isNamedByNumber(schema) && { title: toTitle(name(titleOf(record)), context) }),
  }));
  return copy?.id ?? '';
}
