/*
 * Keeps an arrow as the place of its tail and a tip relative to it, and derives from them the
 * shaft and the head that are shown, touched and exported. A finger that draws or drags changes
 * the storage directly. The end of the touch publishes both points in one `apply` event, and
 * `play` puts the points of such an event back into the storage. The derived points are kept
 * twice, for this thread and for the UI thread, so whatever changes the tip has to call
 * `updatePoints` afterwards.
 */
import type { DrawCommand } from 'platform/pictureCanvas';
import Animated, { makeMutable, type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { type ElementProps, getSizeClass, type Point, type RenderDetails, Replayable } from '../engine';
import {
  addPoints,
  createInstant,
  drawLine,
  ElementGroup,
  Handle,
  HITBOX_PADDING,
  type Instant,
  Transform,
  useHandleHitbox,
  usePathHitbox,
  useSelectable,
  useSharedMovable,
} from '../machinery';

type ArrowPoints = {
  linePoints: readonly Point[];
  /** Of the head: from one side over the tip to the other. */
  trianglePoints: readonly Point[];
};

type ArrowStorage = {
  /** The place of the tail. */
  transform: Transform;
  /** The tip, relative to the tail. */
  arrowHead: Instant;
  /**
   * The same lines as in `pathPoints`, for readers on this thread: the hitbox and the export. Both
   * are replaced together in `updatePoints`.
   */
  points: ArrowPoints;
  pathPoints: SharedValue<ArrowPoints>;
};

type ArrowEvent = { type: 'apply'; position: Point; arrowHead: Point };

/**
 * The tail is the origin of the element's own coordinates. It is also the first value of the tip,
 * so a new arrow has no length.
 */
const TAIL: Point = { x: 0, y: 0 };
const noPoints: ArrowPoints = { linePoints: [], trianglePoints: [] };

/** By how much the shaft ends before the tip, which would be blunt with it. */
const GAP = 2;

/** Points at something. */
export class Arrow extends Replayable<ArrowStorage> {
  static readonly toolName = 'arrow';
  static readonly Render = ArrowElement;

  /** From the tip back to the middle between the head's ends, thinnest arrow first. */
  static readonly DISTANCES_FROM_END = [20, 25, 32];
  /** From there to each end. */
  static readonly BASE_LENGTHS = [14, 16, 20];

  static override initializeStorage(): ArrowStorage {
    return {
      transform: Transform.getSharedDefaultTransform(),
      arrowHead: createInstant(TAIL),
      points: noPoints,
      pathPoints: makeMutable(noPoints),
    };
  }

  updatePoints(): void {
    // Walks back from the tip along the arrow's direction, then sideways to both ends of the head.
    // With the tip at (100, 0) and size class 0 the angle is 0, the middle is (80, 0), the ends
    // are (80, 14) and (80, -14), and the shaft stops at (98, 0).
    const { arrowHead, strokeWidth, pathPoints } = this.storage;
    const tip = arrowHead.value;
    // For a tip that lies on the tail this is 0, not NaN: the head then points to the right.
    const angle = Math.atan2(tip.y, tip.x);
    const size = getSizeClass(strokeWidth);
    const length = Arrow.DISTANCES_FROM_END[size] ?? 0;
    const base = Arrow.BASE_LENGTHS[size] ?? 0;
    const go = (from: Point, distance: number, direction: number): Point => ({
      x: from.x + distance * Math.cos(direction),
      y: from.y + distance * Math.sin(direction),
    });
    const middle = go(tip, -length, angle);
    const [left, right] = [go(middle, base, angle + Math.PI / 2), go(middle, base, angle - Math.PI / 2)];
    this.storage.points = { linePoints: [TAIL, go(tip, -GAP, angle)], trianglePoints: [left, tip, right] };
    pathPoints.set(this.storage.points);
  }

  override onTouchStart(x: number, y: number): void {
    // The place has to be set first, because `onTouch` subtracts it. A touch that starts at (50,
    // 40) gives the tip (0, 0), and a move to (150, 40) makes it (100, 0).
    this.storage.transform.setPosition({ x, y });
    this.onTouch(x, y);
  }

  override onTouch(x: number, y: number): void {
    const { position } = this.storage.transform;
    this.storage.arrowHead.set({ x: x - position.x, y: y - position.y });
    this.updatePoints();
  }

  override onTouchEnd(): void {
    this.apply();
  }

  apply(): void {
    const { transform, arrowHead } = this.storage;
    // Both points are sent even if one of them alone has moved, so `play` can place the arrow from
    // this single event.
    this.publish({ type: 'apply', position: transform.position, arrowHead: arrowHead.value });
  }

  override play(event: ArrowEvent): void {
    if (event.type === 'apply') {
      this.storage.arrowHead.set(event.arrowHead);
      this.storage.transform.setPosition(event.position);
    }
    // Another width makes another head.
    this.updatePoints();
  }

  override toDeclarative(canvas: DrawCommand[], scale: number): void {
    // The points are relative to the tail, and `drawLine` adds the place before it scales. The
    // head is an open line of three points, so its base stays undrawn.
    const { points, transform, color, strokeWidth } = this.storage;
    const details = { color, strokeWidth, position: transform.position, scale };
    drawLine(canvas, points.linePoints, details);
    drawLine(canvas, points.trianglePoints, details);
  }

  moveTail(dx: number, dy: number): void {
    // With the tail at (50, 40) and the tip at (100, 0), the arrow points at (150, 40). Moved by
    // (10, 5), the tail is at (60, 45) and the tip becomes (90, -5), which is still (150, 40).
    const { transform } = this.storage;
    transform.setPosition(addPoints(transform.position, { x: dx, y: dy }));
    // The tip stays where it is on the photo.
    this.moveTip(-dx, -dy);
  }

  moveTip(dx: number, dy: number): void {
    const { arrowHead } = this.storage;
    arrowHead.set(addPoints(arrowHead.value, { x: dx, y: dy }));
    this.updatePoints();
  }
}

type SegmentProps = RenderDetails & {
  pathPoints: SharedValue<ArrowPoints>;
  part: keyof ArrowPoints;
  /** Index of its first point. */
  start: number;
};

/** A straight line with round ends. */
function Segment({ pathPoints, part, start, color, strokeWidth }: SegmentProps) {
  // A view turns around its middle, so the unturned bar is first centred on the middle between the
  // two points. It is longer than their distance by one stroke width, since each round end reaches
  // half of that beyond its point. From (0, 0) to (98, 0) with a stroke of 4 the width is 102 and
  // both translations are -2.
  const style = useAnimatedStyle(() => {
    const points = pathPoints.get()[part];
    const [from, to] = [points[start], points[start + 1]];
    // Before the first `updatePoints` the lists are empty, and the bar has no width.
    if (!from || !to) return { width: 0, transform: [] };
    const [x, y] = [to.x - from.x, to.y - from.y];
    const width = Math.hypot(x, y) + strokeWidth;
    return {
      width,
      transform: [
        { translateX: (from.x + to.x - width) / 2 },
        { translateY: (from.y + to.y - strokeWidth) / 2 },
        { rotateZ: `${Math.atan2(y, x)}rad` },
      ],
    };
  });
  const line = {
    position: 'absolute',
    height: strokeWidth,
    borderRadius: strokeWidth / 2,
    backgroundColor: color,
  } as const;
  return <Animated.View style={[line, style]} />;
}

function ArrowElement({ engine, instance }: ElementProps<Arrow>) {
  const { id, storage } = instance;
  const { transform, arrowHead, points, pathPoints, color, strokeWidth } = storage;
  const details = { pathPoints, color, strokeWidth };
  // As one path this also has a stretch from the end of the shaft to the first end of the head,
  // which can be touched too. It is read at render, whereas the segments below follow `pathPoints`
  // at once.
  const body = [...points.linePoints, ...points.trianglePoints];
  const onEnd = () => instance.apply();
  useSelectable(usePathHitbox(id, transform, body, HITBOX_PADDING, HITBOX_PADDING), {
    select: () => engine.select(id),
    onMove: useSharedMovable(transform),
    onEnd,
  });
  // Handles have a higher priority than the path. Where both are hit, a drag on the selected arrow
  // therefore moves one end instead of the whole.
  useSelectable(useHandleHitbox(id, transform, TAIL), { onMove: (dx, dy) => instance.moveTail(dx, dy), onEnd });
  useSelectable(useHandleHitbox(id, transform, arrowHead.value), {
    onMove: (dx, dy) => instance.moveTip(dx, dy),
    onEnd,
  });
  return (
    <ElementGroup transform={transform}>
      <Segment {...details} part="linePoints" start={0} />
      <Segment {...details} part="trianglePoints" start={0} />
      <Segment {...details} part="trianglePoints" start={1} />
      {engine.selectedId === id && (
        <>
          <Handle position={TAIL} />
          <Handle position={arrowHead.sharedValue} />
        </>
      )}
    </ElementGroup>
  );
}
