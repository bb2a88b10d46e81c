export * from './actions';
export { LaunchDarklyService } from './launchDarklyService';
export * from './selectors';
export { defaultFeatureFlags, featureFlagReducers } from './state';
export type * from './types';
export { useFeatureFlag } from './useFeatureFlag';
export { featureFlagSagas } from './workflows';
