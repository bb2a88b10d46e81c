/*
 * Builds the offline actions, selectors and state actions for pool members, with the raw pool
 * members as their base.
 */
import { offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { PoolMemberOfflineFeature } from './offlineFeature';
import { selectRawPoolMembers } from './selectors';

export const {
  Actions: OfflinePoolMemberActions,
  Selectors: OfflinePoolMemberSelectors,
  StateActions: OfflinePoolMemberStateActions,
} = offlineReduxBundle.create(PoolMemberOfflineFeature, { selectRawAggregate: selectRawPoolMembers });
