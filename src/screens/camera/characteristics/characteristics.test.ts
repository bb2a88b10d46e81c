/*
 * Checks the pure helpers for ratios, zoom limits and cycling buttons, without drawing anything.
 */
import { chooseFormat, getAvailableAspectRatioLabelsForCameraDevice, reduceRatio } from './aspectRatios';
import { cycleAspectRatio, cycleCameraPosition, cycleFlashMode } from './cycles';
import { makeCameraDevice } from './makeCameraDevice';
import { getClampedZoomBoundaries } from './selection';

// Only an exact "8:5" is renamed to "16:10", so the upright 1600 by 2560 stays "5:8". For 4624 by
// 3472 the common divisor is 16, which gives 289:217.
test.each([
  [4032, 3024, '4:3'],
  [1080, 1920, '9:16'],
  [2560, 1600, '16:10'],
  [1600, 2560, '5:8'],
  [3000, 3000, '1:1'],
  [4624, 3472, '289:217'],
])('a photo of %i by %i is %s', (width, height, ratio) => {
  expect(reduceRatio(width, height)).toBe(ratio);
});

// The 4624 by 3472 photos are the largest, but 289:217 isn't an allowed label, so they are neither
// offered nor chosen here. 16:9 comes first because 1920 by 1080 precedes 4032 by 3024.
test('a camera offers its ratios in its own order, and takes the largest photos of the chosen one', () => {
  const sizes = [
    [4624, 3472],
    [1920, 1080],
    [4032, 3024],
    [3840, 2160],
    [640, 480],
  ] as const;
  const formats = sizes.map(([photoWidth, photoHeight]) => ({ photoWidth, photoHeight }));
  const device = makeCameraDevice('back', { formats });
  expect(getAvailableAspectRatioLabelsForCameraDevice(device)).toEqual(['16:9', '4:3']);
  expect(chooseFormat(device, 16 / 9)).toEqual({ photoWidth: 3840, photoHeight: 2160 });
  expect(chooseFormat(device, 4 / 3)).toEqual({ photoWidth: 4032, photoHeight: 3024 });
});

test('zooming ends where nothing more can be seen', () => {
  const boundaries = { minZoom: 0.6, maxZoom: 100, neutralZoom: 1 };
  expect(getClampedZoomBoundaries(boundaries)).toEqual({ ...boundaries, maxZoom: 30 });
});

test('buttons go round through what there is', () => {
  expect(cycleCameraPosition(['back', 'front'], 'front')).toBe('back');
  // A value that isn't listed has index -1, and -1 + 1 leads to the first entry. An empty list
  // keeps the current value.
  expect(cycleAspectRatio(['4:3'], '16:9')).toBe('4:3');
  expect(cycleAspectRatio([], '16:9')).toBe('16:9');
  expect((['off', 'on', 'auto'] as const).map(cycleFlashMode)).toEqual(['on', 'auto', 'off']);
});
