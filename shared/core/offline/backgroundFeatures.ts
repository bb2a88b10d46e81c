import type { OfflineFeature } from './declareOfflineFeature';

type Load = () => Promise<Pick<OfflineFeature, 'taskManager'>>;

/** The features whose queues also run while the app is not open. A start without interface loads nothing else. */
export const backgroundFeatureLoaders: Load[] = [
  async () => (await import('../modules/modularFolder/offlineFeature')).ModularFolderOfflineFeature,
];
