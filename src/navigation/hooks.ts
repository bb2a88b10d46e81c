import { type NavigationProp, type ParamListBase, useNavigation, useRoute } from '@react-navigation/native';
import { useContext, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { NavigationService } from 'shared/core/runtime/navigationService';
import { ConversationNavigationContext } from './conversationNavigationContext';
import { RouteService } from './routeService';
import type { AppRoutes } from './routes';

/** `push` opens a second copy of a screen that is open already. */
type Given<Params> = { push?: true } & ([Params] extends [undefined] ? unknown : NonNullable<Params>);
type ParamsOf<Name extends keyof AppRoutes> = undefined extends AppRoutes[Name]
  ? [params?: Given<AppRoutes[Name]>]
  : [params: Given<AppRoutes[Name]>];

/** The navigation service as screens see it: it knows which routes there are and what each one takes. */
export type ScreenNavigationService = Omit<NavigationService, 'navigate' | 'replace' | 'leaveFor' | 'reset'> & {
  navigate<Name extends keyof AppRoutes>(screen: Name, ...params: ParamsOf<Name>): void;
  replace<Name extends keyof AppRoutes>(screen: Name, ...params: ParamsOf<Name>): void;
  leaveFor<Name extends keyof AppRoutes>(screen: Name, ...params: ParamsOf<Name>): void;
  reset<Name extends keyof AppRoutes>(screen: Name, ...params: ParamsOf<Name>): void;
};

/** Commands for the app's one navigation container: the same object for the component's whole life. */
export function useNavigationService(): ScreenNavigationService {
  const [service] = useState(() => new NavigationService());
  return service as ScreenNavigationService;
}

/** The navigation library's own object of the screen, for its events. */
export function useRawNavigation(): NavigationProp<ParamListBase> {
  return useNavigation();
}

/** Tells whether the caller's screen is still in front. Who has left it is not to be led on by a late answer. */
export function useIsInFront(): () => boolean {
  const navigation = useRawNavigation();
  return () => navigation.isFocused();
}

/** The parameters of the current screen. */
export function useRouteService<Params extends object = Record<string, unknown>>(): RouteService<Params> {
  const navigation = useRawNavigation();
  const route = useRoute();
  const conversation = useContext(ConversationNavigationContext);
  return useMemo(() => new RouteService<Params>(navigation, route, conversation), [navigation, route, conversation]);
}

/** Runs after layout whenever the screen, its parameters or one of the values change; a new callback alone runs nothing. */
export function useNavigationLayoutEffect(
  callback: (navigation: NavigationProp<ParamListBase>, routeService: RouteService) => void,
  ...values: readonly unknown[]
): void {
  const navigation = useRawNavigation();
  const routeService = useRouteService();
  const latest = useRef(callback);
  useLayoutEffect(() => {
    latest.current = callback;
  });
  useLayoutEffect(() => latest.current(navigation, routeService), [navigation, routeService, ...values]);
}
