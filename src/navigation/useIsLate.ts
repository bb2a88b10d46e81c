import { useEffect, useState } from 'react';

/** A spinner, or the busy screen of a sign-in, says enough for so long. Then it would seem to have failed. */
const PATIENCE_MS = 2000;

/** Whether something has been awaited for so long that people should read why. */
export function useIsLate(isAwaited: boolean): boolean {
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    if (!isAwaited) return;
    const timer = setTimeout(() => setLate(true), PATIENCE_MS);
    return () => {
      clearTimeout(timer);
      setLate(false);
    };
  }, [isAwaited]);
  return isLate && isAwaited;
}
