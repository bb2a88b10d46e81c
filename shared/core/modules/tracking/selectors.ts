/*
 * Derives the data of two page views from the store. The results are memoised, so the same object
 * comes back until an input changes. The home view has none until both pool and user are there,
 * while the login view always has one.
 */
import { createSelector } from '@reduxjs/toolkit';
import type { TrackedEvent } from '../../runtime/analytics';
import { selectInviteState } from '../app/selectors';
import { selectCurrentPool } from '../pool/selectors';
import { selectCurrentUser } from '../user/selectors';

export const selectTrackDataViewHome = createSelector(
  [selectCurrentPool, selectCurrentUser],
  (pool, user): TrackedEvent | undefined =>
    pool &&
    user && {
      eventName: 'View Home',
      pool_id: pool.id,
      pool_name: pool.name,
      pool_count: Object.keys(user.pools ?? {}).length,
    },
);

export const selectTrackDataViewLoginPhone = createSelector([selectInviteState], (invitation): TrackedEvent => {
  const eventName = 'View Login Phone';
  // Any other status, an unknown one included, counts as coming without an invitation.
  if (invitation.status !== 'valid') return { eventName, origin: 'organic' };
  return invitation.type === 'pool'
    ? { eventName, origin: 'pool_invitation', pool_id: invitation.poolId }
    : { eventName, origin: 'room_invitation', room_id: invitation.roomId };
});
