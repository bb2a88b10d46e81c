import { useCallback, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useSubscribedToUserPool } from 'shared/components/notificationPreferences';
import { Api } from 'shared/core/backend/api';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { selectTrackDataViewHome, useTrackEventOnceWithData } from 'shared/core/modules/tracking';
import { navigationService } from 'shared/core/runtime/navigationService';
import { useTrackSinceAppStarted } from 'shared/core/runtime/startTracking';
import { ColorStyle } from 'shared/uiKit';
import type { ScreenRecord } from 'src/navigation';
import { HomeHeader } from './HomeHeader';
import { RoomList } from './roomList/RoomList';
import { RoomListProvider } from './roomList/RoomListContext';

/** Tells the back end who is there. Nothing on the screen depends on it. */
function useFullIdentifyOnce(): void {
  useEffect(() => {
    Api.identifyUser().catch(console.error);
  }, []);
}

function Home() {
  useTrackEventOnceWithData(useSelector(selectTrackDataViewHome));
  useFullIdentifyOnce();
  useSubscribedToUserPool(useSelector(selectCurrentPoolId));
  useTrackSinceAppStarted('performances_home');
  const openRoom = useCallback(
    ({ roomId }: RoomCard) => navigationService.navigate('ConversationMessenger', { roomId }),
    [],
  );
  return (
    <View style={styles.screen}>
      <RoomListProvider>
        <RoomList onItemPress={openRoom} />
      </RoomListProvider>
    </View>
  );
}

export const HomeScreen: ScreenRecord = {
  Component: Home,
  NavigationOptions: { headerShown: true, header: () => <HomeHeader /> },
};

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
