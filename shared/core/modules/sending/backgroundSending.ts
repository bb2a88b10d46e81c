import { call, cancel, delay, fork, put, race, select } from 'typed-redux-saga';
import { HttpError } from '../../backend/errors';
import { i18n } from '../../localisation';
import { BatchActions, withoutHurry } from '../../runtime/batching';
import { waitFor } from '../../runtime/sagaHelpers';
import { showError } from '../alert/actions';
import { selectMessageInRoom } from '../messageData/selectors';
import {
  errorSendingOfflineMessage,
  forgetOfflineMessage,
  incrementSentCount,
  OfflineMessageActions,
  OfflineMessageStateActions,
  offlineMessageSendFailure,
  offlineMessageSendSuccess,
  stopBackgroundServiceRequest,
} from '../offlineMessage/actions';
import { selectOfflineMessageByOptimisticId, selectOwnQueue, selectParams } from '../offlineMessage/selectors';
import type { OfflineMessage, OfflineMessageSlice } from '../offlineMessage/types';
import { selectRoomTitle } from '../room/roomOrCardSelectors';
import type { UserSlice } from '../user/types';
import { deleteOptimisticMessage, errorSendingMessage, successSendingMessage } from './actions';
import {
  ensureBackgroundServiceRunning,
  logEngine,
  updateBackgroundEngineNotification,
  updateProgressBar,
} from './backgroundEngine';
import { prepareAhead } from './delivery';
import { getErrorMessage } from './describeError';
import { describeGone } from './isConversationGone';
import { returnUnsent } from './returnUnsent';
import { notifyErrorSendingMessage, trySendMessage } from './transport';

/**
 * Messages that met silence although the back end answers, as when the storage of files is out of reach, and files for
 * which it has no room at the moment, or that only their directory still lacks. They have had their turn: before they get
 * another, the others leave.
 */
const passedOver = new Set<string>();
/**
 * Shorter failures come from a network that just broke. After those everything leaves in order. Measured by a time that
 * runs on when the phone's clock is set.
 */
const SILENCE_MS = 30_000;

function findNext(queue: readonly OfflineMessage[]): OfflineMessage | undefined {
  const isPassedOver = (message: OfflineMessage) =>
    passedOver.has(message.optimisticId) ||
    // A message can't be forwarded before it is sent.
    (message.type === 'forwarded' && passedOver.has(message.initialMessage.id));
  return queue.find((message) => !isPassedOver(message));
}

function pickNext(queue: readonly OfflineMessage[]): OfflineMessage | undefined {
  const next = findNext(queue);
  if (!next) passedOver.clear();
  return next ?? queue[0];
}

/**
 * Nothing that waits for a conversation that is gone would get there, and each try would keep the others waiting. So all of
 * it is left to its author at once.
 */
function* refuseAllFor(message: OfflineMessage, roomTitle: string | undefined) {
  const { roomId } = message;
  const { sendableQueue } = yield* select(selectParams);
  const actions = sendableQueue
    .filter((waiting) => waiting.roomId === roomId)
    .flatMap(({ optimisticId }) => [
      errorSendingOfflineMessage(optimisticId),
      errorSendingMessage({ roomId, optimisticId }),
    ]);
  yield* put(BatchActions({ actions }));
  const reason = describeGone(roomTitle);
  yield* call(notifyErrorSendingMessage, message, Object.values(reason).join('\n'));
  returnUnsent(yield* select(), roomId, reason);
}

/** Leaves the message to its author, who can send it again or drop it. */
export function* handleServerError(message: OfflineMessage, error: unknown) {
  yield* put(errorSendingOfflineMessage(message.optimisticId));
  const isUnsupported = error instanceof HttpError && error.message === 'unsupportedExtension';
  yield* call(
    notifyErrorSendingMessage,
    message,
    isUnsupported
      ? i18n.t('messageSendingErrorBodyUnsupportedExtension', { extension: error.details?.extension })
      : undefined,
  );
}

function* handleMissingFile(message: OfflineMessage) {
  const { roomId, optimisticId } = message;
  yield* logEngine(`file not found, deleting message ${optimisticId}`);
  yield* put(deleteOptimisticMessage({ roomId, optimisticId }));
  const filename = 'file' in message ? message.file.filename : undefined;
  yield* put(showError({ title: i18n.t('fileServiceSendingErrorTitle'), message: filename }));
  yield* waitUntilRemoved(message);
}

/** Another workflow takes a message out of the queue. Until then it would still be the next one to send. */
function* waitUntilRemoved({ optimisticId }: OfflineMessage) {
  yield* waitFor((state: OfflineMessageSlice) => !selectOfflineMessageByOptimisticId(optimisticId)(state));
}

/** Nobody waits for a long film that its author has dropped, nor for one of somebody who has signed out. */
function* waitUntilTakenBack({ optimisticId }: OfflineMessage) {
  yield* waitFor(
    (state: OfflineMessageSlice & UserSlice) => !selectOwnQueue(state).some((own) => own.optimisticId === optimisticId),
  );
}

/**
 * How often the rooms, the queue and the notification hear of what left. To tell them of one message takes as long as to
 * send the next, and of several no longer than of one.
 */
const REPORT_PAUSE_MS = 1000;
/** An answer that comes sooner than this would find the phone telling of others, and the next message waiting. */
const QUICK_ANSWER_MS = 10;
/** To tell of more would take longer than the call that is on its way meanwhile, and keep the next one waiting. */
const REPORT_LENGTH = 5;

/** What has left and wasn't reported yet. If the app ends before that, the back end knows these messages already. */
type Progress = { sent: readonly OfflineMessage[]; reportedAt: number };

