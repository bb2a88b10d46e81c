/*
 * Ties each onboarding route name to the parameters it takes and to the screen that serves it. The
 * route type is the measure for the record below, so a new step needs an entry in both, under the
 * same name. The screens themselves come from the folders beside this one and are only gathered
 * here.
 */
import type { ScreenRecords } from 'src/navigation';
import { AskUserMailScreen } from './email/AskUserMail';
import {
  type AddMembersAtPoolCreationParams,
  AddMembersAtPoolCreationScreen,
} from './invitation/AddMembersAtPoolCreation';
import { InvalidInvitationScreen } from './invitation/InvalidInvitationScreen';
import { InviteCongratsScreen } from './invitation/InviteCongrats';
import { type LoaderCreatingPoolParams, LoaderCreatingPoolScreen } from './invitation/LoaderCreatingPool';
import { EnterUsernameScreen } from './name/EnterUsername';
import { CreateWorkspaceScreen } from './newcomer/CreateWorkspace';
import { WelcomeOnZelforScreen } from './newcomer/WelcomeOnZelfor';
import { AskPoolAcquisitionSourceScreen } from './questions/AskPoolAcquisitionSource';
import { AskPoolCompanyIndustryScreen } from './questions/AskPoolCompanyIndustry';
import { AskPoolCompanySizeScreen } from './questions/AskPoolCompanySize';
import { AskUserJobScreen } from './questions/AskUserJob';

/**
 * undefined marks a route that takes no parameters. Where it is joined to a parameter type, as for
 * AddMembersAtPoolCreation and LoaderCreatingPool, the route can be opened with or without them,
 * so those screens have to cope with none.
 */
export type OnboardingRoutes = {
  EnterUsername: undefined;
  AskUserMail: undefined;
  AskPoolCompanySize: undefined;
  AskPoolCompanyIndustry: undefined;
  AskPoolAcquisitionSource: undefined;
  AskUserJob: undefined;
  AddMembersAtPoolCreation: AddMembersAtPoolCreationParams | undefined;
  LoaderCreatingPool: LoaderCreatingPoolParams | undefined;
  InviteCongrats: undefined;
  WelcomeOnZelfor: undefined;
  CreateWorkspace: undefined;
  InvalidInvitation: undefined;
};

/**
 * The keys are the route names, without the Screen ending of the components.
 */
export const onboardingScreens: ScreenRecords<OnboardingRoutes> = {
  EnterUsername: EnterUsernameScreen,
  AskUserMail: AskUserMailScreen,
  AskPoolCompanySize: AskPoolCompanySizeScreen,
  AskPoolCompanyIndustry: AskPoolCompanyIndustryScreen,
  AskPoolAcquisitionSource: AskPoolAcquisitionSourceScreen,
  AskUserJob: AskUserJobScreen,
  AddMembersAtPoolCreation: AddMembersAtPoolCreationScreen,
  LoaderCreatingPool: LoaderCreatingPoolScreen,
  InviteCongrats: InviteCongratsScreen,
  WelcomeOnZelfor: WelcomeOnZelforScreen,
  CreateWorkspace: CreateWorkspaceScreen,
  InvalidInvitation: InvalidInvitationScreen,
};
