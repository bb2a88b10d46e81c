import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect } from 'react';
import { backButton } from '../phone/backButton';
import type { BackHandler } from '../phone/contract';
import { useLatest } from './values';

/**
 * Asks the handler about presses of the phone's back button while the screen around it has the focus, and always where
 * no screen is around: sheets stand above them all. Who came last is asked first, so what opens and closes gives its
 * handler only while it is open. It then comes before all that was there already.
 */
export function useAndroidBackHandler(handler: BackHandler | false | undefined): void {
  const screen = useContext(NavigationContext);
  const latest = useLatest(handler);
  const isListening = Boolean(handler);
  useEffect(() => {
    if (!isListening) return;
    let unsubscribe: (() => void) | undefined;
    const stop = () => {
      unsubscribe?.();
      unsubscribe = undefined;
    };
    const start = () => {
      unsubscribe ??= backButton.subscribe(() => (latest.current ? latest.current() : false));
    };
    if (!screen || screen.isFocused()) start();
    const removals = [screen?.addListener('focus', start), screen?.addListener('blur', stop), stop];
    return () => {
      for (const remove of removals) remove?.();
    };
  }, [screen, isListening, latest]);
}
