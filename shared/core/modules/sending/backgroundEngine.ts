/*
 * Runs a sending workflow inside the platform's foreground service and keeps the notification of
 * that service up to date. The workflow is handed over as a function that gives a promise, so it
 * begins when the service calls it; backgroundSendingSaga then waits for the service before its
 * first message. Starting and stopping are strict and throw when the service isn't in the expected
 * state afterwards. Waiting for it and drawing the notification are lenient, and let the sending
 * go on. What happens is written to the store as batched log actions.
 */
import { type Action, isAnyOf } from '@reduxjs/toolkit';
import { foregroundService } from 'platform/foregroundService';
import type { NotificationUpdate } from 'platform/foregroundService/contract';
import { call, put, type SagaGenerator } from 'typed-redux-saga';
import { i18n } from '../../localisation';
import { BatchActions, withoutHurry } from '../../runtime/batching';
import { getAppDeepLinkIdentifier } from '../../runtime/device';
import { runSagaAsPromise } from '../../runtime/runSagaAsPromise';
import { wait } from '../../runtime/sagaHelpers';
import { updateNetworkState } from '../app/actions';
import {
  logOfflineMessageEvent,
  offlineMessageSendFailure,
  stopBackgroundServiceRequest,
} from '../offlineMessage/actions';
import type { OfflineMessage } from '../offlineMessage/types';
import { getErrorMessage } from './describeError';

/**
 * The subclasses differ in name and text, so that a caller can tell a failed start from a failed
 * stop.
 */
export class BackgroundEngineError extends Error {
  override name = 'BackgroundEngineError';
  constructor(message: string) {
    super(`[BackgroundEngine]: ${message}`);
  }
}

export class BackgroundEngineDidNotStartError extends BackgroundEngineError {
  override name = 'BackgroundEngineDidNotStartError';
  constructor() {
    super('did not start');
  }
}

export class BackgroundEngineDidNotStopError extends BackgroundEngineError {
  override name = 'BackgroundEngineDidNotStopError';
  constructor() {
    super('did not stop');
  }
}

/** How the app draws what calls for action. */
const NOTIFICATION_COLOR = '#2546CF';

/**
 * With 20 checks, the longest wait is about 20 × 200 ms = 4 seconds.
 */
const CHECK_PAUSE_MS = 200;
const CHECK_COUNT = 20;

/**
 * For other types, such as text or forwarded, the notification speaks of messages instead of
 * files.
 */
const fileTypes: ReadonlySet<string> = new Set<OfflineMessage['type']>(['document', 'video', 'image']);

/** For the developers' view of the queue. Several lines cost no more than one. */
export function* logEngine(...lines: readonly string[]) {
  yield* put(withoutHurry(BatchActions({ actions: lines.map((log) => logOfflineMessageEvent({ log })) })));
}

/**
 * An update that leaves hasImproved out doesn't match, nor does one that sets it to false.
 */
export const waitBetterNetwork = (action: Action) =>
  updateNetworkState.match(action) && action.payload.hasImproved === true;

/**
 * A failed send has to count as well: after a network error sendNextMessage puts only
 * offlineMessageSendFailure and ends the loop, without a stop request.
 */
export const waitBackgroundEngineStopRequest = isAnyOf(offlineMessageSendFailure, stopBackgroundServiceRequest);

/** Runs the workflow where it goes on when the app leaves the screen. */
export function* startWithBackgroundEngine(workflow: () => SagaGenerator<void>) {
  yield* logEngine('starting background engine');
  try {
    yield* call(foregroundService.start, () => runSagaAsPromise(workflow), {
      taskName: 'Zelfor',
      taskTitle: 'Zelfor',
      taskDesc: i18n.t('backgroundNotificationSendingMessages'),
      taskIcon: { name: 'ic_stat_onesignal_default', type: 'drawable' },
      color: NOTIFICATION_COLOR,
    });
  } catch (error) {
    // Logged and thrown again, so the caller learns of the failure and the success line below is
    // never written for it.
    yield* logEngine(`Error starting background service: ${getErrorMessage(error)}`);
    throw error;
  }
  // A start that returns without an error is not yet taken as proof that the service runs.
  if (!foregroundService.isRunning()) {
    yield* logEngine('BackgroundService did not start!');
    throw new BackgroundEngineDidNotStartError();
  }
  yield* logEngine('BackgroundService successfully started!');
}

export function* stopBackgroundEngine() {
  yield* call(foregroundService.stop);
  if (foregroundService.isRunning()) throw new BackgroundEngineDidNotStopError();
}

/** A service that is slow to say so is no reason to leave messages unsent. */
export function* ensureBackgroundServiceRunning() {
  // The state is read before each pause, so a service that runs already costs no wait. When the
  // checks are used up, the loop ends without an error.
  for (let checks = 0; !foregroundService.isRunning() && checks < CHECK_COUNT; checks += 1) {
    yield* logEngine('waiting for BackgroundService.isRunning()');
    yield* call(wait, CHECK_PAUSE_MS);
  }
}

/** What the notification shows is no reason either. */
const updateNotification = (update: NotificationUpdate) =>
  foregroundService
    .updateNotification(update)
    .catch((error) => console.error('Cannot update the notification of the background engine', error));

/** A tap on the notification leads to the room whose message is on its way. */
export const updateBackgroundEngineNotification = (roomId: string): Promise<void> =>
  updateNotification({ linkingURI: `${getAppDeepLinkIdentifier()}main/tickets/ticket/${roomId}` });

/**
 * With 2 messages sent and 3 still queued, reportDuring passes value 3 and max 5, and the text
 * ends in (3/5).
 */
export function updateProgressBar(progressBar: { value: number; max: number }, type: string): void {
  if (!foregroundService.isRunning()) return;
  const key = fileTypes.has(type) ? 'backgroundNotificationSendingFiles' : 'backgroundNotificationSendingMessages';
  // Not awaited, so that drawing doesn't hold up the sending. A rejection is caught in
  // updateNotification.
  void updateNotification({
    progressBar,
    taskDesc: `${i18n.t(key)} (${progressBar.value}/${progressBar.max})`,
  });
}
