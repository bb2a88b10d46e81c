/*
 * Pins down which texts count as coordinates: the separators that are taken, the limits of 90 and
 * 180, which still belong, and no second try after a bad pair.
 */
import { checkForCoordinates } from './checkForCoordinates';

test.each<[string, [number, number] | undefined]>([
  ['45.5,-73.6', [45.5, -73.6]],
  ['45.5, -73.6', [45.5, -73.6]],
  ['45.5+-73.6', [45.5, -73.6]],
  ['at +90, 180 exactly', [90, 180]],
  ['45.5 , -73.6', undefined],
  ['45.5; -73.6', undefined],
  ['95, 2', undefined],
  ['45, -190', undefined],
  // Only the first pair counts.
  ['95, 2 or 45, 2', undefined],
  ['14 rue des Tanneurs', undefined],
])('%s', (text, pair) => {
  expect(checkForCoordinates(text)).toEqual(pair && { latitude: pair[0], longitude: pair[1] });
});
