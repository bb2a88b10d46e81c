import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect } from 'react';
import { backButton } from '../phone/backButton';
import type { BackHandler } from '../phone/contract';

/**
 * Asks the handler about presses of the phone's back button while the screen around it has the focus, and always where
 * no screen is around: sheets stand above them all. What was registered last is asked first, and a new handler counts
 * as a new registration: give it a new one when something opens, not at every drawing.
 */
export function useAndroidBackHandler(handler: BackHandler): void {
  const screen = useContext(NavigationContext);
  useEffect(() => {
    if (!screen) return backButton.subscribe(handler);
    let unsubscribe: (() => void) | undefined;
    const stop = () => {
      unsubscribe?.();
      unsubscribe = undefined;
    };
    const start = () => {
      unsubscribe ??= backButton.subscribe(handler);
    };
    if (screen.isFocused()) start();
    const removals = [screen.addListener('focus', start), screen.addListener('blur', stop), stop];
    return () => {
      for (const remove of removals) remove();
    };
  }, [screen, handler]);
}
