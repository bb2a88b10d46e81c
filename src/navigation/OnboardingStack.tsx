/*
 * Maps the onboarding step that the store names to the screens it needs, and shows them in a
 * ScreenStack. A new step swaps the list of routes, and the navigator drops those no longer in it.
 */
import { HeaderStyleInterpolators } from '@react-navigation/stack';
import type { NavigationSwitch } from 'shared/core/modules/app';
import type { OnboardingRoutes } from 'src/screens/onboarding';
import { OnboardingStackNavigator } from './navigators';
import { ScreenStack } from './ScreenStack';

/**
 * RootStack deals with the excluded values itself. A value added to NavigationSwitch lands here,
 * and routesOfStep then fails to compile until it has routes for it.
 */
export type OnboardingStep = Exclude<NavigationSwitch, 'loading' | 'signed-out' | 'invalid-invitation' | 'ok'>;

/** The first screen of a step is shown, the others are reached from it. */
const routesOfStep: Readonly<Record<OnboardingStep, readonly (keyof OnboardingRoutes)[]>> = {
  'need-username': ['EnterUsername'],
  'onboarding-need-email': ['AskUserMail'],
  'onboarding-need-company-size': ['AskPoolCompanySize'],
  'onboarding-need-company-industry': ['AskPoolCompanyIndustry'],
  'onboarding-need-acquisition-source': ['AskPoolAcquisitionSource'],
  'onboarding-need-job': ['AskUserJob'],
  'onboarding-invite-to-pool': ['AddMembersAtPoolCreation', 'LoaderCreatingPool'],
  'invite-congrats': ['InviteCongrats'],
  'signed-in-no-workspace': ['WelcomeOnZelfor', 'CreateWorkspace'],
};

export const OnboardingStack = ({ step }: { step: OnboardingStep }) => (
  <ScreenStack
    navigator={OnboardingStackNavigator}
    routes={routesOfStep[step]}
    screenOptions={{ headerStyleInterpolator: HeaderStyleInterpolators.forFade }}
  />
);