/** Tells the rooms and the queue that the back end has the messages, or the oldest of them. */
function* reportSent(progress: Progress, length = progress.sent.length) {
  const sent = progress.sent.slice(0, length);
  progress.sent = progress.sent.slice(length);
  if (progress.sent.length === 0) progress.reportedAt = performance.now();
  if (sent.length === 0) return;
  const state = yield* select();
  const actions = sent.flatMap((message) => {
    const { roomId, optimisticId } = message;
    // Its document takes the place of what the room shows of it, and may have come already.
    const isAwaited = selectMessageInRoom(roomId, optimisticId)(state) !== undefined;
    return [
      ...(isAwaited ? [OfflineMessageStateActions.keepAnswered(message)] : []),
      incrementSentCount(),
      successSendingMessage({ roomId, optimisticId }),
      offlineMessageSendSuccess(message),
      // Only a file needs a workflow of its own to go.
      ...('file' in message
        ? [OfflineMessageActions.deleteOfflineMessage(optimisticId)]
        : forgetOfflineMessage(optimisticId)),
    ];
  });
  // Screens draw what became of several messages at once.
  yield* put(withoutHurry(BatchActions({ actions })));
  for (const message of sent) yield* waitUntilRemoved(message);
}

/** Tells of what has left and of the message that is on its way, unless that one, too, arrives before it's time. */
function* reportDuring(sending: Promise<unknown>, message: OfflineMessage, progress: Progress) {
  do {
    const pause = Math.max(progress.reportedAt + REPORT_PAUSE_MS - performance.now(), QUICK_ANSWER_MS);
    const { isDue } = yield* race({ hasArrived: call(() => sending), isDue: delay(pause) });
    if (!isDue) return;
    yield* reportSent(progress, REPORT_LENGTH);
  } while (progress.sent.length > 0);
  // Each line by itself would cost a message as much as its way to the back end.
  yield* logEngine(
    'next message is defined: true',
    'updating notification',
    'updating progress bar',
    'sending message',
  );
  yield* call(updateBackgroundEngineNotification, message.roomId);
  const { sendableQueue, sentCount } = yield* select(selectParams);
  updateProgressBar({ value: sentCount + 1, max: sendableQueue.length + sentCount }, message.type);
}

function* waitUntilUnreachable() {
  yield* waitFor((state: Parameters<typeof selectParams>[0]) => !selectParams(state).network.isInternetReachable);
}

/** Sends the message whose turn it is, as a rule the oldest. Returns whether to go on. */
function* sendNextMessage(progress: Progress) {
  const { sendableQueue } = yield* select(selectParams);
  const sentIds = new Set(progress.sent.map(({ optimisticId }) => optimisticId));
  const waiting = sendableQueue.filter(({ optimisticId }) => !sentIds.has(optimisticId));
  const message = pickNext(waiting);
  if (!message) {
    yield* reportSent(progress);
    yield* logEngine('next message is defined: false', 'no more message -> stop service');
    yield* put(stopBackgroundServiceRequest());
    return false;
  }

  // By the time that it's refused, the list of conversations may have lost the one that is gone.
  const roomTitle = yield* select(selectRoomTitle(message.roomId));
  const takingBack = new AbortController();
  const sending = trySendMessage(message, takingBack.signal);
  const startedAt = performance.now();
  const networkLoss = yield* fork(waitUntilUnreachable);
  // Until the call has left.
  yield* delay(0);
  const following = findNext(waiting.filter((other) => other !== message));
  if (following) prepareAhead(following);
  yield* reportDuring(sending, message, progress);
  const { outcome } = yield* race({ outcome: call(() => sending), isTakenBack: call(waitUntilTakenBack, message) });
  // The network may be back by now, and what it lost is only noticed then.
  const wasReachable = networkLoss.isRunning();
  yield* cancel(networkLoss);
  if (!outcome) {
    takingBack.abort();
    yield* reportSent(progress);
    return true;
  }
  if (outcome.status === 'success') {
    progress.sent = [...progress.sent, message];
    return true;
  }

  yield* reportSent(progress);
  // Its author may have dropped it in the meantime, or have signed out. Then it has not failed.
  const { queue } = yield* select(selectParams);
  if (!queue.some(({ optimisticId }) => optimisticId === message.optimisticId)) return true;
  if (outcome.status === 'networkError') {
    const isSilentAlone = wasReachable && performance.now() - startedAt >= SILENCE_MS;
    if (isSilentAlone || outcome.mayWait) passedOver.add(message.optimisticId);
    yield* put(offlineMessageSendFailure(message, new Error(i18n.t('shareExtensionNetworkError'))));
    return false;
  }
  if (outcome.status !== 'serverError') yield* handleMissingFile(message);
  else if (outcome.isGone) yield* refuseAllFor(message, roomTitle);
  else yield* handleServerError(message, outcome.error);
  return true;
}

/** Before the next start, which would meet the same error at once. */
const ERROR_PAUSE_MS = 5_000;

/** Sends one message after the other until none is left or the network fails, and then asks to be stopped. */
export function* backgroundSendingSaga() {
  try {
    yield* logEngine('try starting background sending saga');
    yield* ensureBackgroundServiceRunning();
    yield* logEngine('-> starting background sending saga');
    const progress: Progress = { sent: [], reportedAt: 0 };
    while (yield* sendNextMessage(progress));
  } catch (error) {
    console.error('Error in backgroundSendingSaga', error);
    yield* logEngine(`error in backgroundSendingSaga: ${getErrorMessage(error)}`);
    yield* delay(ERROR_PAUSE_MS);
    yield* put(stopBackgroundServiceRequest());
  }
}
