import type { ZoomBoundaries } from '../../characteristics';

/** The zoom factors that one pill stands for. Only the last of several ranges includes its upper end. */
export type ZoomRange = { readonly range: readonly [number, number]; readonly method: 'exclusive' | 'inclusive' };

/** From here on, times the neutral zoom, things are seen from near. */
const NEAR = 3;
/** So little beyond that isn't worth a pill. */
const LEAST_LAST_RANGE = 2;

export function getAvailableZoomRanges({ minZoom, neutralZoom, maxZoom }: ZoomBoundaries): ZoomRange[] {
  const near = Math.min(maxZoom, NEAR * neutralZoom);
  const isNearTheEnd = maxZoom <= near + LEAST_LAST_RANGE;
  const ranges: ZoomRange['range'][] = [[neutralZoom, isNearTheEnd ? maxZoom : near]];
  if (minZoom !== neutralZoom) ranges.unshift([minZoom, neutralZoom]);
  if (!isNearTheEnd) ranges.push([near, maxZoom]);
  return ranges.map((range, index) => ({ range, method: index === ranges.length - 1 ? 'inclusive' : 'exclusive' }));
}

export function isValueInZoomRange(value: number, { range: [low, high], method }: ZoomRange): boolean {
  'worklet';
  return value >= low && (method === 'inclusive' ? value <= high : value < high);
}

/** Users count from the neutral zoom, whatever factor the camera gives it. */
export const interpolateZoomForDisplay =
  ({ neutralZoom }: ZoomBoundaries) =>
  (zoom: number): number => {
    'worklet';
    return zoom / neutralZoom;
  };

/** Three times 1.4, divided by it, is a little less than three. */
const ROUNDING_ERROR = 1e-6;

/** Never more than there is: 2.97 is "2.9x". */
export function getZoomDisplayValue(value: number): string {
  'worklet';
  return `${(Math.floor(value * 10 + ROUNDING_ERROR) / 10).toFixed(1)}x`;
}
