import { type HomeRoutes, homeScreens } from 'src/screens/home';
import { type OnboardingRoutes, onboardingScreens } from 'src/screens/onboarding';
import { type SignInRoutes, signInScreens } from 'src/screens/signIn';
import type { ScreenRecords } from './types';

/**
 * Every screen of the app by the name of its route. A feature joins in by a line in each of the two records; the stack
 * that shows the route names it too.
 */
export type AppRoutes = HomeRoutes & OnboardingRoutes & SignInRoutes;

export const screens: ScreenRecords<AppRoutes> = {
  ...homeScreens,
  ...onboardingScreens,
  ...signInScreens,
};
