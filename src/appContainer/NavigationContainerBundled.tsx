import { NavigationContainer, useNavigation } from '@react-navigation/native';
import { device } from 'platform/device';
import { links } from 'platform/links';
import { useEffect, useState } from 'react';
import { DatadogService } from 'shared/core/runtime/monitoring';
import { navigationService, setNavigationContainer } from 'shared/core/runtime/navigationService';
import { useInvalidatePerformanceTrackingOnInitialUrl } from 'shared/core/runtime/startTracking';
import { PortalHost } from 'shared/uiKit';
import { useAndroidBackHandler } from 'shared/uiKit/hooks';
import { RootStack } from 'src/navigation/RootStack';
import { getActionFromLink, getStateFromLink } from './linking';
import { getCurrentRouteFromState, type NavigatorState } from './navigationState';
import { theme } from './theme';

/** Which screens people see, and about what. Texts and numbers that a screen was given are nobody else's business. */
function monitorScreen(state: NavigatorState | undefined): void {
  const route = state && getCurrentRouteFromState(state);
  if (!route?.key) return;
  const params = Object.fromEntries(Object.entries(route.params ?? {}).filter(([name]) => /id$/i.test(name)));
  DatadogService.startView({ name: route.name, key: route.key, params }).catch(console.error);
}

/** The link that opened the app leads straight to its screen. */
function useInitialLocation() {
  const [start, setStart] = useState<{ initialState?: ReturnType<typeof getStateFromLink> }>();
  useEffect(() => {
    const read = async () => getStateFromLink(await links.getInitialUrl());
    read()
      .catch(console.error)
      .then((initialState) => setStart({ initialState: initialState ?? undefined }));
  }, []);
  return start;
}

function useFollowLinks(): void {
  useEffect(
    () =>
      links.onUrl((url) => {
        const action = getActionFromLink(url);
        if (action) navigationService.dispatch(action);
      }),
    [],
  );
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
  const start = useInitialLocation();
  useFollowLinks();
  if (!start) return null;
  return (
    <NavigationContainer
      ref={setNavigationContainer}
      initialState={start.initialState}
      theme={theme}
      documentTitle={{ enabled: false }}
      onReady={() => navigationService.emptyQueue()}
      onStateChange={monitorScreen}
    >
      {/* First, so that every screen is asked before it. */}
      <BrowserBackButton />
      <RootStack />
      <PortalHost />
    </NavigationContainer>
  );
}
