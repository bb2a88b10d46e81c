import {
  getActionFromState,
  getStateFromPath,
  type NavigationAction,
  type NavigationState,
  type NavigatorScreenParams,
  type PartialState,
} from '@react-navigation/native';
import { getAppDeepLinkIdentifier } from 'shared/core/runtime/device';
import { recursivelyMergeRouteParams } from './navigationState';

type LinkedRoutes = {
  HomeStack: NavigatorScreenParams<{
    Home: undefined;
    Conversation: NavigatorScreenParams<{ ConversationMessenger: { roomId: string } }>;
    PlanningMobileView: undefined;
  }>;
};
const config: Parameters<typeof getStateFromPath<LinkedRoutes>>[1] = {
  screens: {
    HomeStack: {
      initialRouteName: 'Home',
      screens: {
        Conversation: { screens: { ConversationMessenger: 'conversations/:roomId' } },
        PlanningMobileView: '/planning',
      },
    },
  },
};

/** Anybody can write a link: whatever else stands in one does not get to the screens. */
const knownParameters = ['kizeoFormId', 'kizeoDataId'];

/** What the app shows for a link. Nothing for one that opens no screen, such as a sign-in. */
export function getStateFromLink(link: string | null): PartialState<NavigationState> | undefined {
  const prefix = getAppDeepLinkIdentifier();
  if (!link?.startsWith(prefix)) return undefined;
  const { pathname, searchParams } = new URL(link.slice(prefix.length).replace(/^\/*/, '/'), 'https://app');
  const query = new URLSearchParams([...searchParams].filter(([name]) => knownParameters.includes(name)));
  const state = getStateFromPath(`${pathname}?${query}`, config);
  return state && recursivelyMergeRouteParams(state);
}

/** Leads an app that already shows something to the same screens. */
export const toAction = (state: PartialState<NavigationState> | undefined): NavigationAction | undefined =>
  state && getActionFromState(state, config);

/** Leads there too, but without going back to an open conversation: all that lies over that one stays. */
export const withoutGoingBack = ({ payload, ...action }: NavigationAction): NavigationAction => ({
  ...action,
  payload: { ...payload, params: { ...(payload as { params?: object } | undefined)?.params, pop: false } },
});

export const getActionFromLink = (link: string | null) => toAction(getStateFromLink(link));
