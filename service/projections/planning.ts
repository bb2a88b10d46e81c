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

/** Another role may open rooms to somebody, or close them. */
export function showRoleInPlanning(documents: TypedDocuments, poolId: string, userId: string, now: Date): void {
  const assignations = documents.collection('planning-assignation-details-1n').find({ equal: { poolId, userId } });
  const roomIds = new Set(assignations.flatMap(({ fields }) => fields.roomId ?? []));
  for (const roomId of roomIds) showRoomInPlanning(documents, roomId, now);
}

/** Phones go on showing what has ended today. */
const findComing = (documents: TypedDocuments, roomId: string, now: Date) =>
  documents.collection('planning-assignation-details-1n').find({
    equal: { roomId },
    where: { kind: 'field', field: ['timespan', 'end'], operator: '>=', value: new Date(now.getTime() - day) },
  });

/** Whoever is to work in a room learns of its new name, place or members. What is past stays as it was. */
export function showRoomInPlanning(documents: TypedDocuments, roomId: string, now: Date): void {
  const room = documents.collection('rooms').get(roomId)?.fields;
  if (!room) return;
  for (const assignation of findComing(documents, roomId, now)) {
    const { fields } = assignation;
    const work = describeRoomWork(documents, room, fields.userId);
    const isShown = Object.entries(work).every(([name, value]) =>
      isDeepStrictEqual(fields[name as keyof Assignation], value),
    );
    if (!isShown) {
      documents.collection('planning-assignation-details-1n').update(idOf(assignation), { ...work, updatedAt: now });
    }
  }
}

/**
 * What was planned in a room that is gone stays planned until somebody changes it. It still bears the room's name, which
 * nobody is to learn by this: of the room's readers those keep it who plan.
 */
export function keepWorkOfRoom(documents: TypedDocuments, roomId: string, room: Room, now: Date): void {
  const { collection } = documents;
  const plans = (userId: string) =>
    ['administrator', 'owner'].includes(collection('users').get(userId)?.fields.inPools?.[room.poolId]?.role ?? '');
  const coming = findComing(documents, roomId, now);
  if (coming.length === 0) return;
  const visibleFor = [room.visibility, ...Object.keys(room.members).filter(plans)];
  const work = { roomId: undefined, geolocation: undefined, hasAccessToRoom: false, visibleFor, updatedAt: now };
  for (const assignation of coming) collection('planning-assignation-details-1n').update(idOf(assignation), work);
}
