import type { RefObject } from 'react';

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

/** Hears right clicks, which a phone doesn't have: there it registers nothing, and gives nothing to remove it with. */
export const addContextMenuListener = (_element?: AnchorRef, _onRightClick?: AnchorHandler): (() => void) | undefined =>
  undefined;

/** Hears right clicks for as long as the component lives. */
export const useContextMenuListener = (_element?: AnchorRef, _onRightClick?: AnchorHandler): void => undefined;
