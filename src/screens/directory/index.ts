/*
 * Ties the route `RoomDirectory` to its parameters and to the screen that shows it.
 */
import type { ScreenRecords } from 'src/navigation';
import { type RoomDirectoryParams, RoomDirectoryScreen } from './RoomDirectoryScreen';

export type DirectoryRoutes = { RoomDirectory: RoomDirectoryParams };

export const directoryScreens: ScreenRecords<DirectoryRoutes> = { RoomDirectory: RoomDirectoryScreen };
