/*
 * Drives the monitoring service against a mocked client and reads the recorded calls to see what
 * would be sent. The environment object is shared by the tests and read during init, so a test
 * sets its switch before starting the service. Each start loads the module anew, which empties its
 * state: the client, the last view, the open spans and the waiting logs. The mocked client
 * outlives those loads and is cleared between tests instead.
 */
import type { MonitoringClient } from 'platform/monitoring/contract';

const mockClient = {
  initialise: jest.fn(async () => {}),
  startView: jest.fn(async () => {}),
  stopView: jest.fn(async () => {}),
  startSpan: jest.fn(async () => 'span-1'),
  stopSpan: jest.fn(async () => {}),
  logInfo: jest.fn(async () => {}),
  addAction: jest.fn(async () => {}),
  addError: jest.fn(async () => {}),
  logError: jest.fn(async () => {}),
} satisfies Partial<MonitoringClient>;
jest.mock('platform/monitoring', () => ({ monitoring: mockClient }));
const mockEnvironment = { DATADOG_ENABLED: true, DEPLOYMENT_ENVIRONMENT: 'prod' };
jest.mock('./environment', () => ({ getEnvironment: () => mockEnvironment }));

/** The service keeps its client as long as the process lasts: each test gets its own. */
async function startService() {
  // Without this, require would return the module already loaded, and init would stop at the
  // client set by an earlier test.
  jest.resetModules();
  const { DatadogService } = require('./monitoring') as typeof import('./monitoring');
  await DatadogService.init({ site: 'eu' });
  return DatadogService;
}

beforeEach(() => {
  // Clears recorded calls but keeps the implementations, so startSpan still answers 'span-1'.
  jest.clearAllMocks();
  mockEnvironment.DATADOG_ENABLED = true;
});

test('a deployment without monitoring sends nothing', async () => {
  mockEnvironment.DATADOG_ENABLED = false;
  const service = await startService();
  await service.log({ message: 'hello' });
  await service.logError({ error: new Error('broken') });
  await expect(service.startSpan('load')).resolves.toBeUndefined();
  for (const call of Object.values(mockClient)) expect(call).not.toHaveBeenCalled();
});

test('the client starts once', async () => {
  const service = await startService();
  await service.init({ site: 'us' });
  expect(mockClient.initialise.mock.calls).toEqual([['prod', { site: 'eu' }]]);
});

test('a view that settles again is no new view', async () => {
  const service = await startService();
  const view = { name: 'Home', key: 'home' };
  await service.startView(view);
  await service.stopView(view);
  // Only the name is compared, and stopView doesn't forget the last view, so the new key makes no
  // difference.
  await service.startView({ ...view, key: 'home-2' });
  expect(mockClient.startView).toHaveBeenCalledTimes(1);
});

test('a log carries the open span of its operation, unless it names one', async () => {
  const service = await startService();
  const spanId = await service.startSpan('load');
  await service.log({ message: 'a', operation: 'load', context: { rows: 2 } });
  // The entry's context is spread after the looked-up id, so its own spanId wins.
  await service.log({ message: 'b', operation: 'load', context: { spanId: 'own' } });
  await service.endSpan(spanId ?? '');
  await service.log({ message: 'c', operation: 'load' });
  expect(mockClient.logInfo.mock.calls).toEqual([
    ['a', { rows: 2, spanId: 'span-1' }],
    ['b', { spanId: 'own' }],
    ['c', {}],
  ]);
});

test('only a real error counts as an error event', async () => {
  const service = await startService();
  const error = new Error('broken');
  await service.logError({ error, severity: 'warning' });
  // An error with an empty message is dropped before any client call.
  await service.logError({ error: new Error('') });
  expect(mockClient.addError).not.toHaveBeenCalled();
  expect(mockClient.logError.mock.calls).toEqual([[error, 'warning', { severity: 'warning' }]]);
  await service.logError({ error });
  expect(mockClient.addError).toHaveBeenCalledTimes(1);
});

test('a failing client disturbs nobody', async () => {
  const service = await startService();
  mockClient.logInfo.mockRejectedValueOnce(new Error('offline'));
  await expect(service.log({ message: 'a' })).resolves.toBeUndefined();
});

test('debounced logs leave together after a pause', async () => {
  const service = await startService();
  jest.useFakeTimers();
  const log = (message: string) => service.log({ message, isDebounced: true });
  for (const message of ['a', 'b', 'c']) {
    await log(message);
    // Each log restarts the ten-second timer, so nine seconds don't reach its end. After 'c', nine
    // and one more make ten, and the three leave as one entry; 'd' then begins a new batch.
    await jest.advanceTimersByTimeAsync(9_000);
  }
  expect(mockClient.logInfo).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1_000);
  await log('d');
  await jest.advanceTimersByTimeAsync(10_000);
  const sent = (messages: string[]) => [
    'Debounced logs',
    { logs: messages.map((message) => expect.objectContaining({ message })) },
  ];
  expect(mockClient.logInfo.mock.calls).toEqual([sent(['a', 'b', 'c']), sent(['d'])]);
  jest.useRealTimers();
});
