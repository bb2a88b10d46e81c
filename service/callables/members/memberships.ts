import type { RawPoolRole, RawRoleId } from 'shared/core/backend/raw';
import { exclusionId, roomMemberId } from '../../documents/typedDocuments';
import { notFound } from '../../http/refusal';
import { addToPool, addToRoom } from '../../projections/memberships';
import { showRoleInPlanning } from '../../projections/planning';
import { hideRoomFromMember, showRoom, showRoomToMembers } from '../../projections/roomCards';
import { showRoomToContents } from '../../projections/roomContents';
import { findPoolMember } from '../rights';
import type { CallContext } from '../types';

type Context = Pick<CallContext, 'documents' | 'now'>;

export const isColleague = (roleIds: readonly RawRoleId[]) => roleOf(roleIds) !== 'external';

function roleOf(roleIds: readonly RawRoleId[]): RawPoolRole {
  if (roleIds.includes('own')) return 'owner';
  if (roleIds.includes('adm')) return 'administrator';
  return roleIds.includes('std') ? 'standard' : 'external';
}

/**
 * Gives a person exactly these roles in the pool, and with them a membership if they had none. The app looks them up in
 * two places: what is allowed in one, who somebody is in the other.
 */
export function setPoolRoles({ documents, now }: Context, poolId: string, userId: string, roles: readonly RawRoleId[]) {
  const { collection } = documents;
  const user = collection('users').get(userId)?.fields;
  if (!user) throw notFound('User');
  const joinedAt = user.inPools?.[poolId]?.joinedAt ?? now;
  collection('users').update(userId, {
    inPools: { ...user.inPools, [poolId]: { role: roleOf(roles), joinedAt } },
  });

  addToPool(documents, poolId, userId, roles, now);
  showRoleInPlanning(documents, poolId, userId);
}

/** Closes to a person what earlier invitations would open again. */
export const exclude = ({ documents }: Context, placeId: string, userId: string) =>
  documents.collection('exclusions').set(exclusionId(placeId, userId), { placeId, userId });

const findOthers = ({ documents }: Context, poolId: string, userId: string) =>
  documents
    .collection('poolMemberPreview-1n')
    .find({ equal: { poolId, isCurrentMember: true } })
    .flatMap(({ fields }) => (fields.userId === userId ? [] : fields));

export const findOtherOwner = (context: Context, poolId: string, userId: string) =>
  findOthers(context, poolId, userId).find(({ roles }) => roles?.includes('own'));

/** Before its last owner goes, the workspace passes to the administrator, or else the colleague, who has been there longest. */
export function passOnOwnership(context: Context, poolId: string, userId: string): void {
  const others = findOthers(context, poolId, userId);
  if (others.some(({ roles }) => roles?.includes('own'))) return;
  const users = context.documents.collection('users');
  const joinedAt = (id: string) => Number(users.get(id)?.fields.inPools?.[poolId]?.joinedAt ?? context.now);
  for (const roleId of ['adm', 'std'] as const) {
    const [heir] = others
      .filter(({ roles }) => roles?.includes(roleId))
      .sort((one, other) => joinedAt(one.userId) - joinedAt(other.userId));
    if (!heir) continue;
    setPoolRoles(context, poolId, heir.userId, ['own']);
    return;
  }
}

type MemberChange = { added?: readonly string[]; removed?: readonly string[] };

/** Whether guests stay behind without any colleague. */
function areGuestsAlone(context: Context, poolId: string, leaving: readonly string[], staying: readonly string[]) {
  const isColleagueHere = (userId: string) => isColleague(findPoolMember(context, poolId, userId)?.roles ?? []);
  return staying.length > 0 && leaving.some(isColleagueHere) && !staying.some(isColleagueHere);
}

/**
 * Members come and go with their own views of the room, and among the readers of the room and of its records. The last
 * colleague who leaves a private room to guests leaves it to the administrators, too: else nobody in the workspace could
 * look after it.
 */
export function changeRoomMembers(context: Context, roomId: string, { added = [], removed = [] }: MemberChange): void {
  const { documents, now } = context;
  const room = documents.collection('rooms').get(roomId)?.fields;
  if (!room) throw notFound('Room');
  const before = Object.keys(room.members);
  // Each of thousands of members would otherwise be looked for among all the others.
  const staying = new Set([...before, ...added]);
  for (const userId of removed) staying.delete(userId);
  const userIds = [...staying];
  const joining = userIds.filter((userId) => !(userId in room.members));
  const leaving = before.filter((userId) => !staying.has(userId));
  if (joining.length + leaving.length === 0) return;

  for (const userId of joining) addToRoom(documents, roomId, room, userId);
  for (const userId of leaving) {
    documents.collection('userRooms').delete(roomMemberId(roomId, userId));
    documents.collection('visitors').set(roomMemberId(roomId, userId), { roomId, userId });
    hideRoomFromMember(documents, roomId, userId, now);
  }
  const isOpened = room.visibility === 'private' && areGuestsAlone(context, room.poolId, leaving, userIds);
  const visibility = isOpened ? 'administrator' : room.visibility;
  documents.collection('rooms').update(roomId, {
    members: Object.fromEntries(userIds.map((userId) => [userId, {}])),
    visibility,
    visibleFor: [...userIds, visibility],
    updatedAt: now,
  });
  // The cards of those who stay say nothing of who comes and goes.
  if (isOpened) showRoom(documents, roomId);
  else showRoomToMembers(documents, roomId, joining);
  showRoomToContents(documents, roomId, 'readers');
}

export const joinRoom = (context: Context, roomId: string, userId: string): void =>
  changeRoomMembers(context, roomId, { added: [userId] });

export const leaveRoom = (context: Context, roomId: string, userId: string): void =>
  changeRoomMembers(context, roomId, { removed: [userId] });
