import { identity } from 'platform/identity';
import { wait } from '../runtime/sagaHelpers';
import { untilAnswered } from './untilAnswered';

/** After this long without an answer the next choice leaves too: the connection may be dead. */
const PATIENCE_MS = 5_000;

type Choice<Value> = {
  value: Value;
  /** What stood before. Of choices that follow each other, only the first one's counts: it alone was no mere hope. */
  before: Value;
  /** Gets the last value that the back end is known to have by then. */
  request: (known: Value) => Promise<unknown>;
  isSame: (one: Value, other: Value) => boolean;
  /** How long the back end is asked for it. */
  ask?: typeof untilAnswered;
};

/** What the caller has to show and to say: nothing, once there's a newer choice or another user. */
type Outcome<Value> = { kind: 'done' } | { kind: 'overtaken' } | { kind: 'failed'; known: Value; error: unknown };

type Line = {
  /** Ends the newest choice so far for its caller, as another one takes its place. */
  overtake?: () => void;
  /** The last value that the back end is known to have. */
  known: unknown;
  /** How many choices there were so far, and which of them the back end has served last. */
  count: number;
  served: number;
  /** Settles when the next choice may leave. */
  turn: Promise<unknown>;
  /** Settles when all choices so far are answered. */
  answers: Promise<unknown>;
};

/** Of the values of which a choice is under way, by user and key. */
const lines = new Map<string, Line>();

const getUserId = () => identity.currentIdentity()?.uid;
const toId = (key: string) => `${getUserId()} ${key}`;

/**
 * Tells the back end what the user has chosen for one value, named by the key. Several choices may follow each other:
 * they leave in their order, and the newest counts, whatever becomes of the older ones.
 */
export function choose<Value>(key: string, choice: Choice<Value>): Promise<Outcome<Value>> {
  const { value, before, request, isSame, ask = untilAnswered } = choice;
  const userId = getUserId();
  const id = toId(key);
  const line = lines.get(id) ?? {
    known: before,
    count: 0,
    served: 0,
    turn: Promise.resolve(),
    answers: Promise.resolve(),
  };
  lines.set(id, line);
  const { turn, answers } = line;
  line.count += 1;
  const number = line.count;
  line.overtake?.();

  let isOvertaken = false;
  const overtaken = new Promise<Outcome<Value>>((resolve) => {
    line.overtake = () => {
      isOvertaken = true;
      resolve({ kind: 'overtaken' });
    };
  });

  async function send(): Promise<void> {
    // It would be the choice of whoever has signed in since.
    if (getUserId() !== userId) return;
    // One that got lost isn't repeated after a newer one has left.
    const isServed = await ask(
      () => request(line.known as Value).then(() => true),
      async () => (isOvertaken ? false : undefined),
    );
    // The answer to an older one may come last.
    if (isServed && number > line.served) Object.assign(line, { known: value, served: number });
  }
  const answered = turn.then(send);
  const settled = answered.catch(() => {});
  line.turn = Promise.race([settled, turn.then(() => wait(PATIENCE_MS))]);
  line.answers = Promise.all([answers, settled]);

  async function conclude(): Promise<Outcome<Value>> {
    try {
      await answered;
    } catch (error) {
      if (getUserId() !== userId) return { kind: 'overtaken' };
      // One of those before may still be served.
      await answers;
      const known = line.known as Value;
      if (!isSame(known, value)) return { kind: 'failed', known, error };
    } finally {
      if (!isOvertaken) lines.delete(id);
    }
    return { kind: 'done' };
  }
  return Promise.race([overtaken, conclude()]);
}

/** Takes note of a value that has just come from the back end, where a choice is under way. */
export function noteKnown<Value>(key: string, value: Value): void {
  const line = lines.get(toId(key));
  if (line) line.known = value;
}
