import { createContext, useContext, useLayoutEffect, useState } from 'react';
import { useLatest } from 'shared/uiKit/hooks';
import type { Point } from '../engine';
import type { Quadrilateral } from './geometry';

export const HitboxPriority = { high: 3, medium: 2, low: 1 } as const;

/** The part of the canvas where a touch is meant for an element, or for one of its handles. */
export type Hitbox = {
  /** The element's. */
  id: number;
  name: string;
  priority?: (typeof HitboxPriority)[keyof typeof HitboxPriority];
  check(point: Point): boolean;
  /** What it covers, to be shown to developers. */
  explain(): readonly Quadrilateral[];
};

export type GestureContext = { selectedId?: number };

type Callbacks = {
  singlePress?(context: GestureContext): void;
  /** Answers whether the touch may move it. */
  move?(context: GestureContext, dx: number, dy: number): boolean;
  end?(context: GestureContext): void;
};

export type Capture = { readonly hitbox: Hitbox; readonly callbacks: { readonly current: Callbacks } };

export type CaptureRegistry = {
  /** The first that a touch hits gets it. */
  readonly captures: { readonly current: readonly Capture[] };
  add(capture: Capture): void;
  remove(capture: Capture): void;
};

/** What has priority comes first, then the newer element, which lies above. */
const rank = ({ hitbox: { id, priority = HitboxPriority.medium } }: Capture) => priority * 1000 + id;

export function createCaptureRegistry(): CaptureRegistry {
  const captures: { current: readonly Capture[] } = { current: [] };
  const set = (list: readonly Capture[]) => {
    captures.current = [...list].sort((a, b) => rank(b) - rank(a));
  };
  return {
    captures,
    add: (capture) => set([...captures.current, capture]),
    remove: (capture) => set(captures.current.filter((other) => other !== capture)),
  };
}

export const CaptureContext = createContext<CaptureRegistry>({ captures: { current: [] }, add() {}, remove() {} });

export const useCaptureContext = (): CaptureRegistry => useState(createCaptureRegistry)[0];

/** Lets the canvas know of a hitbox for as long as the caller is there. */
export function useCaptureGesture({ id, check, explain, priority, name }: Hitbox, given: Callbacks): void {
  const { add, remove } = useContext(CaptureContext);
  const callbacks = useLatest(given);
  // As soon as it can be seen: a finger may be quick.
  useLayoutEffect(() => {
    const capture = { hitbox: { id, check, explain, priority, name }, callbacks };
    add(capture);
    return () => remove(capture);
  }, [id, check, explain, priority, name, callbacks, add, remove]);
}

type Selectable = { select?: () => void; onMove?: (dx: number, dy: number) => void; onEnd?: () => void };

/** Lets a press on the hitbox select its element. Only then may a finger move it: any other touch draws. */
export function useSelectable(hitbox: Hitbox, { select, onMove, onEnd }: Selectable): void {
  useCaptureGesture(hitbox, {
    singlePress: select,
    move({ selectedId }, dx, dy) {
      if (selectedId !== hitbox.id) return false;
      onMove?.(dx, dy);
      return true;
    },
    end: onEnd,
  });
}
