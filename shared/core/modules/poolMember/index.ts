export { PoolMemberActions } from './actions';
export { isEqual, mergeInPlace, reuse } from './mergeInPlace';
export { OfflinePoolMemberActions, OfflinePoolMemberSelectors, OfflinePoolMemberStateActions } from './offlineBundle';
export { PoolMemberIdHelper } from './poolMemberId';
export { poolMemberReducers } from './state';
export type * from './types';
export { poolMemberSagas } from './workflows';
