/*
 * Puts messages into a room's directories and takes them out again. A selection or a single
 * dropped message goes through the same path: it is tracked, split into parts, and each part is
 * sent until the back end answers. Refusals that concern the messages themselves are kept apart
 * from other errors, because they neither stop the remaining parts nor keep the selection alive.
 * Selection sagas report their outcome through success and failure actions that carry the meta of
 * the request, while the drop saga sets its loader itself.
 */
import { call, put, select, takeEvery } from 'typed-redux-saga';
import { Api } from '../../../../backend/api';
import { HttpError } from '../../../../backend/errors';
import { untilAnswered } from '../../../../backend/untilAnswered';
import { i18n } from '../../../../localisation';
import { trackEvent } from '../../../../runtime/analytics';
import { toChunks } from '../../../../runtime/helpers';
import { navigationService } from '../../../../runtime/navigationService';
import { showError, showInfo, showSuccess } from '../../../alert/actions';
import { selectDirectory } from '../../../directory/selectors';
import { setLoader } from '../../../loader/actions';
import { LoaderStatus } from '../../../loader/types';
import {
  type attachInDirectoryFromSelection,
  attachInDirectoryFromSelectionFailure,
  attachInDirectoryFromSelectionSuccess,
  fillDirectoryWithMessage,
  type removeMessagesFromDirectory,
  removeMessagesFromDirectoryFailure,
  removeMessagesFromDirectorySuccess,
} from '../../actions';
import { resetSelection } from '../resetSelection';
import { finishSelection, readSelection } from './selection';
import { nameSelectionSource } from './sources';
import { tellSuccess } from './tellSuccess';

type Filing = { roomId: string; directoryId: string; messageIds: readonly string[] };
type Described = { roomId: string; directoryId: string; count: number; from: string; extension?: string };

/**
 * A directory that the store doesn't hold is tracked with an empty name.
 */
export function* trackFiling({ roomId, directoryId, count, from, extension = 'unknown' }: Described) {
  trackEvent({
    eventName: 'Attach To Directory',
    room_id: roomId,
    element_count: count,
    from,
    directory_id: directoryId,
    directory_name: (yield* select(selectDirectory(directoryId)))?.name ?? '',
    media_extension: extension,
  });
}

const areThereAlready = (error: unknown) => HttpError.isHttpErrorWithCode(error, 'AllFilesAlreadyExist');

const areUnsupported = (error: unknown) => HttpError.isHttpErrorWithCode(error, 'NoSupportedFiles');
const isAboutMessages = (error: unknown) => areThereAlready(error) || areUnsupported(error);

function fileAtOnce(filing: Filing): Promise<void> {
  // Counted because the same refusal means two things: on the first try the files were there
  // before, on a later one an earlier try may have put them there.
  let tries = 0;
  return untilAnswered(async () => {
    tries += 1;
    try {
      await Api.addDirectoryFilesFromMessages(filing);
    } catch (error) {
      // The first try put them there, and only its answer was lost.
      if (tries === 1 || !areThereAlready(error)) throw error;
    }
  });
}

/** As many as the back end takes at once. */
const LARGEST_PART = 1000;

/** A part that brings nothing new is no failure where another one does. */
async function fileMessages({ messageIds, ...directory }: Filing): Promise<void> {
  // With 2500 messages there are three requests, of 1000, 1000 and 500, sent one after the other.
  const parts = toChunks(messageIds, LARGEST_PART);
  const refusals: unknown[] = [];
  for (const part of parts) {
    try {
      await fileAtOnce({ ...directory, messageIds: part });
    } catch (error) {
      // Any other error ends the loop: later parts aren't sent, and earlier ones stay in the
      // directory.
      if (!isAboutMessages(error)) throw error;
      refusals.push(error);
    }
  }
  // If two of three parts are refused, the third one counts and the whole is a success. If all
  // three are, the first refusal stands for them all.
  if (refusals.length === parts.length) throw refusals[0];
}

