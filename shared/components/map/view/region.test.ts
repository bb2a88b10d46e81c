/*
 * Checks the region a map opens with, the zoom that fits given bounds, and the widening of bounds
 * by pixels.
 */
import { type Bounds, expandBoundsByOffsetPixel, getMapZoomFromBounds } from './bounds';
import { estimateInitialRegion, FRANCE_REGION } from './region';
import type { MapMarker } from './types';

const at = (latitude: number, longitude: number) =>
  ({ element: { geolocation: { coords: { latitude, longitude } } } }) as MapMarker;
const region = (latitude: number, longitude: number, latitudeDelta: number, longitudeDelta = latitudeDelta) => ({
  latitude,
  longitude,
  latitudeDelta,
  longitudeDelta,
});

// The deltas are the span of the markers times 1.3: one degree gives 1.3, and from -179 to 179 it
// is 358 × 1.3 = 465.4.
test.each([
  ['two markers', [at(48, 2), at(49, 3)], undefined, region(48.5, 2.5, 1.3)],
  ['one marker', [at(48, 2)], undefined, region(48, 2, 0)],
  ['both sides of the date line', [at(0, -179), at(0, 179)], undefined, region(0, 0, 0, 465.4)],
  ['a centre', [at(48, 2), at(49, 3)], { latitude: 10, longitude: 20 }, region(10, 20, 0.000001)],
  ['nothing', [], undefined, FRANCE_REGION],
])('a map of %s opens there', (_case, markers, center, expected) => {
  const { latitudeDelta, longitudeDelta, ...middle } = estimateInitialRegion(markers, center);
  expect(middle).toEqual({ latitude: expected.latitude, longitude: expected.longitude });
  expect(latitudeDelta).toBeCloseTo(expected.latitudeDelta);
  expect(longitudeDelta).toBeCloseTo(expected.longitudeDelta);
});

const phone = { width: 400, height: 800 };
// For the region, the width decides: log2(400 × 360 / 256) is 9.14, while the height would allow
// about 9.54. A point has no span, so its infinite zoom is cut to 20. An empty map divides zero by
// zero, and NaN becomes the minimum, 3.
test.each<[string, Bounds, typeof phone, number]>([
  ['a region', [2, 48, 3, 49], phone, 9.14],
  ['a point', [2, 48, 2, 48], phone, 20],
  ['the world', [-180, -85, 180, 85], phone, 3],
  ['nothing in no map', [2, 48, 2, 48], { width: 0, height: 0 }, 3],
])('the zoom that shows %s', (_case, bounds, size, zoom) => {
  expect(getMapZoomFromBounds(bounds, size)).toBeCloseTo(zoom, 2);
});

test('markers reach into the map from outside', () => {
  // One degree over 100 pixels makes 39 pixels 0.39 degrees. The array itself is changed, and the
  // north stays at 1 without a top margin.
  const bounds: Bounds = [0, 0, 1, 1];
  expandBoundsByOffsetPixel(bounds, { width: 100, height: 100 }, { left: 39, right: 39, bottom: 86 });
  expect(bounds).toEqual([-0.39, -0.86, 1.3900000000000001, 1]);
});
