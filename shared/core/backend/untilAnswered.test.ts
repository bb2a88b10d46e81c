/*
 * Plays scripted outcomes to `untilAnswered` and checks what it settles with and how often it made
 * the call. `answering` supplies the outcomes, while `settle` runs the fake clock through the
 * pauses. The signed-in user is a variable, so that a test can change it between two tries.
 */
import { HttpError, NetworkError } from './errors';
import { untilAnswered } from './untilAnswered';

let mockUserId = 'ann';
jest.mock('platform/identity', () => ({ identity: { currentIdentity: () => ({ uid: mockUserId }) } }));

const lost = new NetworkError('lost', { path: '', elapsedDurationMs: 0, cause: undefined });
const refused = new HttpError(400, 'refused');
const down = new HttpError(503, '');

beforeEach(() => {
  jest.useFakeTimers();
  mockUserId = 'ann';
});
afterEach(() => jest.useRealTimers());

/** Each try meets the next of these, the last one for good. An error rejects. */
function answering(...outcomes: unknown[]) {
  const ask = jest.fn(async () => {
    const outcome = outcomes.length > 1 ? outcomes.shift() : outcomes[0];
    if (outcome instanceof Error) throw outcome;
    return outcome;
  });
  return ask;
}

async function settle(result: Promise<unknown>) {
  const settled = result.catch((error) => error);
  await jest.runAllTimersAsync();
  return settled;
}

// With no network, pauses of 1, 2, 4 and 8 seconds put the tries at 0, 1, 3, 7 and 15 seconds, and
// the fifth meets the limit.
test.each([
  ['an answer', [1], 1, 1],
  ['a refusal', [refused, 1], refused, 1],
  ['a lost answer, then one', [lost, 1], 1, 2],
  ['a back end that restarts', [down, down, 1], 1, 3],
  ['a lost answer, then a refusal', [lost, refused], refused, 2],
  ['no network at all', [lost], lost, 5],
])('%s', async (_, outcomes, result, tries) => {
  const ask = answering(...outcomes);
  expect(await settle(untilAnswered(ask))).toBe(result);
  expect(ask).toHaveBeenCalledTimes(tries);
});

test('a call that takes its full minute is made again, once', async () => {
  // The first try fails at 60 seconds, already past the limit, yet a second follows. That one
  // fails at 121 seconds and ends it.
  const ask = jest.fn(() => new Promise((_, reject) => setTimeout(reject, 60_000, lost)));
  expect(await settle(untilAnswered(ask))).toBe(lost);
  expect(ask).toHaveBeenCalledTimes(2);
});

// In the last case the second try fails while looking, before it can create anything. The third
// finds the thing, so `create` ran once.
test.each([
  ['was created', [lost], ['found'], 'found', 1],
  ['was not created', [lost, 'created'], [undefined], 'created', 2],
  ["may not be created twice while nobody can tell whether it's there", [lost, 'created'], [lost, 'found'], 'found', 1],
])('what %s', async (_, outcomes, findings, result, tries) => {
  const create = answering(...outcomes);
  expect(await settle(untilAnswered(create, answering(...findings)))).toBe(result);
  expect(create).toHaveBeenCalledTimes(tries);
});

test("nothing is asked again in the next user's name", async () => {
  const ask = answering(lost, 1);
  const result = untilAnswered(ask);
  // The call has already noted "ann", since it reads the user before its first `await`.
  mockUserId = 'bob';
  expect(await settle(result)).toBe(lost);
  expect(ask).toHaveBeenCalledTimes(1);
});
