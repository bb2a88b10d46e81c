/*
 * Records a stroke while the finger moves and shows a smooth one once it's finished. During the
 * touch, points gather in the instance, and a growing SVG path goes through a shared value to a
 * view as large as the canvas. The end of the touch publishes the points in a `drawn` event, from
 * which `play` makes the smooth path. As soon as that path has points, the element shows it in a
 * picture of its own size instead. A later drag changes the place alone and publishes `apply`.
 */
import type { DrawCommand } from 'platform/pictureCanvas';
import { useMemo } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { makeMutable, type SharedValue, useAnimatedProps } from 'react-native-reanimated';
import { Path, Svg } from 'react-native-svg';
import { type ElementProps, type Point, type RenderDetails, Replayable } from '../engine';
import {
  drawLine,
  ElementGroup,
  Handle,
  HITBOX_PADDING,
  Transform,
  usePathHitbox,
  useSelectable,
  useSharedMovable,
} from '../machinery';
import { smoothLine } from './smoothLine';

type PenStorage = {
  transform: Transform;
  /** The finished stroke, smooth, relative to its place. */
  path: readonly Point[];
  /** Where the finger was, from which the path has been made. */
  drawnPoints?: readonly Point[];
  /** The unfinished stroke, in the words of an SVG path. It grows without a new display pass. */
  growingPath: SharedValue<string>;
};

type PenEvent = { type: 'drawn'; position: Point; points: readonly Point[] } | { type: 'apply'; position: Point };

/** Draws what the finger does. */
export class Pen extends Replayable<PenStorage> {
  static readonly toolName = 'pen';
  static readonly Render = PenElement;

  static override initializeStorage(): PenStorage {
    return { transform: Transform.getSharedDefaultTransform(), path: [], growingPath: makeMutable('') };
  }

  /** Relative to the stroke's place. Touches are compared with these. */
  points: readonly Point[] = [];

  /**
   * Relative to the first touch, unlike the path below, which has the coordinates of the canvas.
   */
  private readonly growingPoints: Point[] = [];
  private growingPath = '';

  override onTouchStart(x: number, y: number): void {
    this.storage.transform.setPosition({ x, y });
    // `onTouch` adds the same place again, so a mere touch already makes two points. A hitbox
    // needs two for its first part. Started at (30, 20), the growing path is `M30 20L30 20`.
    this.growingPoints.push({ x: 0, y: 0 });
    this.growingPath = `M${x} ${y}`;
    this.onTouch(x, y);
  }

  override onTouch(x: number, y: number): void {
    const { position } = this.storage.transform;
    this.growingPoints.push({ x: x - position.x, y: y - position.y });
    // Appended to a copy on this thread, so that the shared value is written here but never read
    // back. The growing stroke isn't inside an `ElementGroup`, hence the coordinates of the
    // canvas.
    this.growingPath += `L${x} ${y}`;
    this.storage.growingPath.set(this.growingPath);
  }

  override onTouchEnd(): void {
    this.publish({ type: 'drawn', position: this.storage.transform.position, points: this.growingPoints });
  }

  apply(): void {
    this.publish({ type: 'apply', position: this.storage.transform.position });
  }

  override play(event: PenEvent): void {
    if (event.type === 'drawn') {
      this.points = event.points;
      // Compares the arrays themselves, not their contents: playing an event with the same array
      // again skips the smoothing. The instance's own `points` are set in either case, since they
      // don't live in the storage.
      if (this.storage.drawnPoints !== event.points) {
        this.storage.drawnPoints = event.points;
        this.storage.path = smoothLine(event.points);
      }
    }
    // Both kinds of event carry the place, so a stroke that was moved after drawing ends up where
    // the last event played puts it.
    if (event.type === 'drawn' || event.type === 'apply') this.storage.transform.setPosition(event.position);
  }

  override toDeclarative(canvas: DrawCommand[], scale: number): void {
    const { path, transform, color, strokeWidth } = this.storage;
    drawLine(canvas, path, { color, strokeWidth, position: transform.position, scale });
  }
}

const AnimatedPath = Animated.createAnimatedComponent(Path);
/**
 * Without `fill: 'none'` SVG would fill the area that the stroke encloses.
 */
const lineStyle = { strokeLinecap: 'round', strokeLinejoin: 'round', fill: 'none' } as const;

type StrokeProps = Pick<PenStorage, 'path'> & RenderDetails;

/** Its picture is just as large as it needs to be: a phone keeps the pixels of each. */
function Stroke({ path, color, strokeWidth }: StrokeProps) {
  // The margin of one stroke width keeps the round ends from being cut off. If x runs from 10 to
  // 110 with a stroke of 4, `left` is 6, the width is 108, and the point at 10 is written as 4.
  // Placing the picture at `left` and `top` makes up for the subtraction. The path must not be
  // empty, for `Math.min` of nothing is Infinity.
  const { d, left, top, width, height } = useMemo(() => {
    const [columns, rows] = [path.map(({ x }) => x), path.map(({ y }) => y)];
    const [left, top] = [Math.min(...columns) - strokeWidth, Math.min(...rows) - strokeWidth];
    const words = path.map(({ x, y }) => `${(x - left).toFixed(2)} ${(y - top).toFixed(2)}`);
    return {
      d: `M${words.join('L')}`,
      left,
      top,
      width: Math.max(...columns) + strokeWidth - left,
      height: Math.max(...rows) + strokeWidth - top,
    };
  }, [path, strokeWidth]);
  return (
    <Svg width={width} height={height} style={{ position: 'absolute', left, top }}>
      <Path d={d} stroke={color} strokeWidth={strokeWidth} {...lineStyle} />
    </Svg>
  );
}

/** As large as the canvas: nobody knows yet where the finger will go. */
function GrowingStroke({ growingPath, color, strokeWidth }: Pick<PenStorage, 'growingPath'> & RenderDetails) {
  // Read on the UI thread, so the line grows without a render of this component.
  const animatedProps = useAnimatedProps(() => ({ d: growingPath.get() }));
  return (
    <Svg width="100%" height="100%" style={StyleSheet.absoluteFill}>
      <AnimatedPath animatedProps={animatedProps} stroke={color} strokeWidth={strokeWidth} {...lineStyle} />
    </Svg>
  );
}

function PenElement({ engine, instance }: ElementProps<Pen>) {
  const { id, points, storage } = instance;
  const { transform, path } = storage;
  const [first, last] = [path[0], path.at(-1)];
  // Touches are compared with the points of the finger, not with the smooth path. There are none
  // until `drawn` has been played, so an unfinished stroke can't be hit.
  useSelectable(usePathHitbox(id, transform, points, HITBOX_PADDING, HITBOX_PADDING), {
    select: () => engine.select(id),
    onMove: useSharedMovable(transform),
    onEnd: () => instance.apply(),
  });
  // Comes after the hooks, which have to run in the same order on each render.
  if (!first || !last) return <GrowingStroke {...storage} />;
  return (
    <ElementGroup transform={transform}>
      <Stroke {...storage} />
      {engine.selectedId === id && (
        <>
          <Handle position={first} />
          <Handle position={last} />
        </>
      )}
    </ElementGroup>
  );
}
