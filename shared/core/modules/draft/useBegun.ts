import { useCallback, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { withoutHurry } from '../../runtime/batching';
import { selectCurrentUserId } from '../user/selectors';
import { DraftStateActions } from './actions';
import { selectBegun } from './selectors';
import type { DraftSlice } from './types';

/**
 * What the user has half made under this id when the app ended, and the way to keep what they make of it. Kept without a
 * value, it's finished or thrown away. What can't be done twice is kept at once, the rest with what follows soon.
 */
export function useBegun<Value extends object>(id: string) {
  const dispatch = useDispatch();
  const store = useStore<DraftSlice>();
  const userId = useSelector(selectCurrentUserId);
  const [begun] = useState(() => selectBegun<Value>(userId, id, store.getState()));
  const keep = useCallback(
    (value?: Value, isUrgent = value === undefined) => {
      if (userId === undefined) return;
      const change = DraftStateActions.keepBegun({ userId, id, value });
      dispatch(isUrgent ? change : withoutHurry(change));
    },
    [userId, id, dispatch],
  );
  return { begun, keep };
}
