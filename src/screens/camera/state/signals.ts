import { batch, computed, effect, type ReadonlySignal, type Signal, signal } from '@preact/signals-core';
import { useCallback, useEffect, useMemo, useState, useSyncExternalStore } from 'react';
import { useLatest } from 'shared/uiKit/hooks';

/** A signal of the component's own. Another initial value makes another signal. */
export const useSignal = <Value>(initial: Value): Signal<Value> => useMemo(() => signal(initial), [initial]);

/** The signal's value: the component is drawn again at each of its changes. */
export function useSignalValue<Value>(source: ReadonlySignal<Value>): Value {
  const subscribe = useCallback((listener: () => void) => source.subscribe(listener), [source]);
  const read = () => source.peek();
  return useSyncExternalStore(subscribe, read, read);
}

/** A value derived from the signals that the function reads. */
export function useSignalComputed<Value>(compute: () => Value): ReadonlySignal<Value> {
  const latest = useLatest(compute);
  const [derived] = useState(() => computed(() => latest.current()));
  return derived;
}

/** Runs when the component shows, and again when a signal changes that it read the last time; never at a mere redraw. */
export function useSignalEffect(run: () => void): void {
  const latest = useLatest(run);
  useEffect(() => effect(() => latest.current()), [latest]);
}

/** A callback that stays the same. Whoever follows the signals that it writes hears of them once, at its end. */
export function useSignalBatchCallback<Args extends unknown[], Result>(
  callback: (...args: Args) => Result,
): (...args: Args) => Result {
  const latest = useLatest(callback);
  return useCallback((...args) => batch(() => latest.current(...args)), [latest]);
}
