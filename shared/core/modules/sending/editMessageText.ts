/*
 * Carries corrected words of a message to the back end, one run of `editMessageText` for each
 * request. The correction goes into the memory state before the call and leaves it only once
 * `requestChange` has returned an outcome. After a success the run first polls the message's
 * document until it no longer holds the former words; after a failure the words go into the draft
 * state.
 */
import { call, delay, put, select, takeEvery } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { messageDocuments } from '../../backend/documents/messages';
import { HttpError } from '../../backend/errors';
import { untilReached } from '../../backend/untilReached';
import type { Message } from '../../domain/message';
import { i18n } from '../../localisation';
import { waitFor } from '../../runtime/sagaHelpers';
import { showError } from '../alert/actions';
import { requestChange } from '../apiCalls/requestChange';
import { selectNetwork } from '../app/selectors';
import type { AppSlice } from '../app/types';
import { DraftStateActions } from '../draft/actions';
import { type BegunCorrection, getCorrectionId } from '../draft/corrections';
import { MemoryStateActions } from '../memory/actions';
import { MessageActions, MessageStateActions } from '../message/actions';
import { fromMessage } from '../message/fromMessage';
import { getMessageInputPartitions } from '../message/partitions';
import { selectMessageInRoom } from '../messageData/selectors';
import { selectCurrentUserId } from '../user/selectors';
import { getErrorMessage } from './describeError';

type Edit = ReturnType<typeof MessageActions.editMessageTextRequest>;

/**
 * Whatever is neither text nor audio is sent as a caption, so a new message type with other words
 * needs a case of its own.
 */
function sendEdit({ roomId, messageId, text, messageType }: Edit['payload']): Promise<unknown> {
  switch (messageType) {
    case 'text':
      return Api.editMessageText({ roomId, messageId, text });
    case 'audio':
      return Api.editMessageTranscription({ roomId, messageId, transcription: text });
    default:
      return Api.editMessageCaption({ roomId, messageId, caption: text });
  }
}

/** A picture may have no caption yet. */
const readWords = (message: Message) => getMessageInputPartitions(message) ?? [];
type Words = ReturnType<typeof readWords>;
/**
 * Compares the serialised forms, so the order of the parts and of their keys counts.
 */
const areSame = (one: Words, other: Words) => JSON.stringify(one) === JSON.stringify(other);

const RETRY_MS = 1_000;

/** Until the device has the new words: the next start may be without network, and show those that it has. */
function* waitUntilKept({ messageId, text }: Edit['payload'], userId: string, before: Words) {
  // With "a" before and "b" as the new text, reading "a" goes on waiting, while "b" ends it, and
  // so does a "c" written elsewhere. If the text didn't change, the first look ends it.
  const isFormer = (words: Words) => areSame(words, before) && !areSame(words, text);
  for (;;) {
    const found = yield* call(messageDocuments.fetchMessage, messageId, userId);
    if (!found?.message || !isFormer(readWords(found.message))) return;
    yield* delay(RETRY_MS);
    // Without a network the loop rests here instead of asking again each second.
    yield* waitFor((state: AppSlice) => selectNetwork(state).isInternetReachable);
  }
}

/** The new words show at once, and go away again if the back end refuses them. */
export function* editMessageText({ payload }: Edit) {
  const { roomId, messageId } = payload;
  const userId = yield* select(selectCurrentUserId);
  if (userId === undefined) return;
  const message = yield* select(selectMessageInRoom(roomId, messageId));
  const before = message && readWords(message);
  yield* put(MemoryStateActions.keepCorrection({ userId, correction: payload }));
  const outcome = yield* requestChange({
    key: `words ${messageId}`,
    value: payload.text,
    before: before ?? [],
    request: () => sendEdit(payload),
    ask: untilReached,
    readNews: fromMessage(roomId, messageId, readWords),
    show: (text) => MessageStateActions.editMessageText({ roomId, messageId, text }),
    tellFailure: (error) =>
      showError(
        // Removed in the meantime: a later try would change nothing.
        error instanceof HttpError && error.status === 404
          ? { title: i18n.t('removedReplyMessage') }
          : { title: i18n.t('internalError'), message: getErrorMessage(error) },
      ),
  });
  // A message that wasn't in the store has no former words to compare with, so there is nothing to
  // wait for. The wait comes before the correction is forgotten, which therefore outlasts it.
  if (outcome === 'done' && before) yield* waitUntilKept(payload, userId, before);
  // Not when there are newer words, or when the writer has signed out.
  if (outcome) yield* put(MemoryStateActions.forgetCorrection({ userId, correction: payload }));
  // Whoever tries again doesn't write them again.
  if (outcome === 'failed') {
    const value: BegunCorrection = { before, text: payload.text };
    yield* put(DraftStateActions.keepBegun({ userId, id: getCorrectionId(messageId), value }));
  }
}

export function* editMessageTextSaga() {
  // A second edit of the same message doesn't cancel the first run. Both reach `requestChange`
  // with the same key, which is made from the message's id.
  yield* takeEvery(MessageActions.editMessageTextRequest, editMessageText);
}
