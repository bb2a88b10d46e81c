/*
 * Gives the search's rows a pressable that also sends the analytics event which `getTrackingEvent`
 * builds for it.
 */
import type { GestureResponderEvent } from 'react-native';
import { Pressable, withOnPressTracking } from 'shared/uiKit';
import type { PressableProps } from 'shared/uiKit/pressable';

type Props = Omit<PressableProps, 'onPress'> & { onPress?: (event: GestureResponderEvent) => void };

/** Reports each press, after what it does. */
export const TrackedPressable = withOnPressTracking<Props>(Pressable);
