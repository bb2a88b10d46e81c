/*
 * Decides what a caller may do and which rooms they may see, from the stored user, pool membership
 * and room. Nothing is kept between questions: the documents of the context are read each time, so
 * a changed role counts from the next question on. The find functions answer undefined and leave
 * the refusal to whoever asked, while the require functions throw.
 */
import type { RawRoleId } from 'shared/core/backend/raw';
import { access, defaultRolesGrants, type Permission } from 'shared/core/domain/permissions/grants';
import { type FieldsOf, poolMemberId } from '../documents/typedDocuments';
import { forbidden, notFound } from '../http/refusal';
import type { ReadingContext } from './types';

/** May do everything everywhere. */
export const isSuperadmin = ({ documents, user }: ReadingContext): boolean =>
  documents.collection('users').get(user.userId)?.fields.superRole === 'administrator';

/** The membership of the pool, unless the person has left it or never was in it. */
export function findPoolMember({ documents }: Pick<ReadingContext, 'documents'>, poolId: string, userId: string) {
  const members = documents.collection('poolMemberPreview-1n');
  // A membership may still be stored with isCurrentMember off, so finding the document proves
  // nothing by itself.
  const member = members.get(poolMemberId(poolId, userId))?.fields;
  return member?.isCurrentMember ? member : undefined;
}

/** What the caller's roles in the pool allow. */
export function isGranted(context: ReadingContext, poolId: string, permission: Permission): boolean {
  if (isSuperadmin(context)) return true;
  // Without a current membership, or without roles in it, the list is empty and some() answers
  // false.
  const { roles = [] } = findPoolMember(context, poolId, context.user.userId) ?? {};
  return roles.some((roleId) => access(defaultRolesGrants[roleId], permission));
}

/** All that a role allows. */
export const permissionsOf = (roleId: RawRoleId): Permission[] =>
  Object.entries(defaultRolesGrants[roleId]).flatMap(([area, flags]) =>
    Object.keys(flags).map((flag) => `${area}.${flag}` as Permission),
  );

export function requireGranted(context: ReadingContext, poolId: string, ...permissions: readonly Permission[]): void {
  if (!permissions.every((permission) => isGranted(context, poolId, permission))) throw forbidden();
}

/** The room, unless the caller may not even know of it. */
export function findRoom(context: ReadingContext, roomId: string): FieldsOf<'rooms'> | undefined {
  const room = context.documents.collection('rooms').get(roomId)?.fields;
  if (!room) return undefined;
  const { members, poolId, visibility } = room;
  const { userId } = context.user;
  // Being listed in the room is not enough: who has left the pool doesn't see it as a member any
  // more. Object.hasOwn keeps an inherited name such as "constructor" from passing as a member.
  const isShown =
    isSuperadmin(context) ||
    (Object.hasOwn(members, userId) && findPoolMember(context, poolId, userId) !== undefined) ||
    (visibility === 'pool' && isGranted(context, poolId, 'Members.view')) ||
    (visibility === 'administrator' && isGranted(context, poolId, 'Members.roles'));
  return isShown ? room : undefined;
}

export function requireRoom(context: ReadingContext, roomId: string): FieldsOf<'rooms'> {
  const room = findRoom(context, roomId);
  if (!room) throw notFound('Room');
  return room;
}
