import { useDispatch, useSelector } from 'react-redux';
import { selectInviteState, updateInviteState } from 'shared/core/modules/app';

/** Gives the way out for whoever is to sign in for an invitation, and nothing without one. The link stays good. */
export function useLeaveInvitation(): (() => void) | undefined {
  const dispatch = useDispatch();
  const isInvited = useSelector(selectInviteState).status === 'valid';
  return isInvited ? () => dispatch(updateInviteState({ status: 'unknown' })) : undefined;
}
