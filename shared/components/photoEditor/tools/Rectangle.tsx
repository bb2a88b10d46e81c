/*
 * Keeps a rectangle as two opposite corners, both in the coordinates of the canvas, and derives
 * its size from their difference. That size is negative on an axis where the second corner lies to
 * the left of or above the first, and the code below has to cope with it. A finger that draws sets
 * the second corner, a handle moves the edges it holds, and a drag on the outline moves both
 * corners. The end of each touch publishes both in an `apply` event, which `play` writes back to
 * the storage.
 */
import type { DrawCommand } from 'platform/pictureCanvas';
import Animated, { useAnimatedStyle, useDerivedValue } from 'react-native-reanimated';
import { type ElementProps, type Point, Replayable } from '../engine';
import {
  addPoints,
  createInstant,
  ElementGroup,
  Handle,
  HITBOX_PADDING,
  type Instant,
  Transform,
  useHandleHitbox,
  useRectangleHitbox,
  useSelectable,
} from '../machinery';

type RectangleStorage = {
  /** The place of the corner where the finger began. */
  transform: Transform;
  /** The corner opposite, on the canvas. */
  target: Instant;
};

type RectangleEvent = { type: 'apply'; position: Point; target: Point };

/**
 * Besides being the first value of the target, this is the offset of the first corner from the
 * element's place, in the bounds and for its handle.
 */
const NOWHERE: Point = { x: 0, y: 0 };

/** Frames something. */
export class Rectangle extends Replayable<RectangleStorage> {
  static readonly toolName = 'rectangle';
  static readonly Render = RectangleElement;

  static override initializeStorage(): RectangleStorage {
    return { transform: Transform.getSharedDefaultTransform(), target: createInstant(NOWHERE) };
  }

  override onTouchStart(x: number, y: number): void {
    // Both corners begin in the same spot. The size is then zero, and the outline stays invisible
    // until the finger moves.
    this.storage.transform.setPosition({ x, y });
    this.storage.target.set({ x, y });
  }

  override onTouch(x: number, y: number): void {
    this.storage.target.set({ x, y });
  }

  override onTouchEnd(): void {
    this.apply();
  }

  apply(): void {
    const { transform, target } = this.storage;
    this.publish({ type: 'apply', position: transform.position, target: target.value });
  }

  override play(event: RectangleEvent): void {
    // Other events need no work here: nothing derived is kept in the storage that would have to be
    // made anew.
    if (event.type !== 'apply') return;
    this.storage.transform.setPosition(event.position);
    this.storage.target.set(event.target);
  }

  override toDeclarative(canvas: DrawCommand[], scale: number): void {
    const { transform, target, color, strokeWidth } = this.storage;
    const { x, y } = transform.position;
    // The sizes are passed with their sign, so a rectangle drawn up or to the left has negative
    // ones. The mitred joins give the square corners that the view on the screen has too.
    canvas.push(
      ['strokeStyle', color],
      ['lineWidth', strokeWidth * scale],
      ['lineCap', 'round'],
      ['lineJoin', 'miter'],
      ['strokeRect', x * scale, y * scale, (target.value.x - x) * scale, (target.value.y - y) * scale],
    );
  }

  /** Moves the edges that the finger holds: those at the first corner, or those at the opposite one. */
  moveEdges(held: { x: 'first' | 'opposite'; y: 'first' | 'opposite' }, dx: number, dy: number): void {
    const { transform, target } = this.storage;
    // Gives a corner the part of the movement on the axes it holds. For the handle with x
    // `opposite` and y `first`, a move by (5, 3) shifts the first corner by (0, 3) and the
    // opposite one by (5, 0). Nothing stops the corners from passing each other, which merely
    // turns the sign of the size.
    const share = (corner: 'first' | 'opposite') => ({ x: held.x === corner ? dx : 0, y: held.y === corner ? dy : 0 });
    transform.setPosition(addPoints(transform.position, share('first')));
    target.set(addPoints(target.value, share('opposite')));
  }
}

