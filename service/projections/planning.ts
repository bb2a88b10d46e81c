import { isDeepStrictEqual } from 'node:util';
import { type FieldsOf, idOf, type ReadableDocuments, type TypedDocuments } from '../documents/typedDocuments';

type Room = FieldsOf<'rooms'>;
type Assignation = FieldsOf<'planning-assignation-details-1n'>;

const day = 24 * 3_600_000;

function mayOpen({ collection }: ReadableDocuments, { poolId, visibleFor }: Room, userId: string | undefined): boolean {
  if (userId === undefined) return false;
  const role = collection('users').get(userId)?.fields.inPools?.[poolId]?.role;
  return visibleFor.includes(userId) || (visibleFor.includes('pool') && role !== undefined && role !== 'external');
}

/** What an assignation shows of its room. */
export function describeRoomWork(documents: ReadableDocuments, room: Room, userId: string | undefined) {
  const { title, geolocation } = room.record.properties;
  return {
    activityName: String(title?.value ?? ''),
    emoji: room.emoji ?? '',
    geolocation: (geolocation?.columnType === 'geolocation' && geolocation.value) || undefined,
    hasAccessToRoom: mayOpen(documents, room, userId),
  } satisfies Partial<Assignation>;
}

/** Phones go on showing what has ended today. */
export const isComing = ({ timespan }: Assignation) => timespan.end.getTime() >= Date.now() - day;

function showRoomInAssignation(documents: TypedDocuments, id: string): void {
  const assignations = documents.collection('planning-assignation-details-1n');
  // It may have been changed since it was found, or deleted.
  const fields = assignations.get(id)?.fields;
  const room = fields?.roomId ? documents.collection('rooms').get(fields.roomId)?.fields : undefined;
  if (!fields || !room) return;
  const work = describeRoomWork(documents, room, fields.userId);
  const isShown = Object.entries(work).every(([name, value]) =>
    isDeepStrictEqual(fields[name as keyof Assignation], value),
  );
  if (!isShown) assignations.update(id, { ...work, updatedAt: new Date() });
}

/** Another role may open rooms to somebody, or close them. */
export function showRoleInPlanning(documents: TypedDocuments, poolId: string, userId: string): void {
  const own = documents.collection('planning-assignation-details-1n').find({ equal: { poolId, userId } });
  for (const assignation of own) {
    if (isComing(assignation.fields)) showRoomInAssignation(documents, idOf(assignation));
  }
}

const AT_ONCE = 100;

/** Nearest first. */
function* findComing(documents: TypedDocuments, roomId: string) {
  let startAt: { values: readonly [Date, string]; before: boolean } = {
    values: [new Date(Date.now() - day), ''],
    before: true,
  };
  for (;;) {
    const some = documents.collection('planning-assignation-details-1n').find({
      equal: { roomId },
      orderBy: [
        { field: ['timespan', 'end'], descending: false },
        { field: 'id', descending: false },
      ],
      startAt,
      limit: AT_ONCE,
    });
    yield* some;
    const last = some.at(-1);
    if (!last || some.length < AT_ONCE) return;
    startAt = { values: [last.fields.timespan.end, idOf(last)], before: false };
  }
}

/**
 * Whoever is to work in a room learns of its new name, place or members. What is past stays as it was. Stops after each
 * assignation.
 */
export function* showRoomInPlanning(documents: TypedDocuments, roomId: string) {
  for (const assignation of findComing(documents, roomId)) yield showRoomInAssignation(documents, idOf(assignation));
}

/**
 * What was planned in a room that is gone stays planned until somebody changes it. It still bears the room's name, which
 * nobody is to learn by this: of the room's readers those keep it who plan.
 */
export function keepWorkOfRoom(documents: TypedDocuments, roomId: string, room: Room, now: Date): void {
  const { collection } = documents;
  const plans = (userId: string) =>
    ['administrator', 'owner'].includes(collection('users').get(userId)?.fields.inPools?.[room.poolId]?.role ?? '');
  const coming = [...findComing(documents, roomId)];
  if (coming.length === 0) return;
  const visibleFor = [room.visibility, ...Object.keys(room.members).filter(plans)];
  const work = { roomId: undefined, geolocation: undefined, hasAccessToRoom: false, visibleFor, updatedAt: now };
  for (const assignation of coming) collection('planning-assignation-details-1n').update(idOf(assignation), work);
}
