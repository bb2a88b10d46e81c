import { useEffect, useState } from 'react';

/** Longer than the pause between two letters. */
const DEFAULT_DELAY_MS = 300;

/** The value, once it has stayed the same for a while. */
export function useDebounce<Value>(value: Value, delay = DEFAULT_DELAY_MS): Value {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(value), delay);
    return () => clearTimeout(timer);
  }, [value, delay]);
  return settled;
}
