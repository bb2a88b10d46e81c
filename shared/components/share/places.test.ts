/*
 * Checks how the two map links end. A described address is used as the search text, and without
 * one the coordinates are, joined by an encoded space.
 */
import { getGoogleLegacyMapsUrlFromCoords, getGoogleMapsUrlFromCoords } from './places';

const coords = { latitude: 48.85, longitude: 2.35 };

test.each([
  [undefined, '48.85%202.35'],
  ['10 Rue X, Paris', '10%20Rue%20X,%20Paris'],
  // Nothing that somebody has written ends the search, or adds to it.
  ['A & B, 4 Rue X #3', 'A%20%26%20B,%204%20Rue%20X%20%233'],
])('the link to a place called %s', (description, query) => {
  expect(getGoogleMapsUrlFromCoords({ coords, address: description ? { description } : undefined })).toMatch(
    new RegExp(`/maps/search/\\?api=1&query=${query}$`),
  );
});

test('the link to bare coordinates', () => {
  // This link joins the coordinates with a plus sign instead.
  expect(getGoogleLegacyMapsUrlFromCoords(coords)).toMatch(/\/maps\?t=k&q=loc:48\.85\+2\.35$/);
});
