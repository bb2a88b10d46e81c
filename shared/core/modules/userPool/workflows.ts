import type { Action } from 'redux-saga';
import { call, put, race, select, spawn, take, takeEvery } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { Firestore } from '../../backend/documents';
import type { UserPool } from '../../domain/user';
import { i18n } from '../../localisation';
import { takeCountedDeep } from '../../runtime/sagaHelpers';
import { showError, showInfo } from '../alert/actions';
import { follow } from '../user/follow';
import { UserPoolActions, UserPoolStateActions } from './actions';
import { selectUserPoolNotificationFilter } from './selectors';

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

type Choice = ReturnType<typeof UserPoolActions.changeNotificationFilter>['payload'];

const isDelivered =
  ({ poolId, notificationFilter }: Choice) =>
  (action: Action) =>
    UserPoolStateActions.setUserPool.match(action) &&
    action.payload.poolId === poolId &&
    action.payload.userPool.notificationFilter === notificationFilter;

function* changeNotificationFilterSaga() {
  yield* takeEvery(UserPoolActions.changeNotificationFilter, function* ({ payload }) {
    const { poolId } = payload;
    const notificationFilter = yield* select(selectUserPoolNotificationFilter(poolId));
    yield* put(UserPoolStateActions.setNotificationFilter(payload));
    try {
      // The change may come back before its answer, which can get lost.
      yield* race([call(Api.changePoolNotificationFilter, payload), take(isDelivered(payload))]);
    } catch {
      yield* put(UserPoolStateActions.setNotificationFilter({ poolId, notificationFilter }));
      yield* put(showError({ title: i18n.t('serverError') }));
      return;
    }
    yield* put(showInfo({ title: i18n.t('notifications.poolPreferencesUpdateInfo') }));
  });
}

export function* userPoolSagas() {
  yield* spawn(subscribeToUserPoolSaga);
  yield* spawn(changeNotificationFilterSaga);
}
