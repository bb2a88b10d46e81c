import { useEffect, useMemo, useRef, useState } from 'react';

/** A finger that stays longer wants something else than to press. */
const LONGEST_PRESS_MS = 1000;

/**
 * Holds a list still from the moment a finger comes down on it until it leaves or begins to scroll. Otherwise a message
 * that comes in just then puts another room under the finger.
 */
export function useSteadyWhileTouched<Value>(value: Value) {
  const [isTouched, setIsTouched] = useState(false);
  const steady = useRef(value);
  if (!isTouched) steady.current = value;

  useEffect(() => {
    if (!isTouched) return;
    const timer = setTimeout(() => setIsTouched(false), LONGEST_PRESS_MS);
    return () => clearTimeout(timer);
  }, [isTouched]);
  const touchProps = useMemo(() => {
    const release = () => setIsTouched(false);
    return { onTouchStart: () => setIsTouched(true), onTouchEnd: release, onTouchCancel: release };
  }, []);
  return [steady.current, touchProps] as const;
}
