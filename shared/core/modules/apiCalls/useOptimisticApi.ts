import type { UnknownAction } from '@reduxjs/toolkit';
import { useCallback } from 'react';
import { useDispatch } from 'react-redux';
import { showError } from '../alert';
import { useApi } from './useApi';

type ActionPair<Values extends unknown[]> = {
  readonly success: (...values: Values) => UnknownAction;
  readonly rollback: (...values: Values) => UnknownAction;
};

/**
 * Shows the change before the call is made, and takes it back when the call fails. That happens even when the change
 * has taken the caller itself off the screen, as archiving does with a row.
 */
export function useOptimisticApi<Values extends unknown[], Result>(
  call: (...values: Values) => Promise<Result>,
  { success, rollback }: ActionPair<Values>,
) {
  const dispatch = useDispatch();
  const callOptimistically = useCallback(
    async (...values: Values) => {
      dispatch(success(...values));
      try {
        return await call(...values);
      } catch (error) {
        dispatch(rollback(...values));
        dispatch(showError({ title: error instanceof Error ? error.message : undefined }));
        throw error;
      }
    },
    [dispatch, call, success, rollback],
  );
  return useApi(callOptimistically);
}
