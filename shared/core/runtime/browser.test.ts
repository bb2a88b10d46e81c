/*
 * Runs the browser helpers with the navigator's language and version replaced for each case.
 * Spying after the import works because the tested functions read both properties on every call,
 * not once at load as the user agent is read.
 */
import { dashEmpty, formatError, generateDashedBorder, getDeviceCountry, isOSKeyModifierPressed } from './browser';

// A region wins over the language: "en-gb" gives GB, not US. "de" has neither a region nor an
// entry of its own, so it ends at FR.
test.each([
  ['de', 'FR'],
  ['en', 'US'],
  ['it', 'IT'],
  ['en-gb', 'GB'],
  ['zh-Hant-TW', 'TW'],
])('whose browser speaks %s is in %s', (language, country) => {
  jest.spyOn(navigator, 'language', 'get').mockReturnValue(language);
  expect(getDeviceCountry()).toBe(country);
});

test.each([
  ['5.0 (Macintosh; Intel Mac OS X 10_15_7)', [true, false]],
  ['5.0 (Windows NT 10.0)', [false, true]],
])('%s: shortcuts go with a key of its own', (version, expected) => {
  jest.spyOn(navigator, 'appVersion', 'get').mockReturnValue(version);
  const events = [
    { metaKey: true, ctrlKey: false },
    { metaKey: false, ctrlKey: true },
  ];
  expect(events.map(isOSKeyModifierPressed)).toEqual(expected);
});

test('texts', () => {
  expect([dashEmpty(''), dashEmpty('a'), formatError('not-found'), formatError('gone')]).toEqual([
    '-',
    'a',
    'NotFound',
    'Gone',
  ]);
});

test('a dashed border is a picture that a browser can read', () => {
  const { backgroundImage } = generateDashedBorder({ borderRadius: 5, strokeColor: '#ff0000', dashArray: [8, 4] });
  // Unwraps the CSS and undoes the percent escapes, so "%23ff0000" reads "#ff0000" again. A bare
  // "#" in the URL would start a fragment and cut the picture off.
  const svg = decodeURIComponent(backgroundImage.replace(/^url\("data:image\/svg\+xml,(.*)"\)$/, '$1'));
  const rectangle = new DOMParser().parseFromString(svg, 'image/svg+xml').querySelector('rect');
  const read = (...names: string[]) => names.map((name) => rectangle?.getAttribute(name));
  expect(read('width', 'rx', 'stroke', 'stroke-dasharray')).toEqual(['100%', '5', '#ff0000', '8, 4']);
});
