import type { Action } from '@reduxjs/toolkit';
import { buffers, type Channel } from 'redux-saga';
import { actionChannel, call, delay, flush, fork, join, race, select, take } from 'typed-redux-saga';
import { waitFor } from '../../runtime/sagaHelpers';
import { offlineMessageSendFailure } from '../offlineMessage/actions';
import { selectParams } from '../offlineMessage/selectors';
import { UserActions } from '../user/actions';
import {
  logEngine,
  startWithBackgroundEngine,
  stopBackgroundEngine,
  waitBackgroundEngineStopRequest,
  waitBetterNetwork,
} from './backgroundEngine';
import { backgroundSendingSaga } from './backgroundSending';

/**
 * How long a failure holds up the next start when nothing reports a better network: one broken connection doesn't make
 * the network worse, and a phone refuses to start background work at some moments.
 */
const FIRST_PAUSE_MS = 2_000;
const LONGEST_PAUSE_MS = 15_000;

function canSend(state: Parameters<typeof selectParams>[0]): boolean {
  const { network, currentUserId, sendableQueue } = selectParams(state);
  return network.isInternetReachable && currentUserId !== undefined && sendableQueue.length > 0;
}

function* waitForNextChance(failuresBefore: number) {
  const pause = Math.min(FIRST_PAUSE_MS * 2 ** failuresBefore, LONGEST_PAUSE_MS);
  // Whoever signs in next has not failed yet.
  yield* race({
    network: take(waitBetterNetwork),
    pause: delay(pause),
    user: take(UserActions.userConnectedToFirebase),
  });
}

/** One run of the engine, until there is reason to start it again. Returns whether it failed. */
function* runEngine(stopRequests: Channel<Action>, failuresBefore: number) {
  try {
    yield* flush(stopRequests);
    yield* logEngine('starting background engine');
    yield* startWithBackgroundEngine(backgroundSendingSaga);
    yield* logEngine('waiting for stop action');
    const request = yield* take(stopRequests);
    const hasFailed = offlineMessageSendFailure.match(request);
    // The network may come back before the engine has stopped.
    const nextChance = hasFailed ? yield* fork(waitForNextChance, failuresBefore) : undefined;
    yield* stopBackgroundEngine();
    if (nextChance) {
      yield* logEngine('waiting better network');
      yield* join(nextChance);
    }
    return hasFailed;
  } catch (error) {
    console.error('[Error] dequeueMessagesSaga ::', error);
    yield* waitForNextChance(failuresBefore);
    return true;
  }
}

/** Starts the engine whenever a message can be sent. The only one to start and to stop it. */
export function* dequeueMessagesSaga() {
  // Open before the first start: the engine may have sent everything by the time that it counts as started.
  const stopRequests = yield* actionChannel(waitBackgroundEngineStopRequest, buffers.expanding<Action>());
  for (let failures = 0; ; ) {
    const { network, currentUserId, sendableQueue, sentCount } = yield* select(selectParams);
    const conditions = {
      reachable: network.isInternetReachable,
      hasCurrentUserId: currentUserId !== undefined,
      hasSendableQueue: sendableQueue.length > 0,
    };
    const described = Object.entries(conditions).map(([name, isMet]) => `${name}=${isMet}`);
    yield* logEngine(`waiting before dequeuing, ${described.join(', ')}`);
    yield* waitFor(canSend);
    const hasFailed = yield* call(runEngine, stopRequests, failures);
    const hasSent = (yield* select(selectParams)).sentCount !== sentCount;
    failures = hasFailed && !hasSent ? failures + 1 : 0;
  }
}
