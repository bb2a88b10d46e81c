import { lazy, Suspense } from 'react';
import { View } from 'react-native';
import { untilLoaded } from 'shared/core/runtime/untilLoaded';
import { DefaultLayoutHeader } from 'shared/uiKit';
import { keepCovered, type ScreenRecord, useRouteService } from 'src/navigation';
import { LeaveButton } from './LeaveButton';
import { HEADER_FOOTER_BACKGROUND_COLOR, styles } from './styles';
import type { MediaSenderParams } from './types';
import { useLeave } from './useLeave';

// Most starts of the app go by without a photo.
const MediaSender = lazy(() => untilLoaded(() => import('./MediaSender')));

/** Without network the screen may be long in coming. */
function WayOut() {
  const params = useRouteService<MediaSenderParams>().getParams() as MediaSenderParams;
  const leave = useLeave(params);
  return (
    <View style={styles.screen}>
      <DefaultLayoutHeader
        noDivider
        backgroundColor={HEADER_FOOTER_BACKGROUND_COLOR}
        headerLeft={<LeaveButton {...params} onPress={() => leave()} />}
      />
    </View>
  );
}

const MediaSenderRoute = () => (
  <Suspense fallback={<WayOut />}>
    <MediaSender />
  </Suspense>
);

export const MediaSenderScreen: ScreenRecord = {
  Component: MediaSenderRoute,
  NavigationOptions({ route }) {
    const { transition = 'default' } = route.params as MediaSenderParams;
    return {
      ...keepCovered,
      headerShown: false,
      gestureEnabled: false,
      animation: transition === 'default' ? 'slide_from_right' : 'none',
    };
  },
};
