/*
 * Makes one attempt at getting a message to the back end and sorts what came of it into success,
 * network trouble, a refusal or a lost file. The delivery is timed, and analytics hear of its
 * result on the way. An error of the delivery itself becomes an outcome, or nothing once the
 * signal is aborted. The two sagas at the end make no attempt of their own: they tell the store,
 * and after a failure the user too.
 */
import { put } from 'typed-redux-saga';
import { messageDocuments } from '../../backend/documents/messages';
import { HttpError } from '../../backend/errors';
import { fileAllocator } from '../../files/fileAllocator';
import { i18n } from '../../localisation';
import { type TrackedEvent, trackEvent } from '../../runtime/analytics';
import { getExtension } from '../../runtime/helpers';
import { Timings } from '../../runtime/timings';
import { showError } from '../alert/actions';
import type { OfflineMessage } from '../offlineMessage/types';
import { errorSendingMessage, successSendingMessage } from './actions';
import { deliver, isUnfiled } from './delivery';
import { describeError } from './describeError';
import { isConversationGone } from './isConversationGone';

type FileMessage = Extract<OfflineMessage, { file: unknown }>;

const measuredTypes: ReadonlySet<string> = new Set(['image', 'video', 'audio']);

/**
 * Resolves once the back end has the message. It knows the message by its optimistic id, so that one whose answer was
 * lost can be sent again.
 */
export async function sendMessage(message: OfflineMessage, takenBack: AbortSignal): Promise<void> {
  // The optimistic id is part of the key, so that messages under way at the same time are timed
  // apart. Start and stop must get the same key.
  const span = ['send_message', message.optimisticId] as const;
  Timings.startSpan(span);
  await deliver(message, takenBack);
  const { type } = message;
  // A document has a file too, but its type isn't among the measured ones, so it reports -1 just
  // as a text does.
  Timings.stopSpan(span, { type, size: 'file' in message && measuredTypes.has(type) ? message.file.size : -1 });
}

const describeFile = ({ file }: FileMessage) => ({
  media_size_mb: file.size ?? null,
  media_extension: getExtension(file.filename ?? ''),
});

function describeContent(message: OfflineMessage): Record<string, unknown> {
  switch (message.type) {
    case 'text':
      return { character_count: message.text.length };
    case 'image':
    case 'video':
      return { character_count: message.caption?.length ?? 0, ...describeFile(message) };
    case 'document':
      return describeFile(message);
    case 'forwarded':
      return { from_room_id: message.initialRoomId };
    default:
      return {};
  }
}

export const getTrackDataSendMessageAttemptFromMessage = (message: OfflineMessage): TrackedEvent => ({
  eventName: 'Send Message Attempt',
  message_type: message.type,
  room_id: message.roomId,
  request_id: message.optimisticId,
  ...describeContent(message),
});

/**
 * A networkError without mayWait comes from judgeWithoutFile, which can't tell.
 */
type Outcome =
  | { readonly status: 'success' | 'fileNotFoundError' }
  | { readonly status: 'networkError'; readonly mayWait?: boolean }
  | { readonly status: 'serverError'; readonly error: unknown; readonly isGone: boolean };

/** Another tab of the browser may have sent it, and taken its file off the device. */
async function judgeWithoutFile({ roomId, optimisticId }: OfflineMessage): Promise<Outcome> {
  try {
    const sentId = await messageDocuments.fetchSentMessageId(roomId, optimisticId);
    return { status: sentId ? 'success' : 'fileNotFoundError' };
  } catch (error) {
    // A lookup that may be repeated leaves the question open, so the file isn't given up for lost
    // yet.
    return { status: HttpError.isWorthRepeating(error) ? 'networkError' : 'fileNotFoundError' };
  }
}

/** Says what came of one attempt; nothing if the message was taken back meanwhile. */
export async function trySendMessage(message: OfflineMessage, takenBack: AbortSignal): Promise<Outcome | undefined> {
  // Asked before the attempt, so that mayWait speaks of the state in which it began.
  const wasUnfiled = isUnfiled(message);
  try {
    await sendMessage(message, takenBack);
  } catch (error) {
    // Only a failure is dropped like this: a delivery that resolves counts as a success even if
    // the signal was aborted meanwhile.
    if (takenBack.aborted) return undefined;
    console.error('Cannot send a message', error);
    // Looked at before the kind of error, since a repeat has nothing to send once the file is
    // gone. The outcome can still be a success, although this attempt threw.
    if ('file' in message && !(await fileAllocator.exists(message.file.path))) {
      const outcome = await judgeWithoutFile(message);
      if (outcome.status === 'fileNotFoundError')
        trackEvent({ eventName: 'Send Message File Not Found Error', ...describeError(error, message) });
      return outcome;
    }
    if (HttpError.isWorthRepeating(error)) {
      trackEvent({
        eventName: 'Send Message Network Error',
        room_id: message.roomId,
        elapsed_duration_ms: HttpError.isNetworkError(error) ? error.elapsedDurationMs : -1,
        message_type: message.type,
      });
      // A text that was filed before the attempt gets false here; a file message gets true as well
      // when the error is one without a room.
      return { status: 'networkError', mayWait: wasUnfiled || ('file' in message && HttpError.isWithoutRoom(error)) };
    }
    trackEvent({ eventName: 'Send Message Server Error', ...describeError(error, message) });
    return { status: 'serverError', error, isGone: await isConversationGone(message.roomId, error) };
  }
  trackEvent(getTrackDataSendMessageAttemptFromMessage(message));
  return { status: 'success' };
}

export function* notifySuccessSendingMessage({ roomId, optimisticId }: OfflineMessage) {
  yield* put(successSendingMessage({ roomId, optimisticId }));
}

/**
 * The default is looked up at each call without a reason, so it follows the language of that
 * moment.
 */
export function* notifyErrorSendingMessage(
  { roomId, optimisticId }: OfflineMessage,
  reason = i18n.t('messageSendingErrorBody'),
) {
  yield* put(errorSendingMessage({ roomId, optimisticId }));
  yield* put(showError({ title: i18n.t('messageSendingErrorTitle'), message: reason }));
}
