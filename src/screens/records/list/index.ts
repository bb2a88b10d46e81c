/*
 * Ties the route name ModularFolders to the screen with a schema's records and to its params.
 */
import type { ScreenRecords } from 'src/navigation';
import { type ModularFoldersParams, ModularFoldersScreen } from './ModularFoldersScreen';

export type ModularFoldersRoutes = { ModularFolders: ModularFoldersParams };

export const modularFoldersScreens: ScreenRecords<ModularFoldersRoutes> = { ModularFolders: ModularFoldersScreen };
