import { useEffect, useSyncExternalStore } from 'react';
import { useAndroidBackHandler } from './useAndroidBackHandler';
import { useLatest } from './values';

const dismissals = new Set<() => void>();
const listeners = new Set<() => void>();

const tellListeners = () => {
  for (const tell of listeners) tell();
};

function listen(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Whether something lies over the screens, so that nobody can be sure to see what they show. */
export const useIsCovered = (): boolean => useSyncExternalStore(listen, () => dismissals.size > 0);

/** Clears the way for a screen that somebody is led to from outside: behind a panel it would count as seen. */
export function dismissOverlays(): void {
  for (const dismiss of [...dismissals].reverse()) dismiss();
}

/** For what lies over the screens. The phone's back button closes it, and so does a link that leads elsewhere. */
export function useDismissal(isOpen: boolean, onClose: () => void): void {
  const latest = useLatest(onClose);
  useAndroidBackHandler(
    isOpen &&
      (() => {
        onClose();
        return true;
      }),
  );
  useEffect(() => {
    if (!isOpen) return;
    const dismiss = () => latest.current();
    dismissals.add(dismiss);
    tellListeners();
    return () => {
      dismissals.delete(dismiss);
      tellListeners();
    };
  }, [isOpen, latest]);
}
