import { useLayoutEffect, useRef } from 'react';
import { useRender } from '../../hooks';
import { findCursor } from './findCursor';

/**
 * Some owners change what was typed, as of a field for phone numbers: it gets a new text, and the cursor would go to the
 * end of it. This puts it back to where somebody writes. Gives a function to be called with each typed text.
 */
export function useSteadyCursor(value: string | undefined, placeCursor: (index: number) => void) {
  const last = useRef<{ typed: string; cursor: number }>(undefined);
  const render = useRender();
  useLayoutEffect(() => {
    if (!last.current) return;
    const { typed, cursor } = last.current;
    last.current = undefined;
    if (value !== undefined && value !== typed && cursor < typed.length) placeCursor(findCursor(typed, cursor, value));
  });
  return (typed: string, cursor: number) => {
    last.current = { typed, cursor };
    // An owner that refuses the change draws nothing new, but the field gets its old text back.
    render();
  };
}
