export * from './actions';
export * from './selectors';
export * as OfflineMessageSelectors from './selectors';
export { offlineMessagePersistConfig, offlineMessageReducers } from './state';
export { selectHasUnstoredMessages, waitForRestoredQueue, waitUntilStored } from './storedQueue';
export type * from './types';
export { offlineMessageSagas, trackMessageQueueCountSaga } from './workflows';
