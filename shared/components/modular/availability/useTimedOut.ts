import { useEffect, useState } from 'react';

/** Whether the delay has once passed in full while enabled. */
export function useTimedOut(delay: number, enabled = true): boolean {
  const [hasTimedOut, setTimedOut] = useState(false);
  useEffect(() => {
    if (!enabled) return;
    const timer = setTimeout(() => setTimedOut(true), delay);
    return () => clearTimeout(timer);
  }, [delay, enabled]);
  return hasTimedOut;
}
