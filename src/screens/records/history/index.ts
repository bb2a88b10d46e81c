/*
 * Ties the route name ModularFolderHistory to its screen and to the params it takes, so that the
 * navigation can register both from one place.
 */
import type { ScreenRecords } from 'src/navigation';
import { type ModularFolderHistoryParams, ModularFolderHistoryScreen } from './ModularFolderHistoryScreen';

export type ModularFolderHistoryRoutes = { ModularFolderHistory: ModularFolderHistoryParams };

/**
 * The type asks for a screen under each route key, so a route added above without one doesn't
 * compile.
 */
export const modularFolderHistoryScreens: ScreenRecords<ModularFolderHistoryRoutes> = {
  ModularFolderHistory: ModularFolderHistoryScreen,
};
