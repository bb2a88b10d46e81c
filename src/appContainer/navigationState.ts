import type { NavigationState, PartialState } from '@react-navigation/native';

export type NavigatorState = NavigationState | PartialState<NavigationState>;
type Route = NavigatorState['routes'][number];

/**
 * Gives each route the parameters of the routes inside it too, under its own: a link names the room at its innermost
 * screen, and the screens around that need it as well.
 */
export function recursivelyMergeRouteParams(state: NavigatorState | undefined): PartialState<NavigationState> {
  const routes = (state?.routes ?? []).map((route: Route) => {
    const nested = route.state && recursivelyMergeRouteParams(route.state);
    const params = Object.assign({}, ...(nested?.routes ?? []).map((inner) => inner.params), route.params);
    return nested ? { ...route, params, state: nested } : { ...route, params };
  });
  return { ...state, routes } as PartialState<NavigationState>;
}

/** The route on screen: the innermost one in focus. */
export function getCurrentRouteFromState(state: NavigatorState): Route | undefined {
  const route = state.routes[state.index ?? -1];
  return route?.state ? getCurrentRouteFromState(route.state) : route;
}
