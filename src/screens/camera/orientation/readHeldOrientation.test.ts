/*
 * Checks which orientation is read from gravity at angles on both sides of the limits, and in the
 * gaps between them.
 */
import { readHeldOrientation } from './readHeldOrientation';

/** Gravity of a phone that was lifted by its top edge, then turned about its long side. */
const hold = (pitch: number, roll: number) => {
  // A pitch of 50 with no roll gives y ≈ 0.77 and z ≈ 0.64, a vector of length 1.
  const [up, turn] = [(pitch * Math.PI) / 180, (roll * Math.PI) / 180];
  return { x: Math.cos(up) * Math.sin(turn), y: Math.sin(up), z: Math.cos(up) * Math.cos(turn) };
};

// A lift of 30 degrees falls between flat, which ends at 25, and upright, which begins at 45.
test.each([
  ['flat on its back', 0, 0, 'PORTRAIT'],
  ['flat on its face', 0, 180, 'PORTRAIT'],
  ['upright', 90, 0, 'PORTRAIT'],
  ['on its head', -90, 0, 'PORTRAIT'],
  ['lifted a little', 30, 0, undefined],
  ['lifted from the table', 50, 0, 'PORTRAIT'],
  ['tilted to a side a little', 0, 30, undefined],
  ['tilted to the left', 0, 50, 'LANDSCAPE-LEFT'],
  ['tilted to the right', 0, -50, 'LANDSCAPE-RIGHT'],
  ['tilted past upright', 0, 140, undefined],
])('a phone %s', (_, pitch, roll, expected) => {
  expect(readHeldOrientation(hold(pitch, roll))).toBe(expected);
});
