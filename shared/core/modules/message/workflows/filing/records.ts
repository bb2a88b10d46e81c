/*
 * Files messages into records: makes a new record of a selection, adds a selection to an existing
 * record, or takes a message out of its records. Both selection sagas read the selection first,
 * send the request, tell the outcome, and only after a success let go of the selection and open
 * the record. Making a record needs extra care, because repeating a request whose answer was lost
 * could make a second one; the saga therefore looks for a new record among the messages before it
 * tries again.
 */
import { call, delay, put, race, select } from 'typed-redux-saga';
import { Api } from '../../../../backend/api';
import { Firestore } from '../../../../backend/documents';
import { HttpError } from '../../../../backend/errors';
import { untilAnswered } from '../../../../backend/untilAnswered';
import { i18n } from '../../../../localisation';
import { offlineReduxBundle } from '../../../../offline/offlineReduxBundle';
import { trackEvent } from '../../../../runtime/analytics';
import { toChunks } from '../../../../runtime/helpers';
import { navigationService } from '../../../../runtime/navigationService';
import { waitFor } from '../../../../runtime/sagaHelpers';
import { showError } from '../../../alert/actions';
import { setLoader } from '../../../loader/actions';
import { LoaderStatus } from '../../../loader/types';
import { ModularFolderActions } from '../../../modularFolder/actions';
import {
  selectModularFolderExists,
  selectModularFolderRoomLoadStatus,
  selectModularFolders,
} from '../../../modularFolder/selectors';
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
import { finishSelection, readSelection, type Selection } from './selection';
import { nameSelectionSource } from './sources';
import { tellSuccess } from './tellSuccess';

/** After so long the record's own screen may wait for it. */
const LONGEST_WAIT_MS = 5000;

type Place = { roomId: string; folderId: string; schemaId: string };

const RECORD_SCREEN = 'ModularFolderDetails';

/** Lets go of what is in the record now, and shows it to those who wait for it. */
function* showRecord(place: Place, selection: Selection) {
  // Finishing comes first because its answer decides whether anybody is still there to be taken to
  // the record.
  const isWaiting = yield* finishSelection(selection);
  // Who fills a column of the record on its own screen sees it already.
  if (isWaiting && selection.location !== RECORD_SCREEN) {
    navigationService.navigate(RECORD_SCREEN, { ...place, animateBack: false });
  }
}

/** Not every screen that messages are selected on follows the room's records. */
function* waitForRecord({ roomId, folderId }: Place) {
  // Subscribing brings the room's records into the store, which is what the wait below looks at.
  yield* put(ModularFolderActions.subscribeForRoom({ roomId }));
  // Whichever comes first ends the wait, so a record that doesn't arrive delays the rest by five
  // seconds at most.
  yield* race([call(waitFor, selectModularFolderExists(folderId)), delay(LONGEST_WAIT_MS)]);
  // Gives back the subscription made above, whether the record came or the time ran out.
  yield* put(ModularFolderActions.unsubscribeForRoom({ roomId }));
}

type Created = Awaited<ReturnType<typeof Api.addModularFolder>>;
type Creation = { roomId: string; schemaId: string; messageIds: readonly string[] };

/** The record that was made although its answer was lost: its messages tell where they are filed. */
async function findCreated(creation: Creation, known: ReadonlySet<string>): Promise<Created | undefined> {
  const { roomId, schemaId, messageIds } = creation;
  const pages = toChunks(messageIds).map((ids) => Firestore.fetchRecordIds(ids, roomId, schemaId));
  // One list of record ids for each message found, with the pages joined together.
  const filed = (await Promise.all(pages)).flat();
  // A record that holds one of these messages and wasn't known before the first try is taken for
  // the new one. If there is none, the answer is undefined: nothing was made as far as the
  // messages tell.
  const folderId = filed.flat().find((id) => !known.has(id));
  if (folderId === undefined) return undefined;
  // If three messages were sent and two of them list the new record, the result is "partial"; with
  // all three it is "total".
  const count = filed.filter((recordIds) => recordIds.includes(folderId)).length;
  return { folderId, successRate: count < messageIds.length ? 'partial' : 'total' };
}

