/*
 * Follows the user's settings for a pool and carries out changes of the notification filter.
 * Delivered documents go to the store through setUserPool, and the same action serves a running
 * change as news of what the back end has. Both workflows are spawned, so an error in one doesn't
 * end the other.
 */
import { put, select, spawn, takeEvery } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { Firestore } from '../../backend/documents';
import { untilReached } from '../../backend/untilReached';
import type { NotificationFilter } from '../../domain/room';
import type { UserPool } from '../../domain/user';
import { i18n } from '../../localisation';
import { takeCountedDeep } from '../../runtime/sagaHelpers';
import { showError, showInfo } from '../alert/actions';
import { requestChange } from '../apiCalls/requestChange';
import { follow } from '../user/follow';
import { UserPoolActions, UserPoolStateActions } from './actions';
import { selectUserPoolNotificationFilter } from './selectors';

/**
 * Subscribing and unsubscribing carry the same two ids, so both give the same key, such as
 * 'ann@site'.
 */
function* subscribeToUserPoolSaga() {
  yield* takeCountedDeep(
    UserPoolActions.subscribeToUserPool,
    UserPoolActions.unsubscribeFromUserPool,
    (_, { payload: { poolId, userId } }) =>
      follow<UserPool>(
        (deliver) => Firestore.subscribeToUserPool(poolId, userId, deliver),
        function* (userPool) {
          yield* put(UserPoolStateActions.setUserPool({ poolId, userPool }));
        },
      ),
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload: { poolId, userId } }) => `${userId}@${poolId}`,
  );
}

function* changeNotificationFilterSaga() {
  const { setUserPool, setNotificationFilter } = UserPoolStateActions;
  yield* takeEvery(UserPoolActions.changeNotificationFilter, function* (action) {
    const { payload } = action;
    const { poolId } = payload;
    // Has to be read before the request shows the new filter, or there would be nothing to go back
    // to after a refusal.
    const before = yield* select(selectUserPoolNotificationFilter(poolId));
    const outcome = yield* requestChange<NotificationFilter>({
      key: `notifications ${poolId}`,
      value: payload.notificationFilter,
      before,
      request: () => Api.changePoolNotificationFilter(payload),
      // Documents of other pools are no news here. A missing filter is read as 'all', as in the
      // selector, so {} can confirm a change to 'all'.
      readNews: (action) =>
        setUserPool.match(action) && action.payload.poolId === poolId
          ? { value: action.payload.userPool.notificationFilter ?? 'all' }
          : undefined,
      show: (notificationFilter) => setNotificationFilter({ poolId, notificationFilter }),
      tellFailure: () => showError({ title: i18n.t('serverError') }),
      // Whoever wants a quiet night puts the phone away.
      ask: untilReached,
      repeat: action,
    });
    // Any other outcome leaves out this message.
    if (outcome === 'done') yield* put(showInfo({ title: i18n.t('notifications.poolPreferencesUpdateInfo') }));
  });
}

export function* userPoolSagas() {
  yield* spawn(subscribeToUserPoolSaga);
  yield* spawn(changeNotificationFilterSaga);
}
