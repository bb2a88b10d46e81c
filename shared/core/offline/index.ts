/** What features are declared with. The app's own instances stand apart, in `offlineReduxBundle` and `taskManagers`. */
export {
  CreateOneOperationBuilder,
  CreateOperationBuilder,
  DeleteOneOperationBuilder,
  EditOneOperationBuilder,
  EditOperationBuilder,
} from './builders';
export { DeclareOfflineFeature, type OfflineFeature } from './declareOfflineFeature';
export { replaceLogger, replaceTracking } from './logging';
export { OfflineReduxBundle } from './reduxBundle';
export { ReduxBundleHelper } from './reduxBundleHelper';
export { TaskExecutionError } from './taskManager';
export { TaskManagerUtils, useDumpNamespacedTaskManager } from './taskManagerUtils';
export type { OfflineTask, Once } from './types';
