/*
 * Answers for the phone's keyboard through React Native, giving its height both as a plain number
 * and as a shared value for animations.
 */
import { Keyboard as SystemKeyboard, TextInput } from 'react-native';
import { useAnimatedKeyboard } from 'react-native-reanimated';
import type { Keyboard, UseAnimatedKeyboardHeight } from './contract';

export const keyboard: Keyboard = {
  isShown: () => SystemKeyboard.isVisible(),
  // Without metrics, as while it is hidden, it covers nothing.
  getHeight: () => SystemKeyboard.metrics()?.height ?? 0,
  subscribe(listener) {
    // Both come once the keyboard has stopped moving.
    const subscriptions = (['keyboardDidShow', 'keyboardDidHide'] as const).map((event) =>
      SystemKeyboard.addListener(event, listener),
    );
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  },
  hide: () => SystemKeyboard.dismiss(),
  revealField() {},
  getFocusedField: () => TextInput.State.currentlyFocusedInput(),
};

export const useAnimatedKeyboardHeight: UseAnimatedKeyboardHeight = () => useAnimatedKeyboard().height;
