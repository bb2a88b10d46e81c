/*
 * Ties the route Home, which takes no parameters, to its screen.
 */
import type { ScreenRecords } from 'src/navigation';
import { HomeScreen } from './HomeScreen';

export { HomeScreen };

export type HomeRoutes = { Home: undefined };
export const homeScreens: ScreenRecords<HomeRoutes> = { Home: HomeScreen };