function* createRecord(creation: Creation) {
  const create = () => Api.addModularFolder(creation);
  // A new record is told from those that held the messages before, which the phone has to know for that.
  const areKnown = (yield* select(selectModularFolderRoomLoadStatus(creation.roomId))) === 'network';
  // Without the room's records from the network, an old record could pass for the new one. So
  // there is a single try, and a lost answer is told as an error.
  if (!areKnown) return yield* call(create);
  // Has to be taken before the first try: later the store might hold the new record already, and
  // it would no longer be recognised as new.
  const known = new Set(Object.keys(yield* select(selectModularFolders)));
  // The second function looks for a record made by an earlier try, so that its result can stand in
  // for the lost answer.
  return yield* call(() => untilAnswered(create, () => findCreated(creation, known)));
}

function describeRefusal(error: unknown, destination: 'newFolder' | 'existingFolder') {
  // Only too many attachments get a text of their own; for other errors the text depends on
  // whether the record was to be new.
  if (!HttpError.isHttpErrorWithCode(error, 'AttachmentCountExceededError')) {
    return showError({ title: i18n.t(`attachToModularFolderAlert.${destination}.error`) });
  }
  const message = i18n.t('modular_default.attachmentCountExceededError');
  return showError({ title: i18n.t('modular_default.uploadError'), message });
}

export function* createRecordSaga({ payload, meta }: ReturnType<typeof createFolderFromSelection>) {
  const { roomId, schemaId, loaderId } = payload;
  const selection = yield* readSelection(roomId);
  const { messageIds } = selection;
  // No record is made of nothing. The loader is ended here, since no success or failure action
  // follows.
  if (messageIds.length === 0) {
    yield* put(setLoader({ id: loaderId, status: LoaderStatus.SUCCESS }));
    return;
  }
  // Declared outside the try, so that an error while waiting for or showing the record isn't told
  // as a failure to make it.
  let created: Created;
  try {
    created = yield* createRecord({ roomId, schemaId, messageIds });
  } catch (error) {
    console.error('Cannot make a record of messages', error);
    yield* put(describeRefusal(error, 'newFolder'));
    yield* put(createFolderFromSelectionFailure(error, meta));
    // The messages stay selected: nobody wants to find them all once more.
    return;
  }
  const place = { roomId, schemaId, folderId: created.folderId };
  // Comes before the success is told and the screen opens, so that the record is in the store by
  // then if it arrives in time.
  yield* waitForRecord(place);
  yield* tellSuccess('attachToModularFolderAlert.newFolder', created.successRate);
  yield* put(createFolderFromSelectionSuccess(meta));
  yield* showRecord(place, selection);
}

export function* attachToRecordSaga({ payload, meta }: ReturnType<typeof attachToFolderFromSelection>) {
  const { roomId, schemaId, folderTitle, isRoomExternal, columnKey, loaderId } = payload;
  // A record made offline may have another id by now. The request and the navigation use the
  // corresponding one, not the one in the payload.
  const folderId = yield* select(offlineReduxBundle.selectCorrespondingId(payload.folderId));
  const selection = yield* readSelection(roomId);
  const { messageIds } = selection;
  if (messageIds.length === 0) {
    yield* put(setLoader({ id: loaderId, status: LoaderStatus.SUCCESS }));
    return;
  }
  // Sent before the request, so it counts attempts, not successes.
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
  const attachment = { roomId, folderId, messageIds, columnKey };
  try {
    const { successRate } = yield* call(() =>
      untilAnswered(() => Api.addModularFolderAttachmentsFromMessages(attachment)),
    );
    // A partial success is still a success here: it changes the text, but the selection is
    // finished all the same.
    yield* tellSuccess('attachToModularFolderAlert.existingFolder', successRate);
    yield* put(attachToFolderFromSelectionSuccess(meta));
  } catch (error) {
    console.error('Cannot put messages into a record', error);
    yield* put(describeRefusal(error, 'existingFolder'));
    yield* put(attachToFolderFromSelectionFailure(error, meta));
    // Leaves before the selection is finished, so the messages stay selected for another try.
    return;
  }
  // No wait as for a new record: this one existed before the request.
  yield* showRecord({ roomId, folderId, schemaId }, selection);
}

/** The message comes back without its marks. */
export function* detachFromRecordsSaga({ payload }: ReturnType<typeof unflagMessage>) {
  // Neither outcome dispatches an action of its own; a failure shows an error, and a success is
  // silent.
  try {
    yield* call(() => untilAnswered(() => Api.unflagModularFoldersMessage(payload)));
  } catch (error) {
    console.error('Cannot take a message out of its records', error);
    yield* put(showError({ title: i18n.t('errorServer') }));
  }
}
