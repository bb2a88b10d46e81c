import { lazy, Suspense } from 'react';
import { StyleSheet, View } from 'react-native';
import { untilLoaded } from 'shared/core/runtime/untilLoaded';
import { Color } from 'shared/uiKit';
import type { ScreenRecord } from 'src/navigation';
import type { MediaSenderParams } from './types';

// Most starts of the app go by without a photo.
const MediaSender = lazy(() => untilLoaded(() => import('./MediaSender')));

const MediaSenderRoute = () => (
  <Suspense fallback={<View style={styles.screen} />}>
    <MediaSender />
  </Suspense>
);

export const MediaSenderScreen: ScreenRecord = {
  Component: MediaSenderRoute,
  NavigationOptions({ route }) {
    const { transition = 'default' } = route.params as MediaSenderParams;
    return {
      headerShown: false,
      gestureEnabled: false,
      animation: transition === 'default' ? 'slide_from_right' : 'none',
    };
  },
};

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Color.BLACK } });