/** Without a count, it speaks of one message. */
function describeRefusal(error: unknown, count?: number) {
  if (areThereAlready(error)) {
    return showInfo({ title: i18n.t('attachInDirectoryAlert.allFilesAlreadyExist', { count }) });
  }
  if (areUnsupported(error)) return showError({ title: i18n.t('attachInDirectoryAlert.noSupportedFiles', { count }) });
  if (HttpError.isHttpErrorWithCode(error, 'TooManyFiles')) {
    return showError({ title: i18n.t('attachInDirectoryAlert.tooManyFiles') });
  }
  // Whatever has no text of its own, a lost network included, ends up with the general error.
  const isRoomFull = HttpError.isHttpErrorWithCode(error, 'TooManyFilesInRoom');
  return showError({ title: i18n.t(`attachInDirectoryAlert.${isRoomFull ? 'tooManyFilesInRoom' : 'error'}`) });
}

const DIRECTORY_SCREEN = 'RoomDirectory';

export function* attachInDirectorySaga({ payload, meta }: ReturnType<typeof attachInDirectoryFromSelection>) {
  const { roomId, directoryId, loaderId } = payload;
  // Read once at the start: the request, the count in the messages and the end of the selection
  // all refer to this state, whatever is selected meanwhile.
  const selection = yield* readSelection(roomId);
  const { messageIds, location } = selection;
  // Nothing is sent or tracked for an empty selection, but the loader still has to end.
  if (messageIds.length === 0) {
    yield* put(setLoader({ id: loaderId, status: LoaderStatus.SUCCESS }));
    return;
  }
  // Tracked before the request, so attempts that fail are counted too.
  yield* trackFiling({ roomId, directoryId, count: messageIds.length, from: yield* nameSelectionSource(roomId) });
  try {
    yield* call(fileMessages, { roomId, directoryId, messageIds });
    yield* tellSuccess('attachInDirectoryAlert', 'total');
    yield* put(attachInDirectoryFromSelectionSuccess(meta));
  } catch (error) {
    console.error('Cannot put messages into a directory', error);
    yield* put(describeRefusal(error, messageIds.length));
    yield* put(attachInDirectoryFromSelectionFailure(error, meta));
    // It may succeed later or with another directory, and nobody wants to select all of it once more.
    if (!isAboutMessages(error)) return;
  }
  // Reached after a success, and also after a refusal about the messages, since trying the same
  // ones again would bring nothing.
  const isWaiting = yield* finishSelection(selection);
  // Who fills a directory on its own screen sees it already.
  if (isWaiting && location !== DIRECTORY_SCREEN) navigationService.afterAttachInDirectory(roomId, directoryId);
}

export function* takeOutOfDirectorySaga({ payload, meta }: ReturnType<typeof removeMessagesFromDirectory>) {
  // The loader's id is split off so that the request carries the remaining fields alone.
  const { loaderId: _, ...files } = payload;
  try {
    yield* call(() => untilAnswered(() => Api.removeDirectoryFiles(files)));
  } catch (error) {
    console.error('Cannot take messages out of a directory', error);
    yield* put(showError({ title: i18n.t('errorServer') }));
    yield* put(removeMessagesFromDirectoryFailure(error, meta));
    return;
  }
  // Only after the back end has agreed; on a failure the return above leaves the selection as it
  // is.
  yield* resetSelection(payload.roomId, 'notDefined');
  yield* put(removeMessagesFromDirectorySuccess(meta));
}

function* fillWithMessageSaga({ payload }: ReturnType<typeof fillDirectoryWithMessage>) {
  const { loaderId, roomId, directoryId, messageId } = payload;
  yield* trackFiling({ roomId, directoryId, count: 1, from: 'message drag&drop' });
  try {
    // A single id makes a single part, so here a refusal about the message is always thrown and
    // told.
    yield* call(fileMessages, { roomId, directoryId, messageIds: [messageId] });
  } catch (error) {
    console.error('Cannot put a message into a directory', error);
    yield* put(describeRefusal(error));
    // Ends the loader by hand, as no failure action is dispatched on this path.
    yield* put(setLoader({ id: loaderId, status: LoaderStatus.FAILURE, error }));
    return;
  }
  yield* put(setLoader({ id: loaderId, status: LoaderStatus.SUCCESS }));
  yield* put(showSuccess({ title: i18n.t('fillDirectorySuccess') }));
}

export function* fillDirectoryFromMessageDropSaga() {
  yield* takeEvery(fillDirectoryWithMessage, fillWithMessageSaga);
}
