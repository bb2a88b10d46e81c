import { useSyncExternalStore } from 'react';
import { keyboard } from '../phone/keyboard';

/** Hides the phone's keyboard, if it is shown. */
export const dismissNativeKeyboard = (): void => keyboard.hide();

/** The keyboard's height, 0 while it is hidden. */
export const useKeyboardHeight = (): number => useSyncExternalStore(keyboard.subscribe, keyboard.getHeight, () => 0);

/** Gives [whether the keyboard is shown, its height]. */
export function useKeyboardState(): readonly [isShown: boolean, height: number] {
  return [useSyncExternalStore(keyboard.subscribe, keyboard.isShown, () => false), useKeyboardHeight()];
}
