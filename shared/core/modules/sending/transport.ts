import { identity } from 'platform/identity';
import { put } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { messageDocuments } from '../../backend/documents/messages';
import { HttpError } from '../../backend/errors';
import { fileAllocator } from '../../files/fileAllocator';
import { fileUpload } from '../../files/fileUpload';
import { i18n } from '../../localisation';
import type { TrackedEvent } from '../../runtime/analytics';
import { getExtension } from '../../runtime/helpers';
import { wait } from '../../runtime/sagaHelpers';
import { Timings } from '../../runtime/timings';
import { showError } from '../alert/actions';
import type { OfflineMessage } from '../offlineMessage/types';
import { errorSendingMessage, successSendingMessage } from './actions';

type FileMessage = Extract<OfflineMessage, { file: unknown }>;
type Forward = Extract<OfflineMessage, { type: 'forwarded' }>;

/** In bytes. A picture up to here travels with the message itself. */
const ONESHOT_LIMIT = 1024 * 1024;

const SOURCE_TRIES = 5;
const SOURCE_PAUSE_MS = 1000;

/** Somebody else may have signed in by now, in whose name the message would appear. */
function requireSender({ senderId }: OfflineMessage): void {
  if (identity.currentIdentity()?.uid !== senderId) throw new HttpError(401, 'The sender has signed out');
}

async function uploadFile(message: FileMessage) {
  const { roomId, answerTo, file, optimisticId } = message;
  const { filename = '' } = file;
  const target = await Api.createFileMessageUploadPath({ roomId, filename, answerTo });
  await fileUpload.upload({ file, ...target });
  requireSender(message);
  return { filename, storagePath: target.storagePath, optimisticId };
}

async function sendFile(message: FileMessage): Promise<void> {
  const { roomId, answerTo, caption, coords } = message;
  const content = await uploadFile(message);
  const description = message.type === 'document' ? {} : { caption, coords };
  await Api.addFileMessageAtomically({ roomId, content: { ...content, ...description }, answerTo });
}

async function sendImage(message: Extract<FileMessage, { type: 'image' }>): Promise<void> {
  const { roomId, optimisticId, answerTo, file, caption, coords } = message;
  const size = file.size ?? (await fileAllocator.size(file.path));
  if (size === 0 || size > ONESHOT_LIMIT) await sendFile(message);
  else await Api.sendOneshotImage({ roomId, optimisticId, answerTo, content: { file, caption, coords } });
}

/**
 * A message that still waited when it was forwarded only had this device's id. It has left since, being the older one; the
 * documents may show it a moment later.
 */
async function findForwardedId({ initialRoomId, initialMessage }: Forward): Promise<string> {
  const { id } = initialMessage;
  if (initialMessage.type === 'log' || initialMessage.optimisticId !== id) return id;
  for (let tries = 1; tries <= SOURCE_TRIES; tries += 1) {
    const sentId = await messageDocuments.fetchSentMessageId(initialRoomId, id);
    if (sentId) return sentId;
    await wait(SOURCE_PAUSE_MS);
  }
  throw new HttpError(404, 'The forwarded message has not been sent');
}

async function deliver(message: OfflineMessage): Promise<void> {
  requireSender(message);
  const { roomId, optimisticId, answerTo } = message;
  switch (message.type) {
    case 'text':
      await Api.addTextMessage({ roomId, text: message.text, optimisticId, answerTo });
      break;
    case 'image':
      await sendImage(message);
      break;
    case 'video':
    case 'document':
      await sendFile(message);
      break;
    case 'audio':
      await Api.addAudioMessageAtomically({ roomId, content: await uploadFile(message), answerTo });
      break;
    case 'geolocation':
      await Api.addGeolocationMessage({ roomId, geolocation: message.geolocation, optimisticId, answerTo });
      break;
    case 'forwarded':
      await Api.forwardMessageInRoom({
        roomId: message.initialRoomId,
        messageId: await findForwardedId(message),
        destRoomId: roomId,
        optimisticId,
        preserveCaptions: message.preserveCaptions,
      });
  }
}

const measuredTypes: ReadonlySet<string> = new Set(['image', 'video', 'audio']);

/**
 * Resolves once the back end has the message. It knows the message by its optimistic id, so that one whose answer was
 * lost can be sent again.
 */
export async function sendMessage(message: OfflineMessage): Promise<void> {
  const span = ['send_message', message.optimisticId] as const;
  Timings.startSpan(span);
  await deliver(message);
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
