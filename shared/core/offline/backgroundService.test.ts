/*
 * Checks when queued tasks are sent, how failed ones are tried again, and how the platform's job
 * is configured and ended. Platform modules are mocked, and the tests report identity and network
 * changes through the callbacks that were registered on import. One task manager and its `send`
 * mock serve all tests, and the signed-in user stays from one test to the next, so their order
 * matters.
 */
import { backgroundJob } from 'platform/backgroundJob';
import { identity } from 'platform/identity';
import { reachability } from 'platform/network';
import { NetworkError } from '../backend/errors';
import { appStart } from '../runtime/appStart';
import { backgroundFeatureLoaders } from './backgroundFeatures';
import { type BackgroundRunResult, backgroundService, TaskResultHelper } from './backgroundService';
import { network } from './network';
import { taskManagerUtils } from './taskManagers';
import { settle } from './testStorage';

jest.mock('platform/backgroundJob', () => ({
  backgroundJob: { status: async () => 2, configure: jest.fn(async () => 2), finish: jest.fn(), stop: jest.fn() },
}));
jest.mock('platform/identity', () => ({ identity: { currentIdentity: jest.fn(), onIdentityChange: jest.fn() } }));
jest.mock('platform/network', () => ({ reachability: { onReport: jest.fn(), read: jest.fn() } }));
jest.mock('platform/storage', () => {
  const { TestStorage } = jest.requireActual('./testStorage');
  return { storage: new TestStorage() };
});
jest.mock('../runtime/appStart', () => ({ appStart: { applicationStarted: 0 } }));
jest.mock('../runtime/analytics', () => ({ trackEvent: jest.fn() }));

/**
 * Taken while the module loads, because the clearing before each test also wipes the recorded
 * registrations.
 */
const [[reportIdentity] = []] = jest.mocked(identity.onIdentityChange).mock.calls;
const [[reportNetwork] = []] = jest.mocked(reachability.onReport).mock.calls;
const anna = { uid: 'anna', email: null, phoneNumber: null, providerIds: [] };

const manager = taskManagerUtils.create('Note');
const send = jest.fn(async (): Promise<unknown> => undefined);
manager.register('send', send);
// The imported list can't be reassigned, so its contents are exchanged in place, leaving this
// manager as the only one to load.
backgroundFeatureLoaders.splice(0, backgroundFeatureLoaders.length, async () => ({ taskManager: manager }));

const enqueue = (id: string) => manager.enqueue({ id, name: 'send', payload: {}, dependencies: [] });
const signIn = () => {
  jest.mocked(identity.currentIdentity).mockReturnValue(anna);
  reportIdentity?.(anna);
};
/**
 * Calls add up: three of them make the next three sends fail.
 */
const failOnce = () =>
  send.mockRejectedValueOnce(new NetworkError('', { path: '', elapsedDurationMs: 0, cause: undefined }));

beforeEach(() => {
  // Clears recorded calls but not return values, so anna stays the current identity after the
  // first sign-in.
  jest.clearAllMocks();
  jest.mocked(reachability.read).mockResolvedValue({});
  jest.spyOn(console, 'log').mockImplementation();
});

// The gravest result wins wherever it stands in the list, from 'empty' through 'success',
// 'partial-success' and 'timed-out' up to 'error'.
test.each<[BackgroundRunResult[], BackgroundRunResult]>([
  [[], 'empty'],
  [['empty', 'success'], 'success'],
  [['success', 'partial-success'], 'partial-success'],
  [['partial-success', 'timed-out'], 'timed-out'],
  [['timed-out', 'error', 'success'], 'error'],
])('the results %j together are "%s"', (results, merged) => {
  expect(TaskResultHelper.mergeTaskResults(results)).toBe(merged);
});

test('the queues run when someone signs in, when the network is back, and again after a broken request', async () => {
  // Promises and immediates must go on working while the clock stands still, or the awaited steps
  // would hang.
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'queueMicrotask', 'nextTick'] });
  await enqueue('a');
  await settle();
  expect(send).not.toHaveBeenCalled();
  failOnce();
  signIn();
  await settle();
  expect(send).toHaveBeenCalledTimes(1);

  reportNetwork?.({ isInternetReachable: false });
  await settle();
  expect(send).toHaveBeenCalledTimes(1);
  failOnce();
  reportNetwork?.({});
  await settle();
  expect(send).toHaveBeenCalledTimes(2);

  jest.mocked(reachability.read).mockResolvedValue({ isInternetReachable: true });
  // No report and no sign-in this time: the passing minute alone brings the third try.
  jest.advanceTimersByTime(60_000);
  await settle();
  expect(send).toHaveBeenCalledTimes(3);
  expect(await manager.getQueue()).toEqual([]);
  jest.useRealTimers();
});

