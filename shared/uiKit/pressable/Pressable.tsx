import { device } from 'platform/device';
import type { ReactNode, Ref } from 'react';
import {
  type GestureResponderEvent,
  Pressable as NativePressable,
  type PressableProps as NativePressableProps,
  type StyleProp,
  View,
  type ViewStyle,
} from 'react-native';
import { endLongPress } from '../phone/endLongPress';
import { keepFocus } from '../phone/keepFocus';
import { isHastyTap } from './hastyTap';

export type PressableProps = Omit<NativePressableProps, 'children' | 'hitSlop' | 'id'> & {
  children?: ReactNode;
  /** How far around it a touch still counts, in pixels. Small things need it: gloves want 44 pixels each way. */
  hitSlop?: number;
  /** Names the element for automated tests. */
  id?: string;
  ref?: Ref<View>;
};

/** Browsers know no margin for touches: there it's an invisible part of the element. */
const TouchMargin = ({ size }: { size: number }) => (
  <View style={{ position: 'absolute', top: -size, bottom: -size, left: -size, right: -size }} />
);

// Both platforms would wait to see whether a touch turns into a scroll. People want to see at once that it was felt.
const answerAtOnce = { unstable_pressDelay: 0, delayPressIn: 0 };

/**
 * What every pressable thing of the kit is made of. It has a role for screen readers, answers a touch at once, and lets
 * whoever writes go on writing.
 */
export function Pressable({ children, hitSlop, id, disabled, onPress, onLongPress, ...props }: PressableProps) {
  const press = (event: GestureResponderEvent) => {
    if (!isHastyTap(event)) onPress?.(event);
  };
  const pressLong = (event: GestureResponderEvent) => {
    endLongPress();
    onLongPress?.(event);
  };
  return (
    <NativePressable
      accessibilityRole="button"
      nativeID={id}
      testID={id}
      hitSlop={hitSlop}
      disabled={disabled}
      {...answerAtOnce}
      onPress={onPress && press}
      onLongPress={onLongPress && pressLong}
      {...keepFocus}
      {...props}
    >
      {device.isBrowser && hitSlop ? <TouchMargin size={hitSlop} /> : null}
      {children}
    </NativePressable>
  );
}

/** The usual answer to a touch: the element turns paler for as long as it lasts. */
export const dimmedWhilePressed =
  (style: StyleProp<ViewStyle>, opacity = 0.75) =>
  ({ pressed }: { pressed: boolean }): StyleProp<ViewStyle> => [style, pressed && { opacity }];
