import { useCallback } from 'react';
import { makeMutable, type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import type { Point } from '../engine';

/** A point that is read here and drawn on the UI thread, which has a copy of its own: a touch moves both at once. */
export type Instant = {
  readonly value: Point;
  readonly sharedValue: SharedValue<Point>;
  set(value: Point): void;
};

export function createInstant(initial: Point): Instant {
  const sharedValue = makeMutable<Point>({ ...initial });
  let value = initial;
  return {
    get value() {
      return value;
    },
    sharedValue,
    set(next) {
      value = { x: next.x, y: next.y };
      sharedValue.set({ x: next.x, y: next.y });
    },
  };
}

/** Where an element lies on the canvas. */
export type Transform = {
  readonly position: Point;
  readonly sharedPosition: SharedValue<Point>;
  setPosition(position: Point): void;
};

export const Transform = {
  getSharedDefaultTransform(): Transform {
    const place = createInstant({ x: 0, y: 0 });
    return {
      get position() {
        return place.value;
      },
      sharedPosition: place.sharedValue,
      setPosition: place.set,
    };
  },
};

export const addPoints = (a: Point, b: Point): Point => ({ x: a.x + b.x, y: a.y + b.y });

/** Moves the element along with the finger. */
export const useSharedMovable = (transform: Transform) =>
  useCallback(
    (dx: number, dy: number) => transform.setPosition(addPoints(transform.position, { x: dx, y: dy })),
    [transform],
  );

/** The style of a view that is where the element is. */
export function useTransform({ sharedPosition }: Transform) {
  return useAnimatedStyle(() => {
    const { x, y } = sharedPosition.get();
    return { transform: [{ translateX: x }, { translateY: y }] };
  });
}
