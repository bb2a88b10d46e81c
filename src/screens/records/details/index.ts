/*
 * Gathers what the record's details offer to other code: the component itself, and the screen with
 * its parameters under one route name.
 */
import type { ScreenRecords } from 'src/navigation';
import { type ModularFolderDetailsParams, ModularFolderDetailsScreen } from './ModularFolderDetailsScreen';

export { ModularFolderDetails } from './ModularFolderDetails';

export type ModularFolderDetailsRoutes = { ModularFolderDetails: ModularFolderDetailsParams };

export const modularFolderDetailsScreens: ScreenRecords<ModularFolderDetailsRoutes> = {
  ModularFolderDetails: ModularFolderDetailsScreen,
};
