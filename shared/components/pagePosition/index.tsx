import { createContext, type PropsWithChildren, type RefObject, useContext, useEffect, useMemo, useRef } from 'react';
import type { View } from 'react-native';

type ElementReference = RefObject<View | null>;

/** In points of the screen. */
export type PagePosition = { width: number; height: number; pageX: number; pageY: number };

type PagePositions = {
  addElement(key: string, element: ElementReference): void;
  /** Only that element, where it is given: there may be others under the key. */
  removeElement(key: string, element?: ElementReference): void;
  /** Nothing for an element that isn't on screen. */
  measureElement(key: string): Promise<PagePosition | undefined>;
};

/** Where elements are that something else points at, such as a tutorial. */
export const PagePositionContext = createContext<PagePositions>({
  addElement() {},
  removeElement() {},
  async measureElement() {
    return undefined;
  },
});

function createPagePositions(): PagePositions {
  /** The newest last. A screen may lie over another of its kind, whose elements count again once it has gone. */
  const elements = new Map<string, readonly ElementReference[]>();
  return {
    addElement(key, element) {
      const others = elements.get(key) ?? [];
      if (others.length > 0) console.warn('Element with key', key, 'already exists in PagePositionContext');
      elements.set(key, [...others, element]);
    },
    removeElement(key, element) {
      elements.set(key, element ? (elements.get(key) ?? []).filter((other) => other !== element) : []);
    },
    measureElement(key) {
      return new Promise((resolve) => {
        const view = elements.get(key)?.at(-1)?.current;
        if (!view) return resolve(undefined);
        // A browser's `measure` knows nothing of pages that were moved aside.
        view.measureInWindow((pageX, pageY, width, height) => resolve({ width, height, pageX, pageY }));
      });
    },
  };
}

export function PagePositionProvider({ children }: PropsWithChildren) {
  const positions = useMemo(createPagePositions, []);
  return <PagePositionContext value={positions}>{children}</PagePositionContext>;
}

/** For the view that shall be found under the key. */
export function useRegisterPagePosition(key: string): ElementReference {
  const element = useRef<View>(null);
  const { addElement, removeElement } = useContext(PagePositionContext);
  useEffect(() => {
    addElement(key, element);
    return () => removeElement(key, element);
  }, [key, addElement, removeElement]);
  return element;
}
