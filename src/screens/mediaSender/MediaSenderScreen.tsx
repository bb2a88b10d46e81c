import { keepCovered, type ScreenRecord } from 'src/navigation';
import { MediaSender } from './MediaSender';
import type { MediaSenderParams } from './types';

export const MediaSenderScreen: ScreenRecord = {
  Component: MediaSender,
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
