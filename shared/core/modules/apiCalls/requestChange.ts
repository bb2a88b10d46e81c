import type { Action, UnknownAction } from '@reduxjs/toolkit';
import { call, delay, put, race, type SagaGenerator, select, spawn, take } from 'typed-redux-saga';
import { choose, noteKnown } from '../../backend/choices';
import type { untilAnswered } from '../../backend/untilAnswered';
import { BatchActions } from '../../runtime/batching';
import { MemoryStateActions } from '../memory/actions';
import { UserActions } from '../user/actions';
import { selectCurrentUserId } from '../user/selectors';

export type Change<Value> = {
  /** Names what changes. Choices with the same key follow each other. */
  key: string;
  value: Value;
  before: Value;
  /** Gets the last value that the back end is known to have by then. */
  request: (known: Value) => Promise<unknown>;
  /** What an action has just brought into the store, as the back end has it. Nothing of one that isn't about this. */
  readNews: (action: UnknownAction) => { readonly value: Value } | undefined;
  /** Tells the actions that take the change off the screen, although they say nothing of it. */
  isCoveredBy?: (action: UnknownAction) => boolean;
  /** Puts a value into the store. With an error, to take the change back. */
  show: (value: Value, error?: unknown) => UnknownAction;
  tellFailure?: (error: unknown) => UnknownAction;
  isSame?: (one: Value, other: Value) => boolean;
  /** How long the back end is asked for it: `untilAnswered` unless it's worth more. */
  ask?: typeof untilAnswered;
  /** Makes the same change after the next start, should the app end before the answer. */
  repeat?: UnknownAction;
};

const areEqual = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

type News<Value> = {
  latest?: { readonly value: Value };
  /** Whether the change itself has come. What follows it is newer. */
  hasChange?: boolean;
};

/** Live documents may come that don't know of the change yet. It's laid over them, or it would come and go. */
function* keepShowing<Value>(change: Change<Value>, news: News<Value>) {
  const { key, value, readNews, isCoveredBy, show, isSame = areEqual } = change;
  for (;;) {
    const action: UnknownAction = yield* take('*');
    const received = readNews(action);
    const isOther = received !== undefined && !isSame(value, received.value);
    if (received) {
      noteKnown(key, received.value);
      news.latest = received;
      news.hasChange ||= !isOther;
    }
    if (isOther || isCoveredBy?.(action)) yield* put(show(value));
  }
}

/** After the answer, the longest that the documents may be on their way with the change. */
const LONGEST_LAG_MS = 5_000;

/** By key, the change that is shown, for as long as something may take its place. */
const newest = new Map<string, object>();

function forget<Value>(change: Change<Value>): void {
  if (newest.get(change.key) === change) newest.delete(change.key);
}

/**
 * What stood before may come late, with a page of a list for instance, and nothing need follow that knows of the change.
 * It doesn't count.
 */
function findOthersValue<Value>(
  { value, before, isSame = areEqual }: Change<Value>,
  { latest, hasChange }: News<Value>,
) {
  if (!latest || isSame(value, latest.value)) return undefined;
  return hasChange || !isSame(before, latest.value) ? latest : undefined;
}

/**
 * What came during the change and differs from it is older, and the documents will tell, or it's what a colleague has
 * made of it since. Then no others follow.
 */
function* giveWay<Value>(change: Change<Value>, { value }: { readonly value: Value }) {
  const { key, readNews, show } = change;
  const { isDue } = yield* race({
    isDue: delay(LONGEST_LAG_MS),
    hasNews: take((action: Action) => readNews(action as UnknownAction) !== undefined),
    signOut: take(UserActions.userDisconnectedFromFirebase),
  });
  if (isDue && newest.get(key) === change) yield* put(show(value));
  forget(change);
}

/**
 * Shows a change at once, and asks the back end for it. Until the answer it stays on the screen, whatever the live
 * documents say. When it fails, the last value that the back end is known to have comes back, in one update of the store
 * with what the user is told. Answers what came of the change: nothing if a newer one has taken its place, or the user
 * has gone.
 */
export function* requestChange<Value>(change: Change<Value>): SagaGenerator<'done' | 'failed' | undefined> {
  const { key, value, before, request, show, tellFailure, isSame = areEqual, ask, repeat } = change;
  const news: News<Value> = {};
  newest.set(key, change);
  yield* put(show(value));
  const userId = repeat && (yield* select(selectCurrentUserId));
  if (repeat && userId) yield* put(MemoryStateActions.keepChoice({ userId, key, action: repeat }));
  const { outcome } = yield* race({
    outcome: call(choose<Value>, key, { value, before, request, isSame, ask }),
    watch: call(keepShowing<Value>, change, news),
    // The next user has chosen nothing.
    signOut: take(UserActions.userDisconnectedFromFirebase),
  });
  if (userId && outcome && outcome.kind !== 'overtaken') yield* put(MemoryStateActions.forgetChoice({ userId, key }));
  if (outcome?.kind === 'failed') {
    console.error(`Cannot change ${key}`, outcome.error);
    const told = tellFailure ? [tellFailure(outcome.error)] : [];
    yield* put(BatchActions({ actions: [...told, show(outcome.known, outcome.error)] }));
  }
  const others = outcome?.kind === 'done' ? findOthersValue(change, news) : undefined;
  if (others) yield* spawn(giveWay<Value>, change, others);
  else forget(change);
  return outcome?.kind === 'overtaken' ? undefined : outcome?.kind;
}
