import type { UnknownAction } from '@reduxjs/toolkit';
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { showError } from '../alert';
import { describeFailure } from './failures';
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
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const callOptimistically = useCallback(
    async (...values: Values) => {
      dispatch(success(...values));
      try {
        return await call(...values);
      } catch (error) {
        dispatch(rollback(...values));
        dispatch(showError({ title: describeFailure(t, error) }));
        throw error;
      }
    },
    [t, dispatch, call, success, rollback],
  );
  return useApi(callOptimistically);
}
