import { createContext, useMemo, useState } from 'react';

type InputFocus = {
  hasInputFocused: boolean;
  setInputFocused: (isFocused: boolean) => void;
};

/** Whether some field of the app is being written in, for whoever gives way to it. */
export const InputFocusContext = createContext<InputFocus>({ hasInputFocused: false, setInputFocused: () => {} });

export function useInputFocusContextProviderValue(): InputFocus {
  const [hasInputFocused, setInputFocused] = useState(false);
  return useMemo(() => ({ hasInputFocused, setInputFocused }), [hasInputFocused]);
}
