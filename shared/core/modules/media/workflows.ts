/*
 * Downloads or shares the files of selected messages, and closes the carousel when a notification
 * is tapped. A download takes one of three ways: a photo is saved to the gallery, a document goes
 * to the file saver, and anything else is fetched as an archive. Sharing first puts a copy of each
 * file on the device and then opens the share sheet. Both deselect the messages only after
 * success, and both end the loader entry of their command, whatever the outcome.
 */
import { links } from 'platform/links';
import { sharing } from 'platform/sharing';
import { eventChannel } from 'redux-saga';
import { call, put, select, takeEvery } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { HttpError } from '../../backend/errors';
import type { UserMessage } from '../../domain/message';
import { fileAllocator } from '../../files/fileAllocator';
import { fileSaver } from '../../files/fileSaver';
import { galleryHandler } from '../../files/galleryHandler';
import { i18n } from '../../localisation';
import { showError } from '../alert/actions';
import { CarouselStateActions } from '../app/actions';
import { deselectMessage, setMessageSelectionProperties } from '../message/actions';
import { selectMessageSelectionSource } from '../message/selectors';
import type { SelectionSource } from '../message/types';
import { fetchAndAddUnknownMessage } from '../message/workflows/unknownMessages';
import { selectMessageInRoom } from '../messageData/selectors';
import { notifications } from '../notifications/oneSignalNotifications';
import {
  downloadMediaSelection,
  downloadMediaSelectionFailure,
  downloadMediaSelectionSuccess,
  shareMediaSelection,
  shareMediaSelectionFailure,
  shareMediaSelectionSuccess,
} from './actions';

type MediaKind = 'image' | 'document';

/**
 * A selection made elsewhere has no kind: the archive is then requested without a type, and error
 * texts speak of documents.
 */
const kindsBySource: Partial<Record<SelectionSource, MediaKind>> = {
  documentGallery: 'document',
  photoGallery: 'image',
};

/**
 * The first text is for one file, the second for several.
 */
const failureTexts = {
  image: ['couldNotDownloadImage', 'couldNotDownloadImages'],
  document: ['couldNotDownloadDocument', 'couldNotDownloadDocuments'],
} as const;

type OneMessage = { roomId: string; messageId: string };

/**
 * Looks in the store first and fetches the message only if it isn't there. Callers can rely on
 * getting a user's message: a missing one or a log entry throws.
 */
function* getMessage({ roomId, messageId }: OneMessage) {
  const message =
    (yield* select(selectMessageInRoom(roomId, messageId))) ??
    (yield* call(fetchAndAddUnknownMessage, { roomId, messageId }));
  if (!message || message.type === 'log') throw new Error('No message found');
  return message;
}

const getOriginal = (message: UserMessage) =>
  message.type === 'image' || message.type === 'document' ? message.attachment?.original : undefined;

/** With a copy of its file on the device. */
export function* getCachedUrlByMessageId(reference: OneMessage) {
  const message = yield* getMessage(reference);
  const original = getOriginal(message);
  if (!original) throw new Error('Selected message is not an image or a document');
  // The pair of object and method name makes redux-saga call the method with its `this` intact.
  const fileUrl = yield* call([fileAllocator, 'temporaryIfNeeded'], original.downloadUrl);
  return { message, cached: { filename: original.filename, fileUrl } };
}

/** The back end packs them, and the phone's browser fetches the archive. */
async function downloadMultiple(roomId: string, messageIds: readonly string[], type?: MediaKind): Promise<void> {
  const { downloadUrl } = await Api.downloadFileMessages({ roomId, messageIds, type });
  await links.download(downloadUrl);
}

/**
 * Throws when the file can't be had, and leaves reporting to the caller. The kind matters only for
 * the archive, as the other two ways go by the type of the message.
 */
function* downloadOne(reference: OneMessage, kind: MediaKind | undefined) {
  const message = yield* getMessage(reference);
  if (message.type === 'image') {
    const { cached } = yield* getCachedUrlByMessageId(reference);
    // The gallery can answer false without throwing. That has to become an error here, or the
    // caller would deselect the message and report success.
    if (!(yield* call([galleryHandler, 'saveToGallery'], cached.fileUrl))) throw new Error('The photo was not saved');
  } else if (message.type === 'document' && message.attachment) {
    const { downloadUrl, filename } = message.attachment.original;
    yield* call([fileSaver, 'download'], downloadUrl, filename);
  } else {
    // Reached by a film, for example, or by a document without an attachment: the back end packs
    // an archive for this one message.
    yield* call(downloadMultiple, reference.roomId, [reference.messageId], kind);
  }
}

