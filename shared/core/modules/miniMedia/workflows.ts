/*
 * Keeps the media of subscribed rooms in the store and opens a single medium on request. Opening
 * first fetches the message, then shows photos and videos in the carousel and hands documents to
 * the device's viewer. An opening races against the user navigating elsewhere, and its loader is
 * cleared however it ends. Failures become alerts: one text for a document that can't be viewed,
 * another for whatever fails earlier.
 */
import { call, put, race, select, spawn, takeEvery } from 'typed-redux-saga';
import { Firestore } from '../../backend/documents';
import type { FileReference } from '../../domain/attachment';
import type { UserMessage } from '../../domain/message';
import type { MiniMedia } from '../../domain/miniMedia';
import { fileAllocator } from '../../files/fileAllocator';
import { fileSaver } from '../../files/fileSaver';
import { i18n } from '../../localisation';
import { trackEvent } from '../../runtime/analytics';
import { navigationService } from '../../runtime/navigationService';
import { takeCountedDeep } from '../../runtime/sagaHelpers';
import { showError } from '../alert/actions';
import { selectDirectory } from '../directory/selectors';
import { clearLoader } from '../loader/actions';
import { fetchAndAddUnknownMessage } from '../message/workflows/unknownMessages';
import { onlyMiniMediaOfType } from '../room/utils';
import { follow } from '../user/follow';
import { selectCurrentUserId } from '../user/selectors';
import { MiniMediaActions, MiniMediaStateActions } from './actions';

function* subscribeToMiniMediasSaga() {
  yield* takeCountedDeep(
    MiniMediaActions.subscribeToMiniMedias,
    MiniMediaActions.unsubscribeFromMiniMedias,
    function* (_, { payload: { roomId } }) {
      // Without a signed-in user no query is started.
      if (!(yield* select(selectCurrentUserId))) return;
      yield* follow<MiniMedia[]>(
        (deliver) => Firestore.subscribeToMiniMedias(roomId, deliver),
        (medias) => put(MiniMediaStateActions.set({ roomId, medias })),
      );
    },
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload }) => payload.roomId,
  );
}

type Opening = ReturnType<typeof MiniMediaActions.openMiniMedia>['payload'];

/** The photos and videos to page through. None when the folder has gone meanwhile. */
function* findNeighbours({ messageId, directoryId }: Opening) {
  // Outside a folder the medium is the only page. An unknown folder gives undefined instead of a
  // list, and showMedia then leaves the carousel closed.
  if (directoryId === undefined) return [messageId];
  const directory = yield* select(selectDirectory(directoryId));
  return directory && onlyMiniMediaOfType(directory.files, ['image', 'video']).map((file) => file.messageId);
}

function* showDocument({ downloadUrl, filename }: FileReference, source: string) {
  // Stands outside the try, so a failure here reaches openMiniMediaSaga and is reported as a
  // failed download, not as a document that can't be opened.
  const path = yield* call([fileAllocator, 'temporaryIfNeeded'], downloadUrl);
  try {
    yield* call([fileSaver, 'viewDocument'], path, filename);
  } catch (error) {
    console.error('Cannot open a document', error);
    yield* put(showError({ title: i18n.t('couldNotOpenDocument') }));
    // Ends here so that a document that failed to open isn't tracked as opened.
    return;
  }
  trackEvent({ eventName: 'Open Document', source, document_name: filename });
}

function* showMedia(message: UserMessage, opening: Opening) {
  const { roomId, messageId, trackingSource } = opening;
  if (message.type === 'image' || message.type === 'video') {
    const mediaIds = yield* findNeighbours(opening);
    if (mediaIds) yield* put(MiniMediaStateActions.openMiniMediaCarousel({ roomId, messageId, mediaIds }));
  } else if (message.type === 'document' && message.attachment) {
    yield* showDocument(message.attachment.original, trackingSource);
  }
}

function* openOne(opening: Opening) {
  const message = yield* call(fetchAndAddUnknownMessage, opening);
  // Without network, there is only what the device has kept.
  if (!message) throw new Error('No message found');
  // Messages of the type log have nothing to open, so they end the workflow without an alert.
  if (message.type !== 'log') yield* showMedia(message, opening);
}

/**
 * Resolves without a value once the navigation service reports that the user is elsewhere. Winning
 * the race this way cancels openOne, which then puts no further actions.
 */
const untilElsewhere = () => new Promise<void>((resolve) => void navigationService.onceElsewhere(resolve));

export function* openMiniMediaSaga({ payload, meta }: ReturnType<typeof MiniMediaActions.openMiniMedia>) {
  try {
    // Whoever has left the list on a slow network isn't led back to it.
    yield* race([call(openOne, payload), call(untilElsewhere)]);
  } catch (error) {
    console.error('Cannot fetch a medium', error);
    yield* put(showError({ title: i18n.t('couldNotDownloadDocument') }));
  } finally {
    // Runs after success, failure and cancellation alike; otherwise the loader that came with the
    // action would stay.
    yield* put(clearLoader(meta.loader.id));
  }
}

/**
 * The subscriptions are spawned, so an error in them doesn't take down the watcher for openings.
 * takeEvery lets several openings run side by side.
 */
export function* miniMediaSagas() {
  yield* spawn(subscribeToMiniMediasSaga);
  yield* takeEvery(MiniMediaActions.openMiniMedia, openMiniMediaSaga);
}
