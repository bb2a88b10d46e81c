/*
 * Checks the arithmetic behind a dragged sheet with plain numbers: what letting go decides, how
 * fast the finger was and how far the sheet has followed it. Times are passed in, so no clock or
 * gesture is needed.
 */
import { addSample, decideRelease, type FingerSample, followFinger, getVelocity } from './release';

// At 1600 the 300 pixels left take 300 / 1600 * 1000 = 187.5 ms. Both limits are exclusive: 1500
// is no flick, and 240 is just 400 * 0.6.
test.each([
  ['a flick takes it out at its own speed', { offset: 100, velocity: 1600 }, { closes: true, duration: 187.5 }],
  ['just too slow for one', { offset: 100, velocity: 1500 }, { closes: false, duration: 100 }],
  ['let go exactly at the limit', { offset: 240, velocity: 0 }, { closes: false, duration: 100 }],
  ['let go beyond it', { offset: 241, velocity: -2000 }, { closes: true, duration: 250 }],
])('a sheet of 400 pixels: %s', (_name, release, decision) => {
  expect(decideRelease({ height: 400, ...release })).toEqual(decision);
});

// Times and places alternate. In the third row the sample at 0 is over 100 ms older than the one
// at 200 and drops out, which leaves -200 pixels in 100 ms.
test.each([
  ['a quick one of two samples', [0, 0, 40, 80], 45, 2000],
  ['one that rested before it let go', [0, 0, 40, 80], 140, 0],
  ['one that turned round', [0, 0, 100, 200, 150, 100, 200, 0], 205, -2000],
  ['a mere touch', [0, 0], 10, 0],
])('the speed of a finger: %s', (_name, timesAndPlaces, now, velocity) => {
  let samples: readonly FingerSample[] = [];
  for (let index = 0; index < timesAndPlaces.length; index += 2) {
    samples = addSample(samples, { at: timesAndPlaces[index] ?? 0, y: timesAndPlaces[index + 1] ?? 0 });
  }
  expect(getVelocity(samples, now)).toBe(velocity);
});

// At 30 the sheet has followed (30 - 12) * 4/3 = 24; at 48 it reaches 36 * 4/3 = 48 and has caught
// up.
test.each([
  ['starts from where it stands', 12, 12, 0],
  ['catches up', 30, 12, 24],
  ['hangs on the point that was touched', 48, 12, 48],
  ['goes no faster back', 2, 12, -10],
  ['waits below the touch of a finger that went up first', 10, -8, 10],
])('a dragged sheet %s', (_name, travel, slop, followed) => {
  expect(followFinger(travel, slop)).toBe(followed);
});
