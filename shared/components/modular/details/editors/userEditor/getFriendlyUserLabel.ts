import type { TFunction } from 'i18next';
import { getUserPoolRole, UserPoolRole } from 'shared/core/domain/roles';
import { COMING_USERNAME } from 'shared/core/domain/username';
import type { UsersById } from '../../context';

type FriendlyUserLabel = {
  userId: string;
  currentUserId: string;
  poolId: string;
  users: UsersById;
  /** Whether somebody missing among the users is on their way. */
  isUserComing?: (userId: string) => boolean;
  t: TFunction;
};

const internalRoles: readonly UserPoolRole[] = [UserPoolRole.STANDARD, UserPoolRole.ADMIN, UserPoolRole.OWNER];

/** A user's name, with what the signed-in user should know about them: "Ada (You)", "Bob (External)". */
export function getFriendlyUserLabel({
  userId,
  currentUserId,
  poolId,
  users,
  isUserComing,
  t,
}: FriendlyUserLabel): string {
  const user = users[userId];
  if (!user) return isUserComing?.(userId) ? COMING_USERNAME : t('userNonRecognized');
  const username = user.username || t('userNonRecognized');
  if (userId === currentUserId) return `${username} (${t('you')})`;
  const role = getUserPoolRole(user, poolId);
  if (role === UserPoolRole.OUTSIDER) return `${username} (${t('outsiderShort')})`;
  return internalRoles.includes(role) ? username : `${username} (${t('externalShort')})`;
}
