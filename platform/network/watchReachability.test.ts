/*
 * Runs watchReachability on fake time against a mocked fetch. The mock variables are read at each
 * question, so a test can change the network midway, let seconds pass and check reports, a
 * request's signal or read().
 */
import { endWithSilence } from './lostRequests';
import { watchReachability } from './watchReachability';

/** How the network treats a question: milliseconds until the answer, or that it breaks off. Without an end it's silent. */
let mockDelay = 0;
let mockStatus = 204;
let mockBackEndUrl = '';
jest.mock('../internal/backEnd', () => ({
  get backEndUrl() {
    return mockBackEndUrl;
  },
}));
jest.mock('../internal/fetch', () => ({
  fetch: (_url: string, { signal }: { signal: AbortSignal }) =>
    new Promise((resolve, reject) => {
      // A silent question settles only by this abort; otherwise its promise stays pending.
      signal.addEventListener('abort', reject);
      if (mockDelay < 0) reject(new Error('No network'));
      else if (mockDelay < Number.POSITIVE_INFINITY) setTimeout(() => resolve({ status: mockStatus }), mockDelay);
    }),
}));

const silent = Number.POSITIVE_INFINITY;
const none = -1;
const pass = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * 1000);

function watch() {
  const reports: (boolean | undefined)[] = [];
  let change = () => {};
  const reachability = watchReachability((listener) => {
    change = listener;
  });
  reachability.onReport(({ isInternetReachable }) => reports.push(isInternetReachable));
  return { reachability, reports, change: () => change() };
}

beforeEach(() => {
  jest.useFakeTimers();
});

test.each([
  ['the hosted back end, which knows no such question', 'https://hosted.test', 404, true],
  ['a gateway whose back end is down', 'https://hosted.test', 503, false],
  ["a hotel's sign-in page", 'http://local.test', 200, false],
])('%s answers', async (_, url, status, isReachable) => {
  mockDelay = 100;
  mockBackEndUrl = url;
  mockStatus = status;
  const { reports } = watch();
  await pass(1);
  expect(reports).toEqual([isReachable]);
  mockBackEndUrl = '';
  mockStatus = 204;
});

// An answer after 25 s sets the patience to 50 s, one after 50 s to the limit of 60 s, so later
// answers come in time.
test.each([9, 25, 50])('a network that answers after %d s is slow, and not lost', async (seconds) => {
  mockDelay = seconds * 1000;
  const { reports } = watch();
  await pass(seconds + 1);
  expect(reports.at(-1)).toBe(true);
  const { length } = reports;
  await pass(600);
  expect(reports).toHaveLength(length);
});

// The next check comes about 20 s after the first answer. A lost network fails it at once, while a
// silent one first uses up 8 s of patience.
test.each([
  ['silent', silent, 30],
  ['lost', none, 21],
])('a network that is %s is noticed, and so is its return', async (_, state, seconds) => {
  mockDelay = 100;
  const { reports } = watch();
  await pass(1);
  mockDelay = state;
  await pass(seconds);
  expect(reports).toEqual([true, false]);
  await pass(120);
  mockDelay = 100;
  await pass(12);
  expect(reports).toEqual([true, false, true]);
});

// In silence a question leaves about every 4 s. Its answer takes 0.1 s and silenceEnds waits 4 s
// more, which fits into 9 s. A late answer to the first question doesn't count as a silence's end.
test.each([
  ['that left into a silence is given up soon after it', silent, 100, true],
  ['on a slow network may take its time', 12_000, 12_000, false],
])('a request %s', async (_, delay, laterDelay, isGivenUp) => {
  mockDelay = delay;
  watch();
  const request = new AbortController();
  endWithSilence(request);
  await pass(60);
  expect(request.signal.aborted).toBe(false);
  mockDelay = laterDelay;
  await pass(9);
  expect(request.signal.aborted).toBe(isGivenUp);
});

// The early check runs out at 9 s, but the change at 8 s has asked anew, so its failure is
// dropped.
test('whoever reads the state hears of no failure that a newer answer has refuted', async () => {
  mockDelay = 100;
  const { reachability, change } = watch();
  await pass(1);
  mockDelay = silent;
  const early = reachability.read();
  await pass(7);
  mockDelay = 100;
  change();
  await pass(2);
  expect(await early).toMatchObject({ isInternetReachable: true });
});
