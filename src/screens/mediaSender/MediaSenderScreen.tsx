import { generateContextId } from 'shared/core/runtime/helpers';
import { keepCovered, type ScreenRecord } from 'src/navigation';
import { MediaSender } from './MediaSender';
import type { MediaSenderParams } from './types';

export const MediaSenderScreen: ScreenRecord = {
  Component: MediaSender,
  // A notification may have led away from photos for another place, which wait on a screen of their own.
  getId: ({ params }) => generateContextId((params as MediaSenderParams).context),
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
