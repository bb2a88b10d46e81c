import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { selectCurrentPoolId } from '../pool';
import { PoolAddonsActions } from './actions';

/** Keeps the add-ons of the current pool up to date for as long as the caller shows. */
export function useSubscribeToPoolAddons(): void {
  const dispatch = useDispatch();
  const poolId = useSelector(selectCurrentPoolId);
  useEffect(() => {
    if (!poolId) return;
    dispatch(PoolAddonsActions.subscribe({ poolId }));
    return () => void dispatch(PoolAddonsActions.unsubscribe({ poolId }));
  }, [dispatch, poolId]);
}
