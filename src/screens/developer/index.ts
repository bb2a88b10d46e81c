/*
 * Ties the names of the developer routes to their screens for the navigator.
 */
import type { ScreenRecords } from 'src/navigation';
import { AdScreen } from './AdScreen';
import { LegacyOfflineScreen } from './LegacyOfflineScreen';
import { LogScreen } from './log/LogScreen';
import { NetworkScreen } from './NetworkScreen';
import { PermanentFileTrackerRegistryScreen } from './PermanentFileTrackerRegistryScreen';
import { TaskManagerScreen } from './TaskManagerScreen';
import { TechStatusScreen } from './TechStatusScreen';

/**
 * None of these routes takes params. The buttons in `TechStatusScreen` navigate by these names, so
 * rename both together.
 */
export type DeveloperRoutes = {
  TechStatus: undefined;
  LogScreen: undefined;
  TaskManagerScreen: undefined;
  NetworkScreen: undefined;
  LegacyOfflineScreen: undefined;
  AdScreen: undefined;
  /**
   * Differs from the name of its screen, `PermanentFileTrackerRegistryScreen`; navigation goes by
   * this key.
   */
  PermanentFileRegistryScreen: undefined;
};

/** For people whose account is marked for it: nobody else finds a way here. */
export const developerScreens: ScreenRecords<DeveloperRoutes> = {
  TechStatus: TechStatusScreen,
  LogScreen,
  TaskManagerScreen,
  NetworkScreen,
  LegacyOfflineScreen,
  AdScreen,
  PermanentFileRegistryScreen: PermanentFileTrackerRegistryScreen,
};
