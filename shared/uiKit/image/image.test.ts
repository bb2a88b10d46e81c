/*
 * Checks which loaded copy counts as nearest to a wanted size, and which key the addresses of a
 * picture share. Both functions are called directly, without rendering.
 */
import { getClosestImage } from './sizes';
import { getRegistryKeyForUrl } from './usePlaceholder';

const square = (side: number) => ({ width: side, height: side });
const ofRatio = (width: number) => ({ width, height: width * 0.75 });
// Sides of 500 and 2000 tie against 1000, as 1 - 500/1000 and 1 - 1000/2000 are both 0.5. The
// winner stands last in both tie rows, so keeping the first would fail.
test.each([
  ['nothing from nothing', [], square(100), true, undefined],
  ['the only one', [square(1)], square(4032), true, square(1)],
  ['the larger of two as near', [square(500), square(2000)], square(1000), true, square(2000)],
  ['or the smaller', [square(2000), square(500)], square(1000), false, square(500)],
  ['the nearest', [ofRatio(256), ofRatio(1600), ofRatio(640)], square(4032), true, ofRatio(1600)],
])('the closest version is %s', (_, versions, wanted, biggerIsBetter, closest) => {
  expect(getClosestImage(versions, wanted, { biggerIsBetter })).toEqual(closest);
});

test.each([
  ['https://a.example/x/photo-thumbnail.jpg?signature=1#2', 'https://a.example/x/photo.jpg'],
  ['https://a.example/x/photo.jpg', 'https://a.example/x/photo.jpg'],
  ['https://a.example/my-thumbnail.d/photo.jpg', 'https://a.example/my-thumbnail.d/photo.jpg'],
  ['/device-files/photo.jpg', undefined],
])('%s is known as %s', (url, key) => expect(getRegistryKeyForUrl(url)).toBe(key));
