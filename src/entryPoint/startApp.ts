import './runtimeStandards';
import './offlineHooks';
import { applicationShell } from 'platform/applicationShell';
import { backgroundJob } from 'platform/backgroundJob';
import { applicationIdentity } from './applicationIdentity';
import { BackgroundFetchHeadlessTask } from './backgroundFetchHeadlessTask';
import { legacyStorageCache } from './legacyStorageCache';

// Loading the root component starts the store, the workflows and the screens: a headless start must not.
applicationShell.registerRootComponent(
  applicationIdentity.name,
  () => (require('../App') as typeof import('../App')).App,
);
legacyStorageCache.clear().catch(console.error);
backgroundJob.registerHeadlessTask(BackgroundFetchHeadlessTask);
