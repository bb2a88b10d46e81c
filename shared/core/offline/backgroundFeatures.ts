import type { OfflineFeature } from './declareOfflineFeature';

/** The features whose queues also run while the app is not open. A start without interface loads nothing else. */
export const backgroundFeatureLoaders: (() => Promise<Pick<OfflineFeature, 'taskManager'>>)[] = [];
