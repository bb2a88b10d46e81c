import { type NavigationAction, NavigationContainer, useNavigation } from '@react-navigation/native';
import { device } from 'platform/device';
import { links } from 'platform/links';
import { useCallback, useEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { DatadogService } from 'shared/core/runtime/monitoring';
import { navigationService, setNavigationContainer } from 'shared/core/runtime/navigationService';
import { useInvalidatePerformanceTrackingOnInitialUrl } from 'shared/core/runtime/startTracking';
import { PortalHost } from 'shared/uiKit';
import { dismissOverlays, useAndroidBackHandler } from 'shared/uiKit/hooks';
import { RootStack } from 'src/navigation/RootStack';
import { onIncomingShare, takeIncomingShare } from './incomingShares';
import { getActionFromLink, getStateFromLink, toAction } from './linking';
import { getCurrentRouteFromState, type NavigatorState } from './navigationState';
import { theme } from './theme';

/** Which screens people see, and about what. Texts and numbers that a screen was given are nobody else's business. */
function monitorScreen(state: NavigatorState | undefined): void {
  const route = state && getCurrentRouteFromState(state);
  if (!route?.key) return;
  const params = Object.fromEntries(Object.entries(route.params ?? {}).filter(([name]) => /id$/i.test(name)));
  DatadogService.startView({ name: route.name, key: route.key, params }).catch(console.error);
}

/** Whether somebody is in the app itself: links lead to nothing else. */
const isInApp = () => navigationService.getRootState()?.routeNames.includes('HomeStack') === true;

/**
 * Links lead straight to their screens, and so does what other apps share: what opened the app as well as what comes
 * later. If it finds nobody signed in, it waits for whoever signs in next. What came before the app was somebody's, as
 * when they still had to say what their job is, is gone with them.
 */
function useLinkedScreens() {
  const awaited = useRef<NavigationAction>(undefined);
  const [start, setStart] = useState<{
    action?: NavigationAction;
    initialState?: ReturnType<typeof getStateFromLink>;
  }>();

  const follow = useCallback(() => {
    if (!awaited.current || !isInApp()) return;
    const action = awaited.current;
    awaited.current = undefined;
    dismissOverlays();
    navigationService.dispatch(action);
  }, []);
  useEffect(() => {
    const read = async () => {
      const [share, url] = await Promise.all([takeIncomingShare(), links.getInitialUrl()]);
      const initialState = share ?? getStateFromLink(url);
      const action = toAction(initialState);
      // Another one may have come since.
      awaited.current ??= action;
      return { action, initialState };
    };
    read()
      .catch(console.error)
      .then((found) => setStart(found ?? {}));
    const lead = (action: NavigationAction | undefined) => {
      awaited.current = action ?? awaited.current;
      follow();
    };
    const stopLinks = links.onUrl((url) => lead(getActionFromLink(url)));
    const stopShares = onIncomingShare((state) => lead(toAction(state)));
    return () => {
      stopLinks();
      stopShares();
    };
  }, [follow]);

  const userId = useSelector(selectCurrentUserId);
  useEffect(() => {
    if (!userId) return;
    return () => {
      awaited.current = undefined;
    };
  }, [userId]);

  const onReady = () => {
    // The app has begun with the screen of the link that opened it, though not of one that came while it started.
    if (isInApp() && awaited.current === start?.action) awaited.current = undefined;
    follow();
  };
  return { start, onReady, onStateChange: follow };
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
