import { put } from 'typed-redux-saga';
import { i18n } from '../../localisation';
import type { TrackedEvent } from '../../runtime/analytics';
import { getExtension } from '../../runtime/helpers';
import { Timings } from '../../runtime/timings';
import { showError } from '../alert/actions';
import type { OfflineMessage } from '../offlineMessage/types';
import { errorSendingMessage, successSendingMessage } from './actions';
import { deliver } from './delivery';

type FileMessage = Extract<OfflineMessage, { file: unknown }>;

const measuredTypes: ReadonlySet<string> = new Set(['image', 'video', 'audio']);

/**
 * Resolves once the back end has the message. It knows the message by its optimistic id, so that one whose answer was
 * lost can be sent again.
 */
export async function sendMessage(message: OfflineMessage, takenBack: AbortSignal): Promise<void> {
  const span = ['send_message', message.optimisticId] as const;
  Timings.startSpan(span);
  await deliver(message, takenBack);
  const { type } = message;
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

export function* notifySuccessSendingMessage({ roomId, optimisticId }: OfflineMessage) {
  yield* put(successSendingMessage({ roomId, optimisticId }));
}

export function* notifyErrorSendingMessage(
  { roomId, optimisticId }: OfflineMessage,
  reason = i18n.t('messageSendingErrorBody'),
) {
  yield* put(errorSendingMessage({ roomId, optimisticId }));
  yield* put(showError({ title: i18n.t('messageSendingErrorTitle'), message: reason }));
}
