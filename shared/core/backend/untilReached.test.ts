/*
 * Checks that `untilReached` sits out a missing network without trying on, and goes on once one is
 * reported. The mocked network has two sides that must agree: the state that `read` gives and the
 * listeners that wait for a report. `reach` changes both.
 */
import { NetworkError } from './errors';
import { untilReached } from './untilReached';

const HOUR = 3_600_000;
let mockUserId = 'ann';
let mockIsReachable = false;
const mockListeners = new Set<(report: object) => void>();
jest.mock('platform/identity', () => ({ identity: { currentIdentity: () => ({ uid: mockUserId }) } }));
jest.mock('platform/network', () => ({
  reachability: {
    read: async () => ({ isInternetReachable: mockIsReachable }),
    onReport(listener: (report: object) => void) {
      mockListeners.add(listener);
      return () => mockListeners.delete(listener);
    },
  },
}));

const lost = new NetworkError('lost', { path: '', elapsedDurationMs: 0, cause: undefined });

function reach(): void {
  // Set before the listeners hear of it, because the call made next looks at this flag to decide
  // whether it succeeds.
  mockIsReachable = true;
  for (const listener of mockListeners) listener({ isInternetReachable: true });
}

beforeEach(() => {
  jest.useFakeTimers();
  mockUserId = 'ann';
  mockIsReachable = false;
});
afterEach(() => {
  jest.useRealTimers();
  // A listener left behind would mean that the wait ended without unsubscribing.
  expect(mockListeners.size).toBe(0);
});

test.each([
  ['is written down', 'ann', 'written'],
  ['is nothing that the next user has written', 'bob', lost],
])('what was written without network %s when there is one again', async (_, nextUserId, outcome) => {
  const ask = jest.fn(async () => {
    if (!mockIsReachable) throw lost;
    return 'written';
  });
  const result = untilReached(ask).catch((error) => error);
  // Far more than the 15 seconds after which `untilAnswered` gives up, so by now the call is
  // waiting for a report. The second hour must add no try.
  await jest.advanceTimersByTimeAsync(HOUR);
  const triesWithoutNetwork = ask.mock.calls.length;
  await jest.advanceTimersByTimeAsync(HOUR);
  expect(ask).toHaveBeenCalledTimes(triesWithoutNetwork);
  mockUserId = nextUserId;
  reach();
  await jest.runAllTimersAsync();
  expect(await result).toBe(outcome);
});

test('a network that only this call does not get through says so', async () => {
  // The network counts as reachable, so there is nothing to wait for and the failure is passed on.
  mockIsReachable = true;
  const result = untilReached(() => Promise.reject(lost)).catch((error) => error);
  await jest.runAllTimersAsync();
  expect(await result).toBe(lost);
});
