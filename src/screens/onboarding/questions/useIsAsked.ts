import { useEffect, useRef } from 'react';

/** Tells whether the question is still on the screen. Where the next one has come, the answer has arrived. */
export function useIsAsked(): () => boolean {
  const isAsked = useRef(false);
  useEffect(() => {
    isAsked.current = true;
    return () => {
      isAsked.current = false;
    };
  }, []);
  return () => isAsked.current;
}
