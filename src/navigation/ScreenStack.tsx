import type { createStackNavigator, StackNavigationOptions } from '@react-navigation/stack';
import { type RefObject, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { navigationService } from 'shared/core/runtime/navigationService';
import { Timings } from 'shared/core/runtime/timings';
import { noteArrival } from 'shared/uiKit/pressable/hastyTap';
import type { AppRoutes } from './routes';
import { TouchShield, type TouchShieldHandle } from './TouchShield';
import { useScreens } from './useScreens';

type ScreenStackProps<Name extends keyof AppRoutes> = {
  navigator: ReturnType<typeof createStackNavigator>;
  /** The first is shown first, unless another one is named. */
  routes: readonly Name[];
  initialRouteName?: Name;
  screenOptions?: StackNavigationOptions;
};

const createScreenListeners = (shield: RefObject<TouchShieldHandle | null>) => ({
  // Of a screen that is gone, the start of its transition is told to nobody.
  beforeRemove: () => shield.current?.raise(),
  transitionStart({ data }: { data?: { closing: boolean } }) {
    if (data?.closing === false) noteArrival('screen');
  },
  /** Ends the measure that the command to go to a screen began. */
  transitionEnd() {
    const to = navigationService.isReady() && navigationService.getCurrentScreenName();
    if (to) Timings.stopSpan('enter_screen', { to });
  },
});

/**
 * Screens come in from the side and are as large as the stack. A browser would show them without a transition, and let
 * them grow with their content for the page to scroll.
 */
const defaultOptions: StackNavigationOptions = {
  animation: 'slide_from_right',
  cardStyle: { flex: 1, overflow: 'hidden' },
};

/** A stack of some of the app's screens. */
export const ScreenStack = <Name extends keyof AppRoutes>({
  navigator: { Navigator, Screen },
  routes,
  initialRouteName,
  screenOptions,
}: ScreenStackProps<Name>) => {
  const shield = useRef<TouchShieldHandle>(null);
  const getScreen = useScreens();
  const screenListeners = useMemo(() => createScreenListeners(shield), []);
  return (
    <View style={styles.fill}>
      <Navigator
        initialRouteName={initialRouteName}
        screenListeners={screenListeners}
        screenOptions={{ ...defaultOptions, ...screenOptions }}
      >
        {routes.map((name) => {
          const { Component, NavigationOptions, getId } = getScreen(name);
          return <Screen key={name} name={name} component={Component} options={NavigationOptions} getId={getId} />;
        })}
      </Navigator>
      <TouchShield ref={shield} />
    </View>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
