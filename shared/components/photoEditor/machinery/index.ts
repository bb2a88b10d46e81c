export {
  type Capture,
  CaptureContext,
  type CaptureRegistry,
  type GestureContext,
  HitboxPriority,
  useCaptureContext,
  useSelectable,
} from './captures';
export { drawLine } from './drawLine';
export { ElementGroup } from './ElementGroup';
export { getRectangleFromLine } from './geometry';
export { Handle } from './Handle';
export { HITBOX_PADDING, useHandleHitbox, useHitbox, usePathHitbox, useRectangleHitbox } from './hitboxes';
export { addPoints, createInstant, type Instant, Transform, useSharedMovable } from './transform';
