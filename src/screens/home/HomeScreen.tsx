import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import { selectTrackDataViewHome, useTrackEventOnceWithData } from 'shared/core/modules/tracking';
import { useTrackSinceAppStarted } from 'shared/core/runtime/startTracking';
import { ColorStyle } from 'shared/uiKit';
import type { ScreenRecord } from 'src/navigation';
import { HomeHeader } from './HomeHeader';

/** Tells the back end who is there. Nothing on the screen depends on it. */
function useFullIdentifyOnce(): void {
  useEffect(() => {
    Api.identifyUser().catch(console.error);
  }, []);
}

function Home() {
  useTrackEventOnceWithData(useSelector(selectTrackDataViewHome));
  useFullIdentifyOnce();
  useTrackSinceAppStarted('performances_home');
  return <View style={styles.screen} />;
}

export const HomeScreen: ScreenRecord = {
  Component: Home,
  NavigationOptions: { headerShown: true, header: () => <HomeHeader /> },
};

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
