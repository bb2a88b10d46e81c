import { createAction } from '@reduxjs/toolkit';
import { put, takeEvery } from 'typed-redux-saga';
import { i18n } from '../localisation';
import { showError } from '../modules/alert/actions';
import { UserActions } from '../modules/user/actions';
// Has the background job scheduled as soon as there is something to send.
import './backgroundService';
import { ExplainedError } from './errorStrategy';
import { OfflineReduxBundle } from './reduxBundle';

/** Something that was done offline could not be kept. The payload says why, if that is known. */
export const OfflineErrorAction = createAction('@offline/error', (error?: unknown) => ({
  payload: error instanceof ExplainedError ? error.message : undefined,
}));

export const offlineReduxBundle = new OfflineReduxBundle(OfflineErrorAction, UserActions.userDisconnectedFromFirebase);

function* showOfflineErrorSaga({ payload: explanation }: ReturnType<typeof OfflineErrorAction>) {
  const text = explanation ? { title: explanation } : { title: i18n.t('error'), message: i18n.t('errorServer') };
  yield* put(showError(text));
}

export function* offlineBundleSagas() {
  yield* takeEvery(OfflineErrorAction, showOfflineErrorSaga);
}
