/*
 * Checks the orientation for typical readings of gravity. Leaning back, z takes 6.9 of about 9.8,
 * a share of 0.71 and below the limit of 0.87, so the phone still counts as upright.
 */
import { readOrientation } from './readOrientation';

test.each([
  ['upright', { x: 0, y: 9.8, z: 0 }, 'PORTRAIT'],
  ['upright, leaning back in a hand', { x: -0.5, y: 6.9, z: 6.9 }, 'PORTRAIT'],
  ['on its head', { x: 0, y: -9.8, z: 0 }, 'PORTRAIT-UPSIDEDOWN'],
  ['on its left side', { x: 9.8, y: -0.3, z: 0 }, 'LANDSCAPE-LEFT'],
  ['on its right side', { x: -9.8, y: -0.3, z: 0 }, 'LANDSCAPE-RIGHT'],
  ['flat on a table', { x: -0.4, y: 0.2, z: 9.8 }, undefined],
  ['not felt yet', { x: 0, y: 0, z: 0 }, undefined],
])('a phone %s', (_, gravity, expected) => {
  expect(readOrientation(gravity)).toBe(expected);
});
