/*
 * Checks the search for places with the network, the time zone and the back end's reverse
 * geocoding mocked. `answer` sets the body that requests get from then on and starts a new list of
 * the addresses requested. The cases cover which result is chosen, how often a time zone is looked
 * up, which failures reach the caller and when coordinates count as different.
 */
import { HttpError } from '../backend/errors';
import { formatAddress } from '../runtime/helpers';
import {
  areGeoCoordinatesDifferent,
  fetchPlaceSuggestions,
  Geocoding,
  GoogleGeocoding,
  getDeviceTimeZoneGeoLocation,
} from '.';

/**
 * Jest lets a mock factory refer to outer variables only if their names begin with "mock". It is
 * read at each call, so a test can set it late.
 */
let mockTimeZone = '';
jest.mock('../runtime/device', () => ({
  ...jest.requireActual('../runtime/device'),
  getDeviceTimeZone: () => mockTimeZone,
}));
const mockReverseGeocode = jest.fn();
// The wrapping function puts off reading `mockReverseGeocode` until a call, because Jest moves
// `jest.mock` above the constant.
jest.mock('../backend/api', () => ({ Api: { reverseGeocode: (payload: unknown) => mockReverseGeocode(payload) } }));

const result = (name: string) => ({
  address_components: [{ long_name: name }],
  formatted_address: `${name}, Paris`,
  place_id: `id of ${name}`,
  geometry: { location: { lat: 48.85, lng: 2.35 } },
});
const here = { latitude: 48.85, longitude: 2.35 };

let asked: URL[];
function answer(body: object): void {
  asked = [];
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (input) => {
    // The base lets a relative address parse too; a complete one ignores it.
    asked.push(new URL(String(input), 'http://localhost'));
    return Response.json(body);
  });
}

beforeEach(() => {
  // The failures under test are caught and logged by the code, which would clutter the output.
  jest.spyOn(console, 'error').mockImplementation();
});

// The refused answer lists a usable result on purpose: the case would fail if the status were
// ignored.
test.each<[string, object, object | undefined]>([
  [
    'a road without a name is passed over',
    { status: 'OK', results: [result('Unnamed Road'), result('Quai X')] },
    { coords: here, address: { description: 'Quai X, Paris', googlePlaceId: 'id of Quai X' } },
  ],
  ['nothing but such roads is nothing', { status: 'OK', results: [result('Unnamed Road')] }, undefined],
  ['a refusal counts, whatever it lists', { status: 'REQUEST_DENIED', results: [result('Quai X')] }, undefined],
])('of the places for an address, %s', async (_, body, expected) => {
  answer(body);
  expect(await GoogleGeocoding.getGeolocationFromAddress('Quai X')).toEqual(expected);
});

// Only the part after the first slash is searched for, so three parts give the middle one. "UTC"
// has no such part and sends no request.
test.each<[string, string | undefined]>([
  ['Europe/Paris', 'Paris'],
  ['America/Port_of_Spain', 'Port of Spain'],
  ['America/Argentina/Buenos_Aires', 'Argentina'],
  ['UTC', undefined],
])('a phone in the time zone %s looks for its city once', async (timeZone, city) => {
  answer({ status: 'ZERO_RESULTS' });
  mockTimeZone = timeZone;
  // The lookup is kept in a variable of the module. A fresh copy for each case stops the first
  // city from serving the others, and the two calls inside share one copy.
  await jest.isolateModulesAsync(async () => {
    const { getDeviceTimeZoneGeoLocation }: typeof import('./timeZone') = require('./timeZone');
    await getDeviceTimeZoneGeoLocation();
    await getDeviceTimeZoneGeoLocation();
  });
  expect(asked.map(({ searchParams }) => searchParams.get('address'))).toEqual(city ? [city] : []);
});

test('a phone that started without network looks for its city again', async () => {
  mockTimeZone = 'Europe/Paris';
  jest.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('no network'));
  // The rejection also clears the kept lookup, which is why the second call below asks again.
  await expect(getDeviceTimeZoneGeoLocation()).rejects.toThrow();
  answer({ status: 'OK', results: [result('Paris')] });
  expect(await getDeviceTimeZoneGeoLocation()).toMatchObject({ coords: here });
});

test('a search that is refused is not a place that does not exist', async () => {
  answer({ status: 'ZERO_RESULTS', predictions: [] });
  expect(await fetchPlaceSuggestions('Quai X')).toEqual([]);
  // Both bodies have an empty list, so only the status can make this one throw.
  answer({ status: 'OVER_QUERY_LIMIT', predictions: [] });
  await expect(fetchPlaceSuggestions('Quai X')).rejects.toThrow();
});

test('a place that nobody can name is still a place', async () => {
  mockReverseGeocode.mockRejectedValueOnce(new HttpError(500, 'Broken'));
  const place = await Geocoding.getGeolocationFromCoordinates(here, 'fr-FR');
  expect(place).toEqual({ coords: here });
  expect(formatAddress(place)).toBe('48.85, 2.35');
});

// Coordinates are compared as text with six decimals: 1.0000001 and 1.0000004 both become
// 1.000000, while 1.0000016 becomes 1.000002.
test.each<[string, [number, number] | undefined, [number, number] | undefined, boolean]>([
  ['nowhere and nowhere', undefined, undefined, false],
  ['nowhere and somewhere', undefined, [1, 2], true],
  ['what reads the same', [1.0000001, 2], [1.0000004, 2], false],
  ['another latitude', [1.0000004, 2], [1.0000016, 2], true],
  ['another longitude', [1, 2], [1, 2.000002], true],
])('%s', (_, one, other, expected) => {
  const [first, second] = [one, other].map((pair) => pair && { latitude: pair[0], longitude: pair[1] });
  expect(areGeoCoordinatesDifferent(first, second)).toBe(expected);
});
