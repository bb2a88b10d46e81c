/*
 * Changes a room, its record and its members, and brings along what is derived from them. What
 * everybody sees goes through changeRoom, which writes the room and then refreshes its cards and
 * contents. What one member sees goes through the functions for the own view and the pin. Those
 * and changeMembers check the caller themselves, whereas changeRoom, changeRecord and
 * endResponsibility leave that to whoever calls them.
 */
import type { RawRoom, RawUserRoom, Stored } from 'shared/core/backend/raw';
import { type FieldsOf, idOf, roomMemberId } from '../../documents/typedDocuments';
import { notFound } from '../../http/refusal';
import { placesOf } from '../../projections/recordLocks';
import { showChangedRoom, showRoomToMember } from '../../projections/roomCards';
import { showRoomToContents } from '../../projections/roomContents';
import { changeRoomMembers, exclude } from '../members/memberships';
import { type PropertyInputs, toStoredProperty } from '../recordProperties';
import { sortValues } from '../records/editing';
import { tellKeptValues } from '../records/keptValues';
import { findPoolMember, requireGranted, requireRoom } from '../rights';
import type { CallContext, ReadingContext } from '../types';

/**
 * One query serves both answers. A pool without a schema for its rooms counts as not found.
 */
export function requireRoomSchema({ documents }: CallContext, poolId: string) {
  const schemas = documents.collection('schemas-projection-48').find({ equal: { poolId } });
  const roomSchema = schemas.find(({ fields }) => fields.collection === 'room');
  if (!roomSchema) throw notFound('Pool');
  /** What rooms offer that say nothing else. */
  const shownIds = schemas.flatMap((schema) =>
    schema.fields.collection === 'folder' && schema.fields.defaultVisibility === 'visible' ? [idOf(schema)] : [],
  );
  return { rootSection: roomSchema.fields.rootSection, shownIds };
}

/**
 * All or nothing: one person who is no current member refuses the whole list. An empty list
 * passes.
 */
export function requirePoolMembers(context: ReadingContext, poolId: string, userIds: readonly string[]): void {
  if (!userIds.every((userId) => findPoolMember(context, poolId, userId))) throw notFound('Member');
}

/**
 * Just the id of the user is needed, so that code without a whole call context can change a room,
 * too.
 */
type Changing = Pick<CallContext, 'documents' | 'now'> & { readonly user: Pick<CallContext['user'], 'userId'> };

/** Changes what all see of the room. */
export function changeRoom({ documents, now, user }: Changing, id: string, changes: Partial<Stored<RawRoom>>): void {
  // The room is written first, because the two steps after it get its id and not the changes.
  documents.collection('rooms').update(id, { ...changes, updatedAt: now });
  showChangedRoom(documents, id, user.userId);
  showRoomToContents(documents, id, changes.visibility ? 'readers' : 'look');
}

/** The office may have changed the columns while somebody without network filled them in. */
export function changeRecord(context: CallContext, id: string, room: FieldsOf<'rooms'>, inputs: PropertyInputs): void {
  const { poolId, record } = room;
  const { properties } = record;
  const places = placesOf(requireRoomSchema(context, poolId).rootSection);
  // Values are judged by the schema as it is now. Accepted ones are laid over the old properties,
  // so columns that the input doesn't name keep theirs. Refused ones don't fail the call: they are
  // handed to tellKeptValues.
  const { accepted, refused } = sortValues(context, { places, properties, poolId }, inputs);
  changeRoom(context, id, { record: { ...record, properties: { ...properties, ...accepted } } });
  tellKeptValues(context, { places, record: { ...record, poolId, roomId: id } }, refused);
}

/** The caller has to be in the room. */
export function requireOwnView(context: CallContext, id: string): FieldsOf<'userRooms'> {
  requireRoom(context, id);
  const views = context.documents.collection('userRooms');
  // To see the room is not enough: whoever sees it by its visibility or as superadmin may have no
  // view of their own, and gets the same answer as for a missing room.
  const own = views.get(roomMemberId(id, context.user.userId))?.fields;
  if (!own) throw notFound('Room');
  return own;
}

/** Changes what only the caller sees of the room. */
export function changeOwnView(context: CallContext, id: string, changes: Partial<Stored<RawUserRoom>>): void {
  requireOwnView(context, id);
  const documents = context.documents;
  documents.collection('userRooms').update(roomMemberId(id, context.user.userId), changes);
  showRoomToMember(documents, id, context.user.userId);
}

export function changePin(context: CallContext, id: string, pinnedAt: Date | undefined): void {
  requireOwnView(context, id);
  // The pin is written to the card itself and not to the view in userRooms, so nothing has to be
  // carried over afterwards.
  const cards = context.documents.collection('roomCard-1n');
  cards.update(roomMemberId(id, context.user.userId), { pinned: pinnedAt !== undefined, pinnedAt });
}

/** Whoever is gone is responsible no longer. */
export function endResponsibility(context: Changing, id: string, removed: readonly string[]): void {
  const record = context.documents.collection('rooms').get(id)?.fields.record;
  const responsible = record?.properties.responsible;
  if (!record || responsible?.columnType !== 'user') return;
  // Without this, every departure would mark the room as updated and refresh its cards for
  // nothing.
  if (!responsible.value?.some((userId) => removed.includes(userId))) return;
  // With ann and ben responsible and ben removed, ann stays. When the last one goes, an empty list
  // is stored.
  const value = responsible.value.filter((userId) => !removed.includes(userId));
  // Not as an edit: where the section is locked, that would be refused.
  const author = { userId: context.user.userId, at: context.now };
  const changed = { responsible: toStoredProperty({ columnType: 'user', value }, author) };
  changeRoom(context, id, { record: { ...record, properties: { ...record.properties, ...changed } } });
}

/** People may leave by themselves. */
export function changeMembers(
  context: CallContext,
  id: string,
  added: readonly string[],
  removed: readonly string[],
): void {
  const room = requireRoom(context, id);
  // A guest who removes just themselves needs no permission; with mason on the list as well,
  // Room.edit is required. Two empty lists count as leaving, too, and change nobody.
  const isLeaving = added.length === 0 && removed.every((userId) => userId === context.user.userId);
  if (!isLeaving) requireGranted(context, room.poolId, 'Room.edit');
  // One who has left the workspace since they were chosen keeps none of the others out.
  const present = added.filter((userId) => findPoolMember(context, room.poolId, userId));
  // Refuses when none of the chosen people is left: ["stranger"] is not found, while ["owner",
  // "stranger"] adds the owner. When nobody was to be added, the check passes.
  if (present.length === 0) requirePoolMembers(context, room.poolId, added);
  endResponsibility(context, id, removed);
  changeRoomMembers(context, id, { added: present, removed });
  // Whoever leaves by themselves is not excluded, just those whom somebody else has removed.
  for (const userId of removed) if (userId !== context.user.userId) exclude(context, id, userId);
}
