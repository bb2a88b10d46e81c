/*
 * Offers the planning to the app: its button, its screen and its route, which takes no parameters.
 */
import type { ScreenRecords } from 'src/navigation';
import { PlanningMobileViewScreen } from './PlanningMobileViewScreen';

export { PlanningMobileViewButton } from './PlanningMobileViewButton';

export type PlanningRoutes = { PlanningMobileView: undefined };
export const planningScreens: ScreenRecords<PlanningRoutes> = { PlanningMobileView: PlanningMobileViewScreen };
