import type { ReactNode } from 'react';
import { useKeyboardState } from '../hooks';

/** Leaves the little room above the keyboard to what is being written. */
export function HideWhenKeyboard({ children }: { children?: ReactNode }) {
  const [isKeyboardShown] = useKeyboardState();
  return isKeyboardShown ? null : children;
}
