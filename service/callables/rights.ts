import { access, defaultRolesGrants, type Permission } from '../../shared/core/domain/permissions/grants';
import { type FieldsOf, poolMemberId, typedDocuments } from '../access';
import { forbidden, notFound } from './refusal';
import type { CallContext } from './types';

/** May do everything everywhere. */
export const isSuperadmin = ({ documents, user }: CallContext): boolean =>
  typedDocuments(documents).collection('users').get(user.userId)?.fields.superRole === 'administrator';

/** What the caller's roles in the pool allow. */
export function isGranted(context: CallContext, poolId: string, permission: Permission): boolean {
  if (isSuperadmin(context)) return true;
  const members = typedDocuments(context.documents).collection('poolMemberPreview-1n');
  const member = members.get(poolMemberId(poolId, context.user.userId))?.fields;
  if (!member?.isCurrentMember) return false;
  return (member.roles ?? []).some((roleId) => access(defaultRolesGrants[roleId], permission));
}

export function requireGranted(context: CallContext, poolId: string, ...permissions: readonly Permission[]): void {
  if (!permissions.every((permission) => isGranted(context, poolId, permission))) throw forbidden();
}

/** The room, unless the caller may not even know of it. */
export function requireRoom(context: CallContext, roomId: string): FieldsOf<'rooms'> {
  const room = typedDocuments(context.documents).collection('rooms').get(roomId)?.fields;
  if (!room) throw notFound('Room');
  const { members, poolId, visibility } = room;
  const isShown =
    context.user.userId in members ||
    (visibility === 'pool' && isGranted(context, poolId, 'Members.view')) ||
    (visibility === 'administrator' && isGranted(context, poolId, 'Members.roles')) ||
    isSuperadmin(context);
  if (!isShown) throw notFound('Room');
  return room;
}
