/*
 * Links a room to an external storage address and unlinks it again, both through the back end.
 * Each saga catches a failed call and shows an error alert, so the failure doesn't reach whoever
 * runs the saga. Linking also shows a loader under the id that came with the action, while
 * unlinking shows no progress.
 */
import { call, put } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { untilAnswered } from '../../../backend/untilAnswered';
import { i18n } from '../../../localisation';
import { showError } from '../../alert/actions';
import { clearLoader, setLoader } from '../../loader/actions';
import { LoaderStatus } from '../../loader/types';
import type { connectRoomToExternal, disconnectRoomToExternal } from '../actions';
import { getSharepointErrorMessage } from '../utils';

/** An address that can't be linked is an answer, not a failed call. */
async function synchronizeRoom(roomId: string, sharepointUrl: string): Promise<void> {
  const { data } = await untilAnswered(() => Api.synchronizeRoomWithSharepoint({ roomId, sharepointUrl }));
  // Thrown here, an error inside the answer reaches the same catch in the saga as a call that
  // failed.
  if (data?.error) throw new Error(data.error);
}

export function* connectRoomToExternalSaga({ payload }: ReturnType<typeof connectRoomToExternal>) {
  const { loaderId, roomId, microsoftStorage } = payload;
  yield* put(setLoader({ id: loaderId, status: LoaderStatus.LOADING }));
  try {
    if (microsoftStorage) yield* call(synchronizeRoom, roomId, microsoftStorage);
  } catch (error) {
    yield* put(showError({ title: i18n.t('sharepointErrorTitle'), message: getSharepointErrorMessage(error) }));
  }
  // Reached after success, after a failure and without an address alike, since the catch above
  // keeps the error. Inside the try, a failure would leave the loader turning.
  yield* put(clearLoader(loaderId));
}

export function* disconnectRoomToExternalSaga({ payload }: ReturnType<typeof disconnectRoomToExternal>) {
  const { roomId, microsoftStorage } = payload;
  if (!microsoftStorage) return;
  try {
    yield* call(untilAnswered, () => Api.stopSynchronizeRoomWithSharepoint({ roomId }));
  } catch {
    yield* put(showError({ title: i18n.t('sharepointErrorTitle'), message: i18n.t('unknown') }));
  }
}
