import { useEffect, useMemo, useRef, useState } from 'react';

/** A finger that stays longer wants something else than to press. */
const LONGEST_PRESS_MS = 1000;
/** Browsers look for what was pressed only after the finger has left. */
const PRESS_DELAY_MS = 300;

/**
 * Holds a list still from the moment a finger comes down on it until it has pressed or begins to scroll. Otherwise a
 * message that comes in just then puts another room under the finger.
 */
export function useSteadyWhileTouched<Value>(value: Value) {
  const [heldFor, setHeldFor] = useState(0);
  const steady = useRef(value);
  if (heldFor === 0) steady.current = value;

  useEffect(() => {
    if (heldFor === 0) return;
    const timer = setTimeout(() => setHeldFor(0), heldFor);
    return () => clearTimeout(timer);
  }, [heldFor]);
  const touches = useMemo(
    () => ({
      onTouchStart: () => setHeldFor(LONGEST_PRESS_MS),
      onTouchEnd: () => setHeldFor((before) => Math.min(before, PRESS_DELAY_MS)),
      onTouchCancel: () => setHeldFor(0),
    }),
    [],
  );
  return [steady.current, touches] as const;
}
