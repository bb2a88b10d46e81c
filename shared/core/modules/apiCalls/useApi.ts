import { useCallback, useState } from 'react';

/** The last result and the last failure both stay: neither takes the other away. */
type CallState<Result> = { readonly loading: boolean; readonly result?: Result; readonly error?: unknown };

/** Gives the function that makes the call, which never fails, and how the call stands. */
export function useApi<Values extends unknown[], Result>(
  call: (...values: Values) => Promise<Result>,
): readonly [run: (...values: Values) => Promise<void>, state: CallState<Result>] {
  const [state, setState] = useState<CallState<Result>>({ loading: false });
  const run = useCallback(
    async (...values: Values) => {
      setState((before) => ({ ...before, loading: true }));
      try {
        const result = await call(...values);
        setState((before) => ({ ...before, loading: false, result }));
      } catch (error) {
        setState((before) => ({ ...before, loading: false, error }));
      }
    },
    [call],
  );
  return [run, state];
}
