import type { ZoomBoundaries } from '../../characteristics';

/** Where the finger was when its drag began, and what the zoom was. */
export type DragZoomContext = {
  /** In points from the top of the screen. */
  readonly startY: number;
  /** How far the finger would have come already, had the zoom been changed by this drag. */
  readonly offsetY: number;
  /** A film that began below the neutral zoom may go back there. */
  readonly overrideMinZoom: number;
};

/** At this share of `startY` the camera sees as near as it can. */
const Y_FOR_FULL_ZOOM_RATIO = 0.4;

const getFullWay = (startY: number): number => {
  'worklet';
  return startY * (1 - Y_FOR_FULL_ZOOM_RATIO);
};

const clampToUnit = (share: number): number => {
  'worklet';
  return Math.min(1, Math.max(0, share));
};

export function startDragZoom(
  startY: number,
  zoom: number,
  { minZoom, maxZoom, neutralZoom }: ZoomBoundaries,
): DragZoomContext {
  'worklet';
  const share = maxZoom > minZoom ? clampToUnit((zoom - minZoom) / (maxZoom - minZoom)) : 0;
  return {
    startY,
    offsetY: share * getFullWay(startY),
    overrideMinZoom: zoom < neutralZoom ? minZoom : neutralZoom,
  };
}

export function getDragZoom(
  y: number,
  { startY, offsetY, overrideMinZoom }: DragZoomContext,
  { maxZoom }: ZoomBoundaries,
): number {
  'worklet';
  const share = clampToUnit((startY - y + offsetY) / getFullWay(startY));
  return overrideMinZoom + share * (maxZoom - overrideMinZoom);
}
