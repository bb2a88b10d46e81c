/*
 * Makes rooms in a pool, one for a single creation or many for an import. The permission and the
 * schema are looked up once for all of them; then each room gets its properties, directories and
 * members. The ids come back in the order of the input.
 */
import { createMakers } from '../../makers';
import { addDefaultDirectories } from '../directories/tree';
import { changeRoomMembers } from '../members/memberships';
import { type PropertyInputs, toStoredProperties } from '../recordProperties';
import { requireGranted } from '../rights';
import type { CallContext } from '../types';
import { requirePoolMembers, requireRoomSchema } from './changes';

/** What a room has whose creator chose nothing: without one, nobody could change it later. */
const defaultEmoji = '💬';

type NewRoom = { id?: string; members: readonly string[]; emoji?: string; record: PropertyInputs };

export function createRooms(context: CallContext, poolId: string, rooms: readonly NewRoom[]): string[] {
  requireGranted(context, poolId, 'Room.create');
  const { documents, user, now, createId } = context;
  const { rootSection, shownIds } = requireRoomSchema(context, poolId);
  const make = createMakers(documents);
  return rooms.map(({ id = createId(), members: memberIds, emoji = defaultEmoji, record }) => {
    requirePoolMembers(context, poolId, memberIds);
    const properties = toStoredProperties(record, rootSection, { userId: user.userId, at: now });
    const values = Object.entries(properties).map(([key, { value }]) => [key, value ?? undefined]);
    // Status and responsible are named as undefined, so that makeRoom doesn't put its own values
    // there; given values replace them.
    make.makeRoom({
      id,
      poolId,
      memberIds: [user.userId, ...memberIds.filter((memberId) => memberId !== user.userId)],
      emoji,
      title: '',
      values: { status: undefined, responsible: undefined, ...Object.fromEntries(values) },
      schemaIds: shownIds,
      createdAt: now,
    });
    addDefaultDirectories(context, poolId, id);
    // The creator has to be in the room while it is made. An owner who makes one for a guest is
    // taken out here, but stays recorded as its creator.
    if (!memberIds.includes(user.userId)) changeRoomMembers(context, id, { removed: [user.userId] });
    return id;
  });
}
