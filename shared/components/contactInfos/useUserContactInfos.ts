import { useCallback, useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { User } from 'shared/core/domain/user';
import { getUsername } from 'shared/core/domain/username';
import { LoaderStatus } from 'shared/core/modules/loader';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { selectUser, UserActions } from 'shared/core/modules/user';
import {
  selectUserContactInfosById,
  selectUserContactInfosStatusById,
  type UserContactInfos,
  UserContactInfosSlice,
} from 'shared/core/modules/userContactInfos';

const RETRY_PAUSE_MS = 5000;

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
  const request = useCallback(() => {
    if (poolId && !isOutsider) dispatch(UserContactInfosSlice.actions.getUserContactInfos({ userId, poolId }));
  }, [dispatch, userId, poolId, isOutsider]);
  useEffect(request, [request]);

  const storedInfos = useSelector(selectUserContactInfosById(userId));
  const status = useSelector(selectUserContactInfosStatusById(userId));
  // Nobody has said yet that there is neither a number nor an address.
  const isStillUnknown = status === LoaderStatus.FAILURE && !storedInfos;
  useEffect(() => {
    if (!isStillUnknown) return;
    const timer = setTimeout(request, RETRY_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [isStillUnknown, request]);
  return {
    userContactInfos: storedInfos ?? (user && infosOf(userId, user)),
    isOutsider,
    status: isStillUnknown ? LoaderStatus.LOADING : status,
  };
}
