/*
 * Decides when to ask for the notification permission: at the second session, the first invitation
 * and the first sent message. The sagas wait for the stored counters, then compare a count with
 * the one number at which to ask. As the counts are stored, an occasion doesn't come back after a
 * restart.
 */
import { put, select, takeEvery } from 'typed-redux-saga';
import { globalPermissionRequester } from '../../runtime/globalPermissionRequester';
import { waitForRestored } from '../../runtime/persistence';
import { updateSentMessagesCount } from '../message/actions';
import { UserActions } from '../user/actions';
import { PermissionRequestStrategyActions, PermissionRequestStrategyStateActions } from './actions';
import {
  selectCurrentSessionUserId,
  selectNumberOfSentInvites,
  selectNumberOfSentMessages,
  selectNumberOfSession,
} from './selectors';
import { PERMISSION_REQUEST_STRATEGY_STORAGE_KEY } from './state';

/**
 * A count read or raised before the stored one is back would start from zero and could ask again.
 */
const waitForCounters = () => waitForRestored(PERMISSION_REQUEST_STRATEGY_STORAGE_KEY);

/** The answer is the phone's to remember. Asked or not, the occasion has passed. */
function requestNotifications(from: string): void {
  // Nobody waits for the answer, and a failed request is logged without stopping the saga.
  globalPermissionRequester.request('notification', from).catch(console.error);
}

function* countSessionSaga({ payload }: ReturnType<typeof UserActions.userConnectedToFirebase>) {
  yield* waitForCounters();
  // The authentication service may report the same sign-in again.
  if (yield* select(selectCurrentSessionUserId)) return;
  yield* put(PermissionRequestStrategyStateActions.setCurrentSessionUserId(payload.userAuth.uid));
  yield* put(PermissionRequestStrategyStateActions.incrementNumberOfSessions());
  // Comes last, because requestOnSecondSessionSaga reads the count that the line before has
  // raised.
  yield* put(PermissionRequestStrategyActions.numberOfSessionsChanged());
}

function* requestOnSecondSessionSaga() {
  yield* waitForCounters();
  // The first process counts 1 and stays silent, the second counts 2 and asks, the third counts 3.
  if ((yield* select(selectNumberOfSession)) === 2) requestNotifications('second-session-started');
}

function* requestOnFirstInviteSaga() {
  yield* waitForCounters();
  yield* put(PermissionRequestStrategyStateActions.incrementNumberOfSentInvites());
  // The count is already raised here, so the first invitation reads 1 and the next one 2.
  if ((yield* select(selectNumberOfSentInvites)) === 1) requestNotifications('invited-someone');
}

function* requestOnFirstMessageSaga() {
  yield* waitForCounters();
  // Reducers run before sagas, so the message that started this saga is already counted.
  if ((yield* select(selectNumberOfSentMessages)) === 1) requestNotifications('sent-first-message');
}

/**
 * People are asked whether they want notifications once they have shown interest, not when they first open the app.
 */
export function* permissionRequestStrategySagas() {
  yield* takeEvery(UserActions.userConnectedToFirebase, countSessionSaga);
  yield* takeEvery(PermissionRequestStrategyActions.numberOfSessionsChanged, requestOnSecondSessionSaga);
  yield* takeEvery(PermissionRequestStrategyActions.didInvite, requestOnFirstInviteSaga);
  yield* takeEvery(updateSentMessagesCount, requestOnFirstMessageSaga);
}
