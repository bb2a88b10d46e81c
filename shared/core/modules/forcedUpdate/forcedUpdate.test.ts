/*
 * Checks when a version of the app is too old to go on, and what the alert about it does. Device,
 * links, alerts and backend are mocked, while the English texts are the real ones. Each test sets
 * the limits that the backend answers with, then calls `shouldForceUpdate` or
 * `displayUpdateAlert`.
 */
import type { Alert } from 'platform/alerts/contract';
import { device } from 'platform/device';
import { displayUpdateAlert, shouldForceUpdate } from '.';

/**
 * Jest moves the `jest.mock` calls above these constants and lets their factories name only outer
 * variables that begin with "mock". The arrow functions in the factories read them when called,
 * not before they exist.
 */
const mockGetLimits = jest.fn<Promise<object>, [payload: object]>();
const mockOpen = jest.fn<Promise<void>, [url: string]>();
const mockEnd = jest.fn();
const mockShow = jest.fn((_alert: Alert) => mockEnd);
jest.mock('platform/device', () => ({ device: { getLanguage: () => 'en-GB' } }));
jest.mock('platform/links', () => ({ links: { open: (url: string) => mockOpen(url) } }));
jest.mock('platform/alerts', () => ({ alerts: { show: (alert: Alert) => mockShow(alert) } }));
jest.mock('../../localisation/resources', () => ({
  i18nResources: { 'en-GB': { load: async () => jest.requireActual('../../localisation/tables/en.json') } },
}));
jest.mock('../../backend/api', () => ({ Api: { getLimitVersion: (payload: object) => mockGetLimits(payload) } }));

beforeEach(() => {
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(console, 'error').mockImplementation();
  // Sets the device back, since the table below also runs as iOS and with other versions.
  Object.assign(device, { operatingSystem: 'android', version: '3.12.0' });
});

// The limit itself is still too old: 3.12 equals 3.12.0 and is forced, 3.12.1 is not. Parts
// compare as numbers, so 3.12.0 is above 3.9.9. A limit like "3.12.0-beta", or one for the other
// system only, forces nobody.
test.each([
  ['android', '3.12.0', { versionLimitAndroid: '3.9.9' }, false],
  ['android', '3.12', { versionLimitAndroid: '3.12.0' }, true],
  ['android', '3.12.1', { versionLimitAndroid: '3.12' }, false],
  ['android', '3.11.0', { versionLimitAndroid: '3.12.0-beta' }, false],
  ['android', '3.11.0', { versionLimitIos: '9' }, false],
  ['ios', '3.11.0', { versionLimitIos: '4', versionLimitAndroid: '1' }, true],
])('on %s, %s has to be updated under the limits %j: %s', async (operatingSystem, version, limits, isForced) => {
  Object.assign(device, { operatingSystem, version });
  mockGetLimits.mockResolvedValue(limits);
  expect(await shouldForceUpdate()).toBe(isForced);
  expect(mockGetLimits).toHaveBeenCalledWith({ platform: operatingSystem, version });
});

test('nobody is kept out by a check that fails', async () => {
  mockGetLimits.mockRejectedValue(new Error('no network'));
  await displayUpdateAlert();
  expect(mockShow).not.toHaveBeenCalled();
});

test('the alert leads to the store, or to its page on the web', async () => {
  mockGetLimits.mockResolvedValue({ versionLimitAndroid: '4' });
  // The first link fails and the second opens, which makes the button fall back from the store to
  // the web page.
  mockOpen.mockRejectedValueOnce(new Error('no store')).mockResolvedValueOnce();
  await displayUpdateAlert();
  const [alert] = mockShow.mock.calls[0] ?? [];
  expect(alert).toMatchObject({ title: 'Update Zelfor', buttons: [{ text: 'Update', style: 'cancel' }] });
  alert?.buttons[0]?.onPress?.();
  // Pressing the button returns before the links are tried, so the failed attempt and the one
  // after it need a turn of the event loop.
  await new Promise(setImmediate);
  expect(mockOpen.mock.calls).toEqual([
    [expect.stringMatching(/^market:/)],
    [expect.stringMatching(/^https:\/\/play\.google/)],
  ]);
  // The next check may find it still open.
  await displayUpdateAlert();
  // Showing an alert returns the function that ends it. The second check calls the one from the
  // first, so two alerts don't stand on top of each other.
  expect(mockEnd).toHaveBeenCalledTimes(1);
});
