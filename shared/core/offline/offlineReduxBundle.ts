import { createAction } from '@reduxjs/toolkit';
import { put, takeEvery } from 'typed-redux-saga';
import { i18n } from '../localisation';
import { showError } from '../modules/alert/actions';
import { UserActions } from '../modules/user/actions';
// Has the background job scheduled as soon as there is something to send.
import './backgroundService';
import { OfflineReduxBundle } from './reduxBundle';

/** Something that was done offline could not be kept. */
export const OfflineErrorAction = createAction('@offline/error');

export const offlineReduxBundle = new OfflineReduxBundle(OfflineErrorAction, UserActions.userDisconnectedFromFirebase);

function* showOfflineErrorSaga() {
  yield* put(showError({ title: i18n.t('error'), message: i18n.t('errorServer') }));
}

export function* offlineBundleSagas() {
  yield* takeEvery(OfflineErrorAction, showOfflineErrorSaga);
}
