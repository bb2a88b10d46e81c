import { call, put, select, spawn, takeEvery } from 'typed-redux-saga';
import { Firestore } from '../../backend/documents';
import type { UserMessage } from '../../domain/message';
import type { MiniMedia } from '../../domain/miniMedia';
import { fileSaver } from '../../files/fileSaver';
import { i18n } from '../../localisation';
import { trackEvent } from '../../runtime/analytics';
import { takeCountedDeep } from '../../runtime/sagaHelpers';
import { showError } from '../alert/actions';
import { clearLoader } from '../loader/actions';
import { fetchAndAddUnknownMessage } from '../message/workflows/unknownMessages';
import { follow } from '../user/follow';
import { selectCurrentUserId } from '../user/selectors';
import { MiniMediaActions, MiniMediaStateActions } from './actions';

function* subscribeToMiniMediasSaga() {
  yield* takeCountedDeep(
    MiniMediaActions.subscribeToMiniMedias,
    MiniMediaActions.unsubscribeFromMiniMedias,
    function* (_, { payload: { roomId } }) {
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

function* showMedia(message: UserMessage, trackingSource: string) {
  const { id: messageId, roomId } = message;
  if (message.type === 'image' || message.type === 'video') {
    yield* put(MiniMediaStateActions.openMiniMediaCarousel({ roomId, messageId, mediaIds: [messageId] }));
  } else if (message.type === 'document' && message.attachment) {
    const { downloadUrl, filename } = message.attachment.original;
    yield* call([fileSaver, 'viewDocument'], downloadUrl, filename);
    trackEvent({ eventName: 'Open Document', source: trackingSource, document_name: filename });
  }
}

export function* openMiniMediaSaga({ payload, meta }: ReturnType<typeof MiniMediaActions.openMiniMedia>) {
  try {
    const message = yield* call(fetchAndAddUnknownMessage, payload);
    if (message && message.type !== 'log') yield* showMedia(message, payload.trackingSource);
  } catch (error) {
    console.error('Cannot open a medium', error);
    yield* put(showError({ title: i18n.t('couldNotOpenDocument') }));
  } finally {
    yield* put(clearLoader(meta.loader.id));
  }
}

export function* miniMediaSagas() {
  yield* spawn(subscribeToMiniMediasSaga);
  yield* takeEvery(MiniMediaActions.openMiniMedia, openMiniMediaSaga);
}
