import { call, delay, put, race, select } from 'typed-redux-saga';
import { Api } from '../../../../backend/api';
import { HttpError } from '../../../../backend/errors';
import { untilAnswered } from '../../../../backend/untilAnswered';
import { i18n } from '../../../../localisation';
import { offlineReduxBundle } from '../../../../offline/offlineReduxBundle';
import { trackEvent } from '../../../../runtime/analytics';
import { navigationService } from '../../../../runtime/navigationService';
import { waitFor } from '../../../../runtime/sagaHelpers';
import { showError } from '../../../alert/actions';
import { setLoader } from '../../../loader/actions';
import { LoaderStatus } from '../../../loader/types';
import { ModularFolderActions } from '../../../modularFolder/actions';
import { selectModularFolderExists } from '../../../modularFolder/selectors';
import { selectSchemaName } from '../../../schema/selectors';
import {
  type attachToFolderFromSelection,
  attachToFolderFromSelectionFailure,
  attachToFolderFromSelectionSuccess,
  type createFolderFromSelection,
  createFolderFromSelectionFailure,
  createFolderFromSelectionSuccess,
  type unflagMessage,
} from '../../actions';
import { selectMessageSelectionAsArray } from '../../selectors';
import { resetSelection } from '../resetSelection';
import { nameSelectionSource } from './sources';
import { tellSuccess } from './tellSuccess';

/** After so long the record's own screen may wait for it. */
const LONGEST_WAIT_MS = 5000;

type Place = { roomId: string; folderId: string; schemaId: string };

const RECORD_SCREEN = 'ModularFolderDetails';

/** Not for those who went elsewhere meanwhile, nor for those who fill a column of the record on its own screen. */
function openRecord(place: Place, location: string): void {
  if (location === RECORD_SCREEN || navigationService.getLocation() !== location) return;
  navigationService.navigate(RECORD_SCREEN, { ...place, animateBack: false });
}

/** Not every screen that messages are selected on follows the room's records. */
function* waitForRecord({ roomId, folderId }: Place) {
  yield* put(ModularFolderActions.subscribeForRoom({ roomId }));
  yield* race([call(waitFor, selectModularFolderExists(folderId)), delay(LONGEST_WAIT_MS)]);
  yield* put(ModularFolderActions.unsubscribeForRoom({ roomId }));
}

export function* createRecordSaga({ payload, meta }: ReturnType<typeof createFolderFromSelection>) {
  const { roomId, schemaId, loaderId } = payload;
  const messageIds = yield* select(selectMessageSelectionAsArray(roomId));
  if (messageIds.length === 0) {
    yield* put(setLoader({ id: loaderId, status: LoaderStatus.SUCCESS }));
    return;
  }
  const location = navigationService.getLocation();
  let created: Awaited<ReturnType<typeof Api.addModularFolder>>;
  try {
    created = yield* call(Api.addModularFolder, { roomId, schemaId, messageIds });
  } catch (error) {
    console.error('Cannot make a record of messages', error);
    yield* put(showError({ title: i18n.t('attachToModularFolderAlert.newFolder.error') }));
    yield* put(createFolderFromSelectionFailure(error, meta));
    yield* resetSelection(roomId, 'attach');
    return;
  }
  const place = { roomId, schemaId, folderId: created.folderId };
  yield* waitForRecord(place);
  yield* tellSuccess('attachToModularFolderAlert.newFolder', created.successRate);
  yield* put(createFolderFromSelectionSuccess(meta));
  yield* resetSelection(roomId, 'attach');
  openRecord(place, location);
}

const describeRefusal = (error: unknown) =>
  HttpError.isHttpErrorWithCode(error, 'AttachmentCountExceededError')
    ? { title: i18n.t('modular_default.uploadError'), message: i18n.t('modular_default.attachmentCountExceededError') }
    : { title: i18n.t('attachToModularFolderAlert.existingFolder.error') };

export function* attachToRecordSaga({ payload, meta }: ReturnType<typeof attachToFolderFromSelection>) {
  const { roomId, schemaId, folderTitle, isRoomExternal, columnKey, loaderId } = payload;
  const folderId = yield* select(offlineReduxBundle.selectCorrespondingId(payload.folderId));
  const messageIds = yield* select(selectMessageSelectionAsArray(roomId));
  if (messageIds.length === 0) {
    yield* put(setLoader({ id: loaderId, status: LoaderStatus.SUCCESS }));
    return;
  }
  trackEvent({
    eventName: 'Attach To Object Record',
    room_id: roomId,
    element_count: messageIds.length,
    from: yield* nameSelectionSource(roomId),
    schema_id: schemaId,
    schema_name: (yield* select(selectSchemaName(schemaId))) ?? '',
    record_title: folderTitle,
    media_extension: 'unknown',
    is_shared: isRoomExternal,
  });
  const location = navigationService.getLocation();
  const attachment = { roomId, folderId, messageIds, columnKey };
  try {
    const { successRate } = yield* call(() =>
      untilAnswered(() => Api.addModularFolderAttachmentsFromMessages(attachment)),
    );
    yield* tellSuccess('attachToModularFolderAlert.existingFolder', successRate);
    yield* put(attachToFolderFromSelectionSuccess(meta));
  } catch (error) {
    console.error('Cannot put messages into a record', error);
    yield* put(showError(describeRefusal(error)));
    yield* put(attachToFolderFromSelectionFailure(error, meta));
  }
  yield* resetSelection(roomId, 'attach');
  openRecord({ roomId, folderId, schemaId }, location);
}

/** The message comes back without its marks. */
export function* detachFromRecordsSaga({ payload }: ReturnType<typeof unflagMessage>) {
  try {
    yield* call(() => untilAnswered(() => Api.unflagModularFoldersMessage(payload)));
  } catch (error) {
    console.error('Cannot take a message out of its records', error);
  }
}
