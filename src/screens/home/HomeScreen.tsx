/*
 * Puts the home screen together: the list of rooms, the button for a new one and the sheet with
 * what can be done to a room. A short press on a room navigates to its conversation, while a long
 * one keeps the card in local state, which opens the sheet. Hooks that draw nothing run first, for
 * tracking, subscriptions and the return to something begun earlier. List and button share a
 * provider, through which the button learns how the list is scrolled.
 */
import { applicationShell } from 'platform/applicationShell';
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useSubscribedToUserPool } from 'shared/components/notificationPreferences';
import { Api } from 'shared/core/backend/api';
import { selectRoomFilterArchived } from 'shared/core/modules/filter';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { selectTrackDataViewHome, useTrackEventOnceWithData } from 'shared/core/modules/tracking';
import { selectMayShowHomeEmptyState } from 'shared/core/modules/user';
import { useTrackSinceAppStarted } from 'shared/core/runtime/startTracking';
import { ColorStyle } from 'shared/uiKit';
import { useHasBeenDrawn } from 'shared/uiKit/hooks';
import { navigationService, type ScreenRecord } from 'src/navigation';
import { useReturnToBegunRoom } from 'src/screens/createRoom/useReturnToBegunRoom';
import { useReturnToStagedFiles } from 'src/screens/mediaSender/useReturnToStagedFiles';
import { LayoutedAddRoomButton } from './addRoom/AddRoomButton';
import { RoomListEmptyState } from './addRoom/RoomListEmptyState';
import { useCreateRoom } from './addRoom/useCreateRoom';
import { HomeHeader } from './HomeHeader';
import { RoomActionSheet } from './RoomActionSheet';
import { RoomList } from './roomList/RoomList';
import { RoomListProvider } from './roomList/RoomListContext';

/** Tells the back end who is there. Nothing on the screen depends on it. */
function useFullIdentifyOnce(): void {
  // Waits for the first screen, so that the request doesn't compete with the start. A failure is
  // only logged.
  useEffect(() => {
    applicationShell.untilFirstScreen().then(Api.identifyUser).catch(console.error);
  }, []);
}

function Home() {
  useTrackEventOnceWithData(useSelector(selectTrackDataViewHome));
  useFullIdentifyOnce();
  useReturnToStagedFiles();
  useReturnToBegunRoom();
  const poolId = useSelector(selectCurrentPoolId);
  useSubscribedToUserPool(poolId);
  useTrackSinceAppStarted('performances_home');
  // Keeps its identity, as setPressedCard does. RoomList is memoized, so opening or closing the
  // sheet doesn't draw the list again.
  const openRoom = useCallback(
    ({ roomId }: RoomCard) => navigationService.navigate('ConversationMessenger', { roomId }),
    [],
  );
  const showsEmptyState = useSelector(selectMayShowHomeEmptyState);
  const showsArchived = useSelector(selectRoomFilterArchived(poolId));
  const createRoom = useCreateRoom();
  // The card as it was when pressed; undefined means that the sheet is closed. The sheet looks up
  // the current card by its id.
  const [pressedCard, setPressedCard] = useState<RoomCard>();
  const hasBeenDrawn = useHasBeenDrawn();
  // Who may not create a room has no createRoom, and so gets the list even when the empty state is
  // due. This return has to stay below all the hooks.
  if (showsEmptyState && createRoom) return <RoomListEmptyState onPressCreate={createRoom} />;
  return (
    <View style={styles.screen}>
      <RoomListProvider>
        <RoomList onItemPress={openRoom} onItemLongPress={setPressedCard} />
        {createRoom && !showsArchived && hasBeenDrawn && <LayoutedAddRoomButton onPressCreate={createRoom} />}
      </RoomListProvider>
      {poolId && hasBeenDrawn && (
        <RoomActionSheet poolId={poolId} roomCard={pressedCard} onClose={() => setPressedCard(undefined)} />
      )}
    </View>
  );
}

/**
 * The navigator draws the header, outside of Home and its RoomListProvider. It therefore stays
 * above the empty state too, and can't learn from the context how the list is scrolled.
 */
export const HomeScreen: ScreenRecord = {
  Component: Home,
  NavigationOptions: { headerShown: true, header: () => <HomeHeader /> },
};

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
