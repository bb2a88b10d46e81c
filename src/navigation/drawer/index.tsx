/*
 * Joins React Navigation's drawer router to the local Drawer. The router's state alone says
 * whether the drawer is open: Drawer asks to close through `onClose`, which dispatches an action,
 * and the new state comes back as `isOpen`, also to the drawer's content by context. Screens are
 * mounted on their first visit and then stay mounted, hidden while another one is current.
 */
import {
  createNavigatorFactory,
  type DrawerActionHelpers,
  DrawerActions,
  type DrawerNavigationState,
  DrawerRouter,
  type DrawerRouterOptions,
  type EventMapBase,
  type NavigationHelpers,
  type ParamListBase,
  useNavigationBuilder,
} from '@react-navigation/native';
import { createContext, type ReactNode, useContext, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Drawer } from './Drawer';

type DrawerState = DrawerNavigationState<ParamListBase>;
export type DrawerNavigation = NavigationHelpers<ParamListBase, EventMapBase> & DrawerActionHelpers<ParamListBase>;

type NavigatorProps = {
  initialRouteName: string;
  swipeEnabled: boolean;
  drawerContent: (navigation: DrawerNavigation) => ReactNode;
  children: ReactNode;
};

const DrawerStatusContext = createContext(false);
/** For what the drawer contains. */
export const useIsDrawerOpen = (): boolean => useContext(DrawerStatusContext);

/**
 * The router notes a 'drawer' entry when the status differs from its default, which is closed as
 * no other is passed. No entry therefore means closed.
 */
function isDrawerOpen(state: DrawerState): boolean {
  const entry = state.history.findLast(({ type }) => type === 'drawer');
  return entry?.type === 'drawer' && entry.status === 'open';
}

/** The library's own drawer does not follow the finger in a browser, where it must behave as on a phone. */
function DrawerNavigatorView({ swipeEnabled, drawerContent, initialRouteName, children }: NavigatorProps) {
  const { state, navigation, descriptors, NavigationContent } = useNavigationBuilder<
    DrawerState,
    DrawerRouterOptions,
    DrawerActionHelpers<ParamListBase>,
    object,
    EventMapBase
  >(DrawerRouter, { initialRouteName, children });
  const isOpen = isDrawerOpen(state);
  const current = state.routes[state.index]?.key;
  // Filled during render, before the routes are mapped, so that a screen visited for the first
  // time is drawn in the same pass. As a ref it triggers no render of its own.
  const visited = useRef(new Set<string>());
  if (current) visited.current.add(current);
  return (
    <NavigationContent>
      <Drawer
        isOpen={isOpen}
        onClose={() => navigation.dispatch({ ...DrawerActions.closeDrawer(), target: state.key })}
        swipeEnabled={swipeEnabled}
        content={<DrawerStatusContext value={isOpen}>{drawerContent(navigation)}</DrawerStatusContext>}
      >
        {state.routes.map(
          ({ key }) =>
            visited.current.has(key) && (
              <View key={key} style={[StyleSheet.absoluteFill, key !== current && styles.behind]}>
                {descriptors[key]?.render()}
              </View>
            ),
        )}
      </Drawer>
    </NavigationContent>
  );
}

export const createDrawerNavigator = createNavigatorFactory(DrawerNavigatorView);

/**
 * Hiding instead of unmounting keeps a screen's state for the way back.
 */
const styles = StyleSheet.create({ behind: { display: 'none' } });
