import type { TFunction } from 'i18next';
import { UserPoolRole } from 'shared/core/domain/roles';
import type { User } from 'shared/core/domain/user';

type UserInPool = {
  userId: string;
  username: string;
  currentUserId: string | undefined;
  currentPoolId: string;
  userPools: User['pools'];
  t: TFunction;
};

/** A name, with what tells the user and the pool's guests from the others: "Ada (You)", "Bob (External)". */
export function getFriendlyUserLabelFromUserPools(user: UserInPool): string {
  const { userId, username, currentUserId, currentPoolId, userPools, t } = user;
  const membership = userPools[currentPoolId];
  if (!membership) return username;
  if (userId === currentUserId) return `${username} (${t('you')})`;
  return membership.role === UserPoolRole.EXTERNAL ? `${username} (${t('externalShort')})` : username;
}
