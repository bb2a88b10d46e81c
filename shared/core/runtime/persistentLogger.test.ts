/**
 * Follows log entries to a device in memory and back into the next process. `launch` resets the
 * modules, so the static storage and listeners of the class start anew while `mockEntries` stays.
 * Logging returns before an entry is stored, so a test waits with `settle` before it looks.
 */
const mockEntries = new Map<string, unknown>();
jest.mock('platform/storage', () => ({
  storage: {
    getItem: async (key: string) => mockEntries.get(key),
    // As on the phone, where a value that has no JSON text is refused.
    setItem: async (key: string, value: unknown) => {
      // Throws for a circle and also for undefined, which has no text that `JSON.parse` could
      // read.
      mockEntries.set(key, JSON.parse(JSON.stringify(value)));
    },
  },
}));

/** Each call is a new process of the app on the same device. */
function launch() {
  jest.resetModules();
  return (require('./persistentLogger') as typeof import('./persistentLogger')).PersistentLogger;
}

/**
 * Fires only after the waiting promise callbacks, and those they queue in turn, have run.
 */
const settle = () => new Promise(setImmediate);
const storedLogs = () => mockEntries.get('persistedLogs') as { values: unknown[] }[];

beforeEach(() => {
  mockEntries.clear();
});

test('entries are kept only while persistence is on, and listeners hear of them all', async () => {
  const PersistentLogger = launch();
  const onLog = jest.fn();
  PersistentLogger.onLog.register(onLog);
  const logger = PersistentLogger.create('Queue', 'a').createSubLogger(['b']);

  logger.log('off');
  await settle();
  expect(PersistentLogger.getLogs()).toEqual([]);

  await PersistentLogger.setPersistenceEnabled(true);
  logger.warn('on', 1);
  await settle();
  const entry = {
    level: 'warn',
    module: 'Queue',
    namespace: ['a', 'b'],
    values: ['on', 1],
    timestamp: expect.any(Number),
  };
  expect(storedLogs()).toEqual([entry]);
  // The entry logged while persistence was off counts here too: it is not stored, but listeners
  // are still told.
  expect(onLog).toHaveBeenCalledTimes(2);

  const nextProcess = launch();
  await settle();
  expect(nextProcess.getLogs()).toEqual([entry]);
});

test('of many entries the newest 501 stay', async () => {
  const PersistentLogger = launch();
  await PersistentLogger.setPersistenceEnabled(true);
  const logger = PersistentLogger.create('Queue');
  for (let number = 1; number <= 600; number += 1) logger.log(number);
  await settle();
  // Each entry joins the last 500 before it, which makes 501: of the numbers 1 to 600, 100 to 600
  // stay.
  expect(storedLogs()).toHaveLength(501);
  expect(storedLogs()[0]?.values).toEqual([100]);
});

test('a value that storage would refuse does not keep later entries out', async () => {
  const PersistentLogger = launch();
  await PersistentLogger.setPersistenceEnabled(true);
  const circle: { self?: unknown } = {};
  circle.self = circle;
  // Each value is converted by itself: the circle falls back to `String`, the nested error becomes
  // a plain object, and undefined becomes a word.
  PersistentLogger.create('Queue').error(circle, { cause: new Error('full') }, undefined);
  PersistentLogger.create('Queue').log('later');
  await settle();
  expect(storedLogs()).toMatchObject([
    { values: ['[object Object]', { cause: { message: 'full' } }, 'undefined'] },
    { values: ['later'] },
  ]);
});

test('a stored list that is none is replaced at the start', async () => {
  // The switch must be on, or loading would end before it looks at the list.
  mockEntries.set('persistedLogsEnabled', true).set('persistedLogs', 'broken');
  launch();
  await settle();
  expect(storedLogs()).toEqual([]);
});

test('the console gets a line only from an enabled logger, and a sub-logger keeps the switch it began with', () => {
  const print = jest.spyOn(console, 'log').mockImplementation();
  const logger = launch().create('Queue');
  const subLogger = logger.createSubLogger(['a']);
  logger.setEnabled(true);
  subLogger.log('silent');
  logger.log('shown');
  expect(print.mock.calls).toEqual([['[Queue]', 'shown']]);
});