/** A handle that moves one corner, while the one across from it stays. */
function useCorner(instance: Rectangle, offset: Point, held: Parameters<Rectangle['moveEdges']>[0]): void {
  useSelectable(useHandleHitbox(instance.id, instance.storage.transform, offset), {
    onMove: (dx, dy) => instance.moveEdges(held, dx, dy),
    onEnd: () => instance.apply(),
  });
}

function RectangleElement({ engine, instance }: ElementProps<Rectangle>) {
  const { id, storage } = instance;
  const { transform, target, color, strokeWidth } = storage;
  // May be negative. The hitbox doesn't mind, as its check accepts corners that run either way
  // round.
  const width = target.value.x - transform.position.x;
  const height = target.value.y - transform.position.y;
  const bounds = { ...NOWHERE, width, height };
  useSelectable(useRectangleHitbox(id, transform, bounds, HITBOX_PADDING, HITBOX_PADDING), {
    select: () => engine.select(id),
    onMove(dx, dy) {
      // The target isn't relative to the place, so both have to move by the same amount. Otherwise
      // the drag would stretch the rectangle.
      transform.setPosition(addPoints(transform.position, { x: dx, y: dy }));
      target.set(addPoints(target.value, { x: dx, y: dy }));
    },
    onEnd: () => instance.apply(),
  });
  // In each call an axis is `opposite` exactly where the offset has the width or the height. The
  // two must agree, or the handle would move an edge that it doesn't lie on. The hooks run whether
  // or not the element is selected, and `useSelectable` refuses a move until it is.
  useCorner(instance, NOWHERE, { x: 'first', y: 'first' });
  useCorner(instance, { x: width, y: 0 }, { x: 'opposite', y: 'first' });
  useCorner(instance, { x: 0, y: height }, { x: 'first', y: 'opposite' });
  useCorner(instance, { x: width, y: height }, { x: 'opposite', y: 'opposite' });

  const { sharedPosition } = transform;
  const { sharedValue: sharedTarget } = target;
  // The opposite corner relative to the first, worked out from the shared values so that outline
  // and handles follow a drag without a render. A place of (200, 100) and a target of (120, 160)
  // give (-80, 60).
  const corner = useDerivedValue(() => ({
    x: sharedTarget.get().x - sharedPosition.get().x,
    y: sharedTarget.get().y - sharedPosition.get().y,
  }));
  const besideCorner = useDerivedValue(() => ({ x: corner.get().x, y: 0 }));
  const belowCorner = useDerivedValue(() => ({ x: 0, y: corner.get().y }));
  // The line lies on the bounds: one half of it outside.
  const outline = useAnimatedStyle(() => {
    // With a stroke of 4 and a corner at (100, 3), the view is 7 high but two borders need 8. It
    // is therefore filled with the colour and gets no border.
    const { x, y } = corner.get();
    // Its edges touch each other. A view can't be narrower than its borders.
    const isSolid = Math.min(Math.abs(x), Math.abs(y)) <= strokeWidth;
    // A corner at (-80, 60) with a stroke of 4 gives a view of 84 by 64, moved by (-82, -2). It
    // thus covers -82 to 2 across and -2 to 62 down, half a stroke beyond the bounds on each side.
    return {
      // One that nobody has begun yet would be a dot.
      opacity: x === 0 && y === 0 ? 0 : 1,
      width: Math.abs(x) + strokeWidth,
      height: Math.abs(y) + strokeWidth,
      borderWidth: isSolid ? 0 : strokeWidth,
      backgroundColor: isSolid ? color : 'transparent',
      // Browsers round `left` and `top`, but not these.
      transform: [{ translateX: Math.min(x, 0) - strokeWidth / 2 }, { translateY: Math.min(y, 0) - strokeWidth / 2 }],
    };
  });
  return (
    <ElementGroup transform={transform}>
      <Animated.View style={[{ position: 'absolute', borderColor: color }, outline]} />
      {engine.selectedId === id && (
        <>
          <Handle position={NOWHERE} />
          <Handle position={besideCorner} />
          <Handle position={belowCorner} />
          <Handle position={corner} />
        </>
      )}
    </ElementGroup>
  );
}