test('a clock that was set back since the start keeps nothing waiting', async () => {
  // Puts the start one hour, 3,600,000 ms, into the future, so the time since the start is
  // negative.
  const start = jest.replaceProperty(appStart, 'applicationStarted', Date.now() + 3_600_000);
  failOnce();
  await enqueue('a');
  await settle();
  send.mockClear();
  reportNetwork?.({ isInternetReachable: true });
  await settle();
  start.restore();
  expect(send).toHaveBeenCalledTimes(1);
});

test('a request whose answer got lost is made again within a second, and then less and less often', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'queueMicrotask', 'nextTick'] });
  jest.mocked(reachability.read).mockResolvedValue({ isInternetReachable: true });
  signIn();
  await settle();
  // Goes second by second, since the next timer may be set only after the try before it has
  // settled.
  const triesWithin = async (seconds: number) => {
    send.mockClear();
    for (let second = 0; second < seconds; second += 1) {
      jest.advanceTimersByTime(1000);
      await settle();
    }
    return send.mock.calls.length;
  };
  failOnce();
  await enqueue('lost');
  await settle();
  expect(await triesWithin(1)).toBe(1);
  expect(await manager.getQueue()).toEqual([]);

  // Twenty failures outlast the tries: one at once, four within 15 seconds and at most eleven
  // after that make 16.
  for (let time = 0; time < 20; time += 1) failOnce();
  await enqueue('silent');
  await settle();
  expect(await triesWithin(15)).toBe(4);
  expect(await triesWithin(300)).toBeLessThanOrEqual(11);
  // Clearing would keep the failures that are still queued. The reset drops them, so the sign-in
  // can empty the queue for the next test.
  send.mockReset();
  signIn();
  await settle();
  jest.useRealTimers();
});

test('what the job had no time for leaves soon where the app is open', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'queueMicrotask', 'nextTick'] });
  jest.mocked(reachability.read).mockResolvedValue({ isInternetReachable: true });
  signIn();
  await settle();
  // The first task stops the service while it is being sent, which leaves the second in the queue.
  send.mockImplementationOnce(() => backgroundService.stop());
  await Promise.all([enqueue('first'), enqueue('second')]);
  await settle();
  expect(send).toHaveBeenCalledTimes(1);
  jest.advanceTimersByTime(1000);
  await settle();
  expect(send).toHaveBeenCalledTimes(2);
  jest.useRealTimers();
});

test('the job is configured once, stays while work is left and ends with it', async () => {
  signIn();
  // Earlier tests have queued tasks too. Set back, the flag lets this test count the
  // configuration: one for two tasks.
  backgroundService.isBackgroundServiceRegistered = false;
  failOnce();
  await enqueue('b');
  await enqueue('c');
  await settle();
  expect(backgroundJob.configure).toHaveBeenCalledTimes(1);
  const [, run] = jest.mocked(backgroundJob.configure).mock.calls[0] ?? [];

  // With one more failure work is left, so this run is finished but the job is not stopped.
  failOnce();
  await run?.('job');
  expect(backgroundJob.stop).not.toHaveBeenCalled();
  expect(backgroundJob.finish).toHaveBeenCalledTimes(1);

  const runs = [backgroundService.executeAllTask(), backgroundService.executeAllTask()];
  // Two starts at the same time share one run, even the same promise.
  expect(runs[0]).toBe(runs[1]);
  await run?.('job');
  expect(backgroundJob.stop).toHaveBeenCalledWith('job');
  expect(backgroundJob.finish).toHaveBeenCalledTimes(2);
});

test('reachability that nobody knows counts as reachable in a report and as missing in a read', async () => {
  const report = jest.fn();
  network.onStateChange.register(report);
  // The report lacks reachability and gives true, while the empty read from beforeEach gives
  // false.
  reportNetwork?.({ cellularGeneration: '4g' });
  expect(report).toHaveBeenCalledWith({ isInternetReachable: true, networkType: '4g' });
  expect(await network.getState()).toEqual({ isInternetReachable: false, networkType: 'non-cellular' });
});
