import { type RefObject, useEffect } from 'react';
import { isNative } from 'shared/core/runtime/isNative';

/** Stands for an element where a pointer was, so that a menu can hang on it. */
export type VirtualAnchor = {
  readonly contextElement?: object;
  getBoundingClientRect(): Readonly<
    Record<'x' | 'y' | 'top' | 'bottom' | 'left' | 'right' | 'width' | 'height', number>
  >;
};

export type AnchorRef = RefObject<unknown>;
export type AnchorHandler = (anchor: VirtualAnchor) => void;

export function makeAnchorFromEvent(
  element: object | undefined,
  { clientX, clientY }: { readonly clientX: number; readonly clientY: number },
): VirtualAnchor {
  const [x, y] = element ? [clientX, clientY] : [0, 0];
  const rectangle = { x, y, left: x, right: x, top: y, bottom: y, width: 0, height: 0 };
  return { ...(element && { contextElement: element }), getBoundingClientRect: () => rectangle };
}

/** Hears right clicks, which a phone doesn't have. Gives the function that stops it, where there is something to stop. */
export function addContextMenuListener(anchor?: AnchorRef, onRightClick?: AnchorHandler): (() => void) | undefined {
  const element = anchor?.current;
  if (isNative() || !element) return undefined;
  if (!(element instanceof HTMLElement)) return () => {};
  const listen = (event: MouseEvent) => {
    // With a key held, people want the browser's own menu.
    if (event.ctrlKey || event.shiftKey || event.altKey || event.metaKey) return;
    event.preventDefault();
    event.stopPropagation();
    onRightClick?.(makeAnchorFromEvent(element, event));
  };
  element.addEventListener('contextmenu', listen);
  return () => element.removeEventListener('contextmenu', listen);
}

/** Hears right clicks for as long as the component lives. */
export function useContextMenuListener(anchor: AnchorRef | undefined, onRightClick: AnchorHandler): void {
  useEffect(() => {
    if (isNative() || !anchor?.current) return;
    if (anchor.current instanceof HTMLElement) return addContextMenuListener(anchor, onRightClick);
    const refusal = 'You cannot use contextMenu of this element, it must be an instance of HTMLElement, found ';
    console.warn(refusal, anchor.current);
  }, [anchor, onRightClick]);
}