export function* downloadMediaSelectionSaga({ payload, meta }: ReturnType<typeof downloadMediaSelection>) {
  const { roomId, messageIds } = payload;
  const source = yield* select(selectMessageSelectionSource(roomId));
  const kind = source && kindsBySource[source];
  const [messageId] = messageIds;
  // The second check tells the type checker that `messageId` is a string. An empty selection isn't
  // single and goes the way of several.
  const isSingle = messageIds.length === 1 && messageId !== undefined;
  try {
    // With `yield*` the saga runs inside this `try`, so whatever it throws ends up in the `catch`
    // below.
    if (isSingle) yield* downloadOne({ roomId, messageId }, kind);
    else yield* call(downloadMultiple, roomId, messageIds, kind);
  } catch (error) {
    console.error('Cannot download files', error);
    const isTooMuch = HttpError.isHttpErrorWithCode(error, 'TooLarge');
    // Two photos from the gallery give `couldNotDownloadImages`, and one message of unknown kind
    // gives `couldNotDownloadDocument`.
    const title = i18n.t(failureTexts[kind ?? 'document'][isSingle ? 0 : 1]);
    yield* put(showError({ title, message: isTooMuch ? i18n.t('couldNotDownloadAtOnce') : undefined }));
    yield* put(downloadMediaSelectionFailure(error, meta));
    return;
  }
  // Reached only after success: the `return` above keeps the selection after a failure, so that it
  // can be tried again.
  yield* put(deselectMessage({ roomId, all: true }));
  yield* put(downloadMediaSelectionSuccess(meta));
}

export function* shareMediaSelectionSaga({ payload, meta }: ReturnType<typeof shareMediaSelection>) {
  const { roomId, messageIds } = payload;
  yield* put(setMessageSelectionProperties({ roomId, selectionType: 'share', status: 'inDialogFlow' }));
  const paths: string[] = [];
  try {
    // Files are prepared one after the other, which keeps the paths in the order of the selection.
    // The first that fails ends the whole attempt, so a part of the selection is never shared.
    for (const messageId of messageIds) {
      const { cached } = yield* getCachedUrlByMessageId({ roomId, messageId });
      paths.push(cached.fileUrl);
    }
  } catch (error) {
    console.error('Cannot prepare files for sharing', error);
    yield* put(showError({ title: i18n.t('couldNotShareImages') }));
    yield* put(shareMediaSelectionFailure(error, meta));
    // Takes back the dialog state set at the start, while the messages themselves stay selected.
    yield* put(setMessageSelectionProperties({ roomId, selectionType: 'notDefined', status: undefined }));
    return;
  }
  // Apart from the `try` above because the person is told nothing here: closing the sheet is their
  // own choice. It still counts as a failure, so that the loader ends and the selection is kept.
  try {
    const outcome = yield* call([sharing, 'share'], { title: i18n.t('share'), paths });
    if (outcome === 'dismissed') throw new Error('User did not share');
  } catch (error) {
    yield* put(shareMediaSelectionFailure(error, meta));
    yield* put(setMessageSelectionProperties({ roomId, selectionType: 'notDefined', status: undefined }));
    return;
  }
  yield* put(deselectMessage({ roomId, all: true }));
  yield* put(shareMediaSelectionSuccess(meta));
}

export function* mediaSagas() {
  yield* takeEvery(downloadMediaSelection, downloadMediaSelectionSaga);
  yield* takeEvery(shareMediaSelection, shareMediaSelectionSaga);
}

/** Whoever taps a notification wants to see what it tells of. */
export function* carouselSagas() {
  // The channel needs a function that ends the listening, and gets the one that adding the
  // listener returns. It emits `true` because redux-saga channels don't accept undefined, and the
  // tap itself is all that matters.
  const clicks = eventChannel<true>((emit) => notifications.addNotificationClickListener(() => emit(true)));
  yield* takeEvery(clicks, function* () {
    yield* put(CarouselStateActions.close());
  });
}
