/*
 * Plays quick successions of choices for one key against a simulated back end and checks two
 * things: what each caller is told, and which values were served in which order. Fake timers make
 * the seconds pass at once. The choices share a line within the module, so the moments at which
 * they leave and are answered decide the outcome.
 */
import { choose, noteKnown } from './choices';
import { HttpError, NetworkError } from './errors';

let mockUserId = 'ann';
jest.mock('platform/identity', () => ({ identity: { currentIdentity: () => ({ uid: mockUserId }) } }));

const refused = new HttpError(400, 'refused');
const lost = new NetworkError('lost', { path: '', elapsedDurationMs: 0, cause: undefined });

beforeEach(() => {
  jest.useFakeTimers();
  mockUserId = 'ann';
});
afterEach(() => jest.useRealTimers());

/** A back end that answers each choice after some seconds: takes it, or fails with the error. */
function startBackEnd() {
  const served: string[] = [];
  // Every choice claims 👷 as the value before, but only the first one's claim counts while the
  // line exists.
  const pick = (value: string, seconds: number, error?: Error) =>
    choose('emoji', {
      value,
      before: '👷',
      async request() {
        await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
        if (error) throw error;
        served.push(value);
      },
      isSame: Object.is,
    });
  return { served, pick };
}

/**
 * `known` is the value to fall back to: the last one served, or else the one before the first
 * choice.
 */
const failedWith = (known: string, error: Error = refused) => ({ kind: 'failed', known, error });
const [done, overtaken] = [{ kind: 'done' }, { kind: 'overtaken' }];

// Each choice is given as seconds until its answer and an optional error. In the last row 🍕 leaves
// after 5 seconds of patience and is refused at 6, but its outcome waits for 🚀, which is served at
// 30 and becomes the known value.
test.each<[string, [number, Error?], [number, Error?], string[], object]>([
  ['both taken', [1], [1], ['🚀', '🍕'], done],
  ['the first refused', [1, refused], [1], ['🍕'], done],
  ['the second refused', [1], [1, refused], ['🚀'], failedWith('🚀')],
  ['both refused', [1, refused], [1, refused], [], failedWith('👷')],
  ['the first lost, and not repeated after the second', [1, lost], [1], ['🍕'], done],
  ['the first silent for a minute', [60, lost], [1], ['🍕'], done],
  ['the first taken long after the second was refused', [30], [1, refused], ['🚀'], failedWith('🚀')],
])('two choices, %s', async (_, first, second, expected, outcome) => {
  const { served, pick } = startBackEnd();
  const outcomes = Promise.all([pick('🚀', ...first), pick('🍕', ...second)]);
  await jest.runAllTimersAsync();
  expect([await outcomes, served]).toEqual([[overtaken, outcome], expected]);
});

test('a choice is not kept waiting by one that stays without an answer', async () => {
  const { served, pick } = startBackEnd();
  void pick('🚀', 60, lost);
  void pick('🍕', 1);
  // 🍕 leaves at 5 seconds and is served at 6, while 🚀 is still silent.
  await jest.advanceTimersByTimeAsync(10_000);
  expect(served).toEqual(['🍕']);
  await jest.runAllTimersAsync();
});

// 🍕 is served at 6 seconds, 🚧 is refused at 7, and 🚀 is answered at 20. As 🚀 is older than the
// last choice served, it doesn't replace 🍕 as the known value.
test('an old choice whose answer comes last does not count for the present one', async () => {
  const { pick } = startBackEnd();
  void pick('🚀', 20);
  void pick('🍕', 1);
  const outcome = pick('🚧', 1, refused);
  await jest.runAllTimersAsync();
  expect(await outcome).toEqual(failedWith('🍕'));
});

test.each([
  ['somebody else has chosen meanwhile', '🚧', failedWith('🚧', lost)],
  ['the choice was seen to have arrived', '🚀', done],
])('without any answer, %s', async (_, seen, outcome) => {
  const { pick } = startBackEnd();
  const result = pick('🚀', 1, lost);
  // Arrives while the choice is under way. If it equals the choice, the lost answer no longer
  // matters; otherwise it is what the failure reports.
  noteKnown('emoji', seen);
  await jest.runAllTimersAsync();
  expect(await result).toEqual(outcome);
});

test('the next user of the phone has chosen nothing', async () => {
  const { served, pick } = startBackEnd();
  const outcomes = Promise.all([pick('🚀', 1), pick('🍕', 1, refused)]);
  await jest.advanceTimersByTimeAsync(500);
  // 🚀 has left already and is served. 🍕 finds another user when its turn comes, so it is never
  // sent.
  mockUserId = 'bob';
  await jest.runAllTimersAsync();
  expect([(await outcomes)[1].kind === 'failed', served]).toEqual([false, ['🚀']]);
});
