import { createMaterialTopTabNavigator } from '@react-navigation/material-top-tabs';
import { useRoute } from '@react-navigation/native';
import { device } from 'platform/device';
import { useEffect, useState } from 'react';
import type { ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import { selectors } from 'shared/core/modules/message';
import { PhotoTabSelectors } from 'shared/core/modules/miniMedia';
import { selectRoomPoolId } from 'shared/core/modules/room';
import { Preloader } from 'shared/uiKit';
import { scrollsUpAndDown } from 'shared/uiKit/phone/scrollsUpAndDown';
import { ConversationNavigationContext } from 'src/navigation';
import { CHAT_TAB, conversationTabs, NavigationTabBar } from './tabs';
import { HoldPagesContext } from './tabs/HoldPagesContext';
import type { ConversationParams } from './types';
import { useLeaveWhenLost } from './useLeaveWhenLost';

const ConversationScreenTabNavigator = createMaterialTopTabNavigator();

/** Somebody who chooses messages stays with them: the way out is to let go of them. */
export const useTabBarSwipeAllowed = ({ roomId }: ConversationParams): boolean =>
  useSelector(selectors.selectMessageSelectionSource(roomId)) === undefined;

/** Lets the back end fetch what was filled in with the outside forms app, whose link leads back here. */
export function useCheckKizeoFormData({ roomId, kizeoFormId, kizeoDataId }: ConversationParams): void {
  const poolId = useSelector(selectRoomPoolId(roomId));
  useEffect(() => {
    if (!poolId || !kizeoFormId || !kizeoDataId) return;
    Api.checkKizeoFormData({ poolId, formId: kizeoFormId, dataId: kizeoDataId }).catch(console.error);
  }, [poolId, kizeoFormId, kizeoDataId]);
}

/** What gets the focus on a page beside the one that shows would make a browser scroll there, half out of the screen. */
const steadyPages = device.isBrowser ? [{ overflow: 'clip' } as object as ViewStyle, scrollsUpAndDown] : undefined;

/** It stands beside the page that shows for as long as the room is open. If it turned, a browser would draw all the time. */
const LazyPlaceholder = () => (
  <Preloader absoluteFill backgroundColor="BACKGROUND_LIGHT" animating={!device.isBrowser} hidesWhenStopped={false} />
);

/** A room as pages side by side, the chat first. */
export function ConversationTabNavigator() {
  const params = useRoute().params as ConversationParams;
  const isSwipeAllowed = useTabBarSwipeAllowed(params);
  const [isPageHeld, holdPages] = useState(false);
  const photoMode = useSelector(PhotoTabSelectors.selectedTab);
  useCheckKizeoFormData(params);
  useLeaveWhenLost(params.roomId);
  const { Navigator, Screen } = ConversationScreenTabNavigator;
  return (
    <ConversationNavigationContext value={params}>
      <HoldPagesContext value={holdPages}>
        <Navigator
          tabBar={(props) => <NavigationTabBar {...props} tabs={conversationTabs} disabled={!isSwipeAllowed} />}
          initialRouteName={CHAT_TAB}
          backBehavior="initialRoute"
          style={steadyPages}
          // By itself a browser's pager hides the keyboard whenever its width changes: also when a screen has slid over it,
          // in which somebody is writing already.
          keyboardDismissMode="on-drag"
          screenOptions={({ route }) => ({
            // A finger on a map moves the map.
            swipeEnabled: isSwipeAllowed && !isPageHeld && !(route.name === 'PhotoTab' && photoMode === 'map'),
            lazyPlaceholder: LazyPlaceholder,
          })}
        >
          {conversationTabs.map(({ name, Component, lazy }) => (
            <Screen key={name} name={name} component={Component} options={{ lazy }} />
          ))}
        </Navigator>
      </HoldPagesContext>
    </ConversationNavigationContext>
  );
}
