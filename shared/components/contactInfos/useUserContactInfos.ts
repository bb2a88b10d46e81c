import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { User } from 'shared/core/domain/user';
import { getUsername } from 'shared/core/domain/username';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { selectUser, UserActions } from 'shared/core/modules/user';
import {
  selectUserContactInfosById,
  selectUserContactInfosStatusById,
  type UserContactInfos,
  UserContactInfosSlice,
} from 'shared/core/modules/userContactInfos';

/** What is known of everybody, before the back end has said how to reach them. */
const infosOf = (userId: string, user: User): UserContactInfos => ({
  userId,
  username: getUsername(user),
  firstName: user.firstName ?? '',
  lastName: user.lastName ?? '',
});

/** How to reach a person, as the current pool knows it. An outsider is no longer part of that pool. */
export function useUserContactInfos(userId: string) {
  const dispatch = useDispatch();
  const user = useSelector(selectUser(userId));
  const poolId = useSelector(selectCurrentPoolId);
  const isOutsider = poolId !== undefined && !user?.pools[poolId];

  useEffect(() => {
    if (!user) dispatch(UserActions.loadUser(userId));
  }, [dispatch, user, userId]);
  useEffect(() => {
    if (poolId && !isOutsider) dispatch(UserContactInfosSlice.actions.getUserContactInfos({ userId, poolId }));
  }, [dispatch, userId, poolId, isOutsider]);

  const storedInfos = useSelector(selectUserContactInfosById(userId));
  const status = useSelector(selectUserContactInfosStatusById(userId));
  return { userContactInfos: storedInfos ?? (user && infosOf(userId, user)), isOutsider, status };
}
