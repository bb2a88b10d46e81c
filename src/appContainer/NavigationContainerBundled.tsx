import { NavigationContainer, useNavigation } from '@react-navigation/native';
import { device } from 'platform/device';
import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { DatadogService } from 'shared/core/runtime/monitoring';
import { navigationService, setNavigationContainer } from 'shared/core/runtime/navigationService';
import { useInvalidatePerformanceTrackingOnInitialUrl } from 'shared/core/runtime/startTracking';
import { PortalHost } from 'shared/uiKit';
import { dismissOverlays, useAndroidBackHandler } from 'shared/uiKit/hooks';
import { RootStack } from 'src/navigation/RootStack';
import { getCurrentRouteFromState, type NavigatorState } from './navigationState';
import { theme } from './theme';
import { useLinkedScreens } from './useLinkedScreens';

/** Which screens people see, and about what. Texts and numbers that a screen was given are nobody else's business. */
function monitorScreen(state: NavigatorState | undefined): void {
  const route = state && getCurrentRouteFromState(state);
  if (!route?.key) return;
  const params = Object.fromEntries(Object.entries(route.params ?? {}).filter(([name]) => /id$/i.test(name)));
  DatadogService.startView({ name: route.name, key: route.key, params }).catch(console.error);
}

/** What lies over the screens may outlive them, such as the contact details of somebody. Who comes next is not to see it. */
function useDismissOverlaysOnSignOut(): void {
  const userId = useSelector(selectCurrentUserId);
  useEffect(() => (userId ? dismissOverlays : undefined), [userId]);
}

/** The library hears a phone's back button, but not the key that stands for it in a browser. */
function BrowserBackButton() {
  const navigation = useNavigation();
  useAndroidBackHandler(
    device.isBrowser &&
      (() => {
        if (!navigation.canGoBack()) return false;
        navigation.goBack();
        return true;
      }),
  );
  return null;
}

export function NavigationContainerBundled() {
  useInvalidatePerformanceTrackingOnInitialUrl();
  const { start, onReady, onStateChange } = useLinkedScreens();
  useDismissOverlaysOnSignOut();
  if (!start) return null;
  return (
    <NavigationContainer
      ref={setNavigationContainer}
      initialState={start.initialState}
      theme={theme}
      documentTitle={{ enabled: false }}
      onReady={() => {
        onReady();
        navigationService.emptyQueue();
      }}
      onStateChange={(state) => {
        monitorScreen(state);
        onStateChange();
      }}
    >
      {/* First, so that every screen is asked before it. */}
      <BrowserBackButton />
      <RootStack />
      <PortalHost />
    </NavigationContainer>
  );
}
