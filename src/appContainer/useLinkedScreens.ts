import type { NavigationAction } from '@react-navigation/native';
import { links } from 'platform/links';
import { receivedShares } from 'platform/sharing/receivedShares';
import { useCallback, useEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { MessageListContext } from 'shared/components/messageListContext';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { navigationService } from 'shared/core/runtime/navigationService';
import { dismissOverlays, useMeshContext } from 'shared/uiKit/hooks';
import { onIncomingShare, takeIncomingShare } from './incomingShares';
import { getActionFromLink, getStateFromLink, toAction, withoutGoingBack } from './linking';

/** Films are long in coming, and photos that another app has to fetch first. Then the app starts without them. */
const SHARE_LIMIT_MS = 3000;

/** Whether somebody is in the app itself: links lead to nothing else. */
const isInApp = () => navigationService.getRootState()?.routeNames.includes('HomeStack') === true;

/** Somebody may share several things before there is an app to show them in. Of links, the latest counts. */
const isShare = ({ type }: NavigationAction) => type === 'PUSH';

/**
 * Links lead straight to their screens, and so does what other apps share: what opened the app as well as what comes
 * later. If it finds nobody signed in, it waits for whoever signs in next. What came before the app was somebody's, as
 * when they still had to say what their job is, is gone with them.
 */
export function useLinkedScreens() {
  const awaited = useRef<readonly NavigationAction[]>([]);
  const [start, setStart] = useState<{
    action?: NavigationAction;
    initialState?: ReturnType<typeof getStateFromLink>;
  }>();

  const messageListHandle = useMeshContext(MessageListContext, (fields) => fields.messageListHandle);
  const follow = useCallback(() => {
    if (awaited.current.length === 0 || !isInApp()) return;
    const actions = awaited.current;
    awaited.current = [];
    const roomId = navigationService.getCurrentRoomId();
    dismissOverlays();
    for (const action of actions) {
      const hasShareInTheWay = navigationService.countStepsToShareOver('Conversation') !== undefined;
      navigationService.dispatch(hasShareInTheWay && !isShare(action) ? withoutGoingBack(action) : action);
    }
    if (roomId && navigationService.getCurrentRoomId() === roomId) {
      messageListHandle.current?.goOnReading().catch(console.error);
    }
  }, [messageListHandle]);
  useEffect(() => {
    const lead = (action: NavigationAction | undefined) => {
      if (action) awaited.current = [...awaited.current.filter(isShare), action];
      follow();
    };
    const read = async () => {
      const coming = takeIncomingShare();
      const late = new Promise<undefined>((resolve) => setTimeout(resolve, SHARE_LIMIT_MS));
      const [share, url] = await Promise.all([Promise.race([coming, late]), links.getInitialUrl()]);
      if (!share) void coming.then((lateShare) => lateShare && lead(lateShare.action));
      const initialState = getStateFromLink(url);
      const found = share ?? { action: toAction(initialState), initialState };
      // Others may have come since.
      if (found.action && (share || awaited.current.length === 0)) awaited.current = [found.action, ...awaited.current];
      return found;
    };
    read()
      .catch(console.error)
      .then((found) => setStart(found ?? {}));
    const stopLinks = links.onUrl((url) => lead(getActionFromLink(url)));
    const stopShares = onIncomingShare(({ action }) => lead(action));
    return () => {
      stopLinks();
      stopShares();
    };
  }, [follow]);

  const userId = useSelector(selectCurrentUserId);
  useEffect(() => {
    if (!userId) return;
    return () => {
      awaited.current = [];
      receivedShares.settle().catch(console.error);
    };
  }, [userId]);

  const onReady = () => {
    // The app has begun with the screen of what opened it, though not of what came while it started.
    if (isInApp()) awaited.current = awaited.current.filter((action) => action !== start?.action);
    follow();
  };
  return { start, onReady, onStateChange: follow };
}
