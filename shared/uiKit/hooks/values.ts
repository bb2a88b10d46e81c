import { type DependencyList, type EffectCallback, useCallback, useEffect, useRef, useState } from 'react';

/** The latest value, for handlers that must not change when it does. */
export function useLatest<Value>(value: Value): { readonly current: Value } {
  const latest = useRef(value);
  latest.current = value;
  return latest;
}

/**
 * A callback that changes with its dependencies only. It's called with the live values of the latest drawing, then with
 * its own arguments.
 */
export function useCallbackRealtime<Live extends readonly unknown[], Args extends unknown[], Result>(
  callback: (live: Live, ...args: Args) => Result,
  dependencies: DependencyList,
  live: Live,
): (...args: Args) => Result {
  const latest = useLatest({ callback, live });
  // biome-ignore lint/correctness/useExhaustiveDependencies: what it depends on is the caller's to say
  return useCallback((...args) => latest.current.callback(latest.current.live, ...args), dependencies);
}

/** An effect that runs again only when a dependency changes, and then with the live values of that drawing. */
export function useEffectRealtime<Live extends readonly unknown[]>(
  effect: (live: Live) => ReturnType<EffectCallback>,
  dependencies: DependencyList,
  live: Live,
): void {
  const latest = useLatest(() => effect(live));
  // biome-ignore lint/correctness/useExhaustiveDependencies: what it depends on is the caller's to say
  useEffect(() => latest.current(), dependencies);
}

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
