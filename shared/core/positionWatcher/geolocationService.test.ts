/*
 * Drives the service with a mocked permission, a mocked location source and fake timers.
 * `mockReport` holds the callbacks of the running watch and is undefined once that has stopped, so
 * it serves both to move the phone and to show that the watch is over. Each test starts with a new
 * service that is permitted and watching but has no position yet.
 */
import type { Position } from 'platform/location';
import { GeolocationService } from '.';

/**
 * Jest lifts the mock factories above the imports and lets them refer to outer variables whose
 * names begin with `mock`.
 */
let mockStatus = 'granted';
let mockReport: { onPosition(position: Position): void; onError(error: unknown): void } | undefined;
jest.mock('platform/permissions', () => ({ devicePermissions: { statusOf: async () => mockStatus } }));
jest.mock('platform/location', () => ({
  deviceLocation: {
    async watch(onPosition: never, onError: never) {
      mockReport = { onPosition, onError };
      return () => {
        mockReport = undefined;
      };
    },
  },
}));

const wall = { latitude: 48.1, longitude: 2.1 };
const crane = { latitude: 48.2, longitude: 2.2 };
let service: GeolocationService;

const moveTo = (coords: Position['coords']) => mockReport?.onPosition({ coords });
const pass = (milliseconds: number) => jest.advanceTimersByTimeAsync(milliseconds);
/** A photo that is published this much later. */
async function takePhoto(milliseconds: number) {
  const id = service.getWatchedPositionRequestId();
  // The request's timeout starts with its id, so the clock has to move before the answer is
  // awaited, or the await could hang.
  await pass(milliseconds);
  return service.resolveWatchedPositionRequestId(id);
}

beforeEach(async () => {
  jest.useFakeTimers();
  for (const method of ['error', 'warn'] as const) jest.spyOn(console, method).mockImplementation();
  mockStatus = 'granted';
  service = new GeolocationService();
  await service.watchGeolocation();
});
afterEach(() => service.unwatchGeolocation());

test('a photo bears the place where it was taken, and gives it away once', async () => {
  const first = service.getWatchedPositionRequestId();
  await pass(2000);
  moveTo(wall);
  // Made while the wall is the last known place, so the crane, reported before it is resolved,
  // must not show.
  const second = service.getWatchedPositionRequestId();
  await pass(2000);
  moveTo(crane);
  expect(await service.resolveWatchedPositionRequestId(first)).toEqual(wall);
  expect(await service.resolveWatchedPositionRequestId(second)).toEqual(wall);
  expect(await service.resolveWatchedPositionRequestId(second)).toBeUndefined();
});

test.each<[string, () => unknown]>([
  ['the phone finds no position', () => {}],
  ['it fails', () => mockReport?.onError(new Error('No signal'))],
  ['it stands nowhere', () => moveTo({ latitude: 0, longitude: 0 })],
])('a photo has no place when %s', async (_, happen) => {
  happen();
  expect(await takePhoto(GeolocationService.TIMEOUT_TO_RESOLVE_REQUEST_GEOLOCATION)).toBeUndefined();
});

// The limit is 120 seconds: a pause of 10 is within it, one of 600 is not.
test.each<[string, typeof wall | undefined, { pause: number; status?: string }]>([
  ['is still good a moment later', wall, { pause: 10_000 }],
  ['is no longer where people are after a while', undefined, { pause: 10 * 60_000 }],
  ['is not used once they forbid it', undefined, { pause: 0, status: 'blocked' }],
])('the last position of an earlier watch %s', async (_, expected, { pause, status = 'granted' }) => {
  moveTo(wall);
  await service.unwatchGeolocation();
  mockStatus = status;
  await pass(pause);
  await service.watchGeolocation();
  expect(await takePhoto(GeolocationService.TIMEOUT_TO_RESOLVE_REQUEST_GEOLOCATION)).toEqual(expected);
});

test('whoever stops the watch while it starts has stopped it', async () => {
  await service.unwatchGeolocation();
  // Not awaited, so the stop arrives while the start is still asking for permission.
  const starting = service.watchGeolocation();
  await service.unwatchGeolocation();
  await starting;
  expect(mockReport).toBeUndefined();
});

test('the watch lasts as long as anybody needs it', async () => {
  // The second user, after the one in `beforeEach`: the first stop leaves one, the next none.
  await service.watchGeolocation();
  await service.unwatchGeolocation();
  moveTo(crane);
  expect(await takePhoto(0)).toEqual(crane);
  await service.unwatchGeolocation();
  expect(mockReport).toBeUndefined();
});
