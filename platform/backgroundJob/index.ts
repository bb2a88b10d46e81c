import { TurboModuleRegistry } from 'react-native';
import type { BackgroundJobScheduler } from './contract';
import { unavailable } from './unavailable';

export type * from './contract';

/** Expo's own app, in which developers try this one, lacks the scheduler, and its library fails as soon as it loads. */
export const backgroundJob: BackgroundJobScheduler = TurboModuleRegistry.get('RNBackgroundFetch')
  ? (require('./scheduler') as typeof import('./scheduler')).scheduler
  : unavailable;
