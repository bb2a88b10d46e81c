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

/** Whoever is to work in a room learns of its new name, place or members. What is past stays as it was. */
export function showRoomInPlanning(documents: TypedDocuments, roomId: string, now: Date): void {
  const room = documents.collection('rooms').get(roomId)?.fields;
  const assignations = documents.collection('planning-assignation-details-1n');
  // Phones go on showing what has ended today.
  const since = new Date(now.getTime() - day);
  const coming = assignations.find({
    equal: { roomId },
    where: { kind: 'field', field: ['timespan', 'end'], operator: '>=', value: since },
  });
  for (const assignation of coming) {
    const { fields } = assignation;
    const work = room
      ? describeRoomWork(documents, room, fields.userId)
      : { roomId: undefined, geolocation: undefined, hasAccessToRoom: false };
    const isShown = Object.entries(work).every(([name, value]) =>
      isDeepStrictEqual(fields[name as keyof Assignation], value),
    );
    if (!isShown) assignations.update(idOf(assignation), { ...work, updatedAt: now });
  }
}
