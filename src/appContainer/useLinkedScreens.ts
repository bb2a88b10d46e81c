import type { NavigationAction } from '@react-navigation/native';
import { links } from 'platform/links';
import { useCallback, useEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { navigationService } from 'shared/core/runtime/navigationService';
import { dismissOverlays } from 'shared/uiKit/hooks';
import { onIncomingShare, takeIncomingShare } from './incomingShares';
import { getActionFromLink, getStateFromLink, toAction, withoutGoingBack } from './linking';

/** Films are long in coming, and photos that another app has to fetch first. Then the app starts without them. */
const SHARE_LIMIT_MS = 3000;

/** Whether somebody is in the app itself: links lead to nothing else. */
const isInApp = () => navigationService.getRootState()?.routeNames.includes('HomeStack') === true;

/**
 * Links lead straight to their screens, and so does what other apps share: what opened the app as well as what comes
 * later. If it finds nobody signed in, it waits for whoever signs in next. What came before the app was somebody's, as
 * when they still had to say what their job is, is gone with them.
 */
export function useLinkedScreens() {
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
    const hasShareInTheWay = navigationService.countStepsToShareOver('Conversation') !== undefined;
    navigationService.dispatch(hasShareInTheWay ? withoutGoingBack(action) : action);
  }, []);
  useEffect(() => {
    const lead = (action: NavigationAction | undefined) => {
      awaited.current = action ?? awaited.current;
      follow();
    };
    const read = async () => {
      const coming = takeIncomingShare();
      const late = new Promise<undefined>((resolve) => setTimeout(resolve, SHARE_LIMIT_MS));
      const [share, url] = await Promise.all([Promise.race([coming, late]), links.getInitialUrl()]);
      if (!share) void coming.then((state) => state && lead(toAction(state)));
      const initialState = share ?? getStateFromLink(url);
      const action = toAction(initialState);
      // Another one may have come since.
      awaited.current ??= action;
      return { action, initialState };
    };
    read()
      .catch(console.error)
      .then((found) => setStart(found ?? {}));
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
