/*
 * Checks that a failed send doesn't reach the caller of `trackEvent`, and which text each kind of
 * parameter becomes.
 */
import { productAnalytics } from 'platform/analytics';
import { AnalyticsUtils, trackEvent } from './analytics';

jest.mock('platform/analytics', () => ({ productAnalytics: { track: jest.fn() } }));
afterEach(() => jest.restoreAllMocks());

test('a failed send only reaches the console', async () => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  jest.mocked(productAnalytics.track).mockRejectedValue(new Error('offline'));
  trackEvent({ eventName: 'Create Conversation', room_id: 'r1' });
  expect(productAnalytics.track).toHaveBeenCalledWith('Create Conversation', { room_id: 'r1' });
  // The rejection is handled a microtask later, so the log is still empty right after the call.
  await Promise.resolve();
  expect(log).toHaveBeenCalled();
});

test('parameters become texts', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  expect(AnalyticsUtils.cleanParams({ a: 1, b: true, c: null, d: undefined, e: 'x', f: [1] })).toEqual({
    a: '1',
    b: 'true',
    c: 'NULL',
    d: 'UNDEFINED',
    e: 'x',
    f: 'INVALID_VALUE',
  });
  // For the array alone: null and undefined have texts of their own and pass without a warning.
  expect(warn).toHaveBeenCalledTimes(1);
});
