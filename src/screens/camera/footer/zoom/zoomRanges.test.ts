/*
 * Checks how a lens's zoom boundaries are split into ranges, what each pill shows at rest and that
 * the ranges neither overlap nor leave gaps at their ends. Each case writes its expected ranges as
 * one string, so that a wrong bound or bracket shows up in the same comparison.
 */
import {
  getAvailableZoomRanges,
  getZoomDisplayValue,
  interpolateZoomForDisplay,
  isValueInZoomRange,
} from './zoomRanges';

/** As in "[1, 3) [3, 30]", which says which ends belong to a range, and as the pills show them. */
test.each([
  [1, 1, 30, '[1, 3) [3, 30]', '1.0x 3.0x'],
  [1, 2, 30, '[1, 2) [2, 6) [6, 30]', '0.5x 1.0x 3.0x'],
  [1, 1, 5, '[1, 5]', '1.0x'],
  [1, 1, 5.5, '[1, 3) [3, 5.5]', '1.0x 3.0x'],
  [1, 2, 8, '[1, 2) [2, 8]', '0.5x 1.0x'],
  [1, 2, 8.5, '[1, 2) [2, 6) [6, 8.5]', '0.5x 1.0x 3.0x'],
  [1.4, 1.4, 14, '[1.4, 4.199999999999999) [4.199999999999999, 14]', '1.0x 3.0x'],
])('a lens from %s over %s to %s has the ranges %s', (minZoom, neutralZoom, maxZoom, written, texts) => {
  const boundaries = { minZoom, neutralZoom, maxZoom };
  // For 1, 2 and 8 the near range would begin at 3 * 2 = 6. As 8 is no more than 6 + 2, it gets no
  // pill of its own; with 8.5 it does.
  const ranges = getAvailableZoomRanges(boundaries);
  const write = ({ range, method }: (typeof ranges)[number]) =>
    `[${range.join(', ')}${method === 'inclusive' ? ']' : ')'}`;
  expect(ranges.map(write).join(' ')).toBe(written);

  const toDisplayed = interpolateZoomForDisplay(boundaries);
  expect(ranges.map(({ range: [low] }) => getZoomDisplayValue(toDisplayed(low))).join(' ')).toBe(texts);
  // Every zoom belongs to exactly one pill.
  for (const zoom of [minZoom, neutralZoom, ...ranges.map(({ range: [, high] }) => high)])
    expect(ranges.filter((range) => isValueInZoomRange(zoom, range))).toHaveLength(1);
});

// 2.97 times ten is 29.7, cut down to 29, where rounding would give "3.0x".
test('a zoom is never shown as nearer than it is', () => {
  expect(getZoomDisplayValue(2.97)).toBe('2.9x');
});
