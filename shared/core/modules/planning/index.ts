export { AssignationDetailsActions, ResourceActions } from './actions';
export { AssignationDetailsAPI, ResourceAPI } from './api';
export { PlanningDateUtils } from './dates';
export { injectPlanning } from './inject';
export {
  OfflineAssignationDetailsActions,
  OfflineAssignationDetailsSelectors,
  OfflineAssignationDetailsStateActions,
  OfflineResourceActions,
  OfflineResourceSelectors,
  OfflineResourceStateActions,
} from './offlineBundles';
export { AssignationDetailsOfflineFeature, ResourceOfflineFeature } from './offlineFeatures';
export { AssignationDetailsQueries, ResourceQueries } from './queries';
export { AssignationDetailsSelectors } from './selectors';
export { AssignationDetailsSerializer } from './serializers';
export { TimespanUtils } from './timespan';
export * from './types';
