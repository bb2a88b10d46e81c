import { type DependencyList, type Ref, useCallback, useEffect, useReducer, useRef, useState } from 'react';
import { useLatest } from './values';

/** Gives [the value, set it to true, set it to false]. */
export function useBooleanState(initial = false): readonly [boolean, () => void, () => void] {
  const [value, setValue] = useState(initial);
  const setTrue = useCallback(() => setValue(true), []);
  const setFalse = useCallback(() => setValue(false), []);
  return [value, setTrue, setFalse];
}

/** Draws the calling component again. */
export function useRender(): () => void {
  return useReducer((count: number) => count + 1, 0)[1];
}

export function usePrevious<Value>(value: Value): Value | undefined {
  const previous = useRef<Value>(undefined);
  useEffect(() => {
    previous.current = value;
  });
  return previous.current;
}

/** An effect that runs when a dependency has changed, and never after the first drawing. */
export function useUpdate(effect: () => unknown, dependencies: DependencyList): void {
  const last = useRef<DependencyList>(undefined);
  useEffect(() => {
    const before = last.current;
    last.current = dependencies;
    if (before && dependencies.some((dependency, index) => !Object.is(dependency, before[index]))) effect();
  });
}

/** A press handler that keeps the event from the function. */
export function useVoidOnPress(run: (() => unknown) | undefined): () => void {
  const latest = useLatest(run);
  return useCallback(() => void latest.current?.(), [latest]);
}

export function useCombinedRefs<Element>(...refs: readonly (Ref<Element> | undefined)[]): (element: Element) => void {
  const latest = useLatest(refs);
  return useCallback(
    (element: Element) => {
      for (const ref of latest.current) {
        if (typeof ref === 'function') ref(element);
        else if (ref) ref.current = element;
      }
    },
    [latest],
  );
}

/**
 * A field's text that starts from the stored one and follows it, but for what is being typed. Who stores the text when
 * the field loses the focus thus never puts an old one over somebody else's.
 */
export function useInputDefaultValueBehavior(stored = '', autoFocus = false) {
  const [typed, setTyped] = useState<string>();
  const isTyping = useRef(false);
  useUpdate(() => {
    if (!isTyping.current) setTyped(undefined);
  }, [stored]);
  const setText = useCallback((text: string) => {
    isTyping.current = true;
    setTyped(text);
  }, []);
  const onBlur = useCallback(() => {
    isTyping.current = false;
  }, []);
  return [typed ?? stored, setText, { autoFocus, onBlur }] as const;
}

/** True while a pointer hovers the element: never on a phone. */
export function useHover(_element: unknown, _onChange?: (isHovered: boolean) => void): boolean {
  return false;
}
