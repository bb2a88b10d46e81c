import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { UserPoolActions } from 'shared/core/modules/userPool';

/** Keeps the signed-in user's settings in the pool up to date for as long as the caller shows. */
export function useSubscribedToUserPool(poolId: string | undefined): void {
  const dispatch = useDispatch();
  const userId = useSelector(selectCurrentUserId);
  useEffect(() => {
    if (!poolId || !userId) return;
    dispatch(UserPoolActions.subscribeToUserPool({ poolId, userId }));
    return () => void dispatch(UserPoolActions.unsubscribeFromUserPool({ poolId, userId }));
  }, [dispatch, poolId, userId]);
}
