import type { TFunction } from 'i18next';
import { getUserPoolRole, UserPoolRole } from 'shared/core/domain/roles';
import type { UsersById } from '../../context';

type FriendlyUserLabel = {
  userId: string;
  currentUserId: string;
  poolId: string;
  users: UsersById;
  t: TFunction;
};

const internalRoles: readonly UserPoolRole[] = [UserPoolRole.STANDARD, UserPoolRole.ADMIN, UserPoolRole.OWNER];

/** A user's name, with what the signed-in user should know about them: "Ada (You)", "Bob (External)". */
export function getFriendlyUserLabel({ userId, currentUserId, poolId, users, t }: FriendlyUserLabel): string {
  const user = users[userId];
  if (!user) return t('userNonRecognized');
  const username = user.username || t('userNonRecognized');
  if (userId === currentUserId) return `${username} (${t('you')})`;
  const role = getUserPoolRole(user, poolId);
  if (role === UserPoolRole.OUTSIDER) return `${username} (${t('outsiderShort')})`;
  return internalRoles.includes(role) ? username : `${username} (${t('externalShort')})`;
}
