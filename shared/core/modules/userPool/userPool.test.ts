/*
 * Checks that a chosen filter shows at once, goes back when refused, and stays when only the
 * answer gets lost. The test plays the back end twice: it delivers documents through the captured
 * callback and decides how each request ends. The steps share one store, so each starts from the
 * filter and alert that the one before left.
 */
import type { UserPool } from '../../domain/user';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { type AlertSlice, alertReducers } from '../alert';
import { userReducers } from '../user';
import {
  selectUserPoolNotificationFilter,
  UserPoolActions,
  type UserPoolSlice,
  userPoolReducers,
  userPoolSagas,
} from '.';

/**
 * Set when the workflow subscribes, so the subscribe action must be dispatched before anything can
 * be delivered.
 */
let mockDeliver: ((userPool: UserPool) => void) | undefined;
const mockChange = jest.fn<Promise<void>, []>();
jest.mock('../../backend/api', () => ({ Api: { changePoolNotificationFilter: () => mockChange() } }));
jest.mock('../../backend/documents', () => ({
  Firestore: {
    subscribeToUserPool(_poolId: string, _userId: string, deliver: (userPool: UserPool) => void) {
      mockDeliver = deliver;
      return () => {};
    },
  },
}));

test("the user's choice for a pool shows at once, and the one before when it is refused", async () => {
  const store = getStore<UserPoolSlice & AlertSlice>();
  const chosen = () => selectUserPoolNotificationFilter('site')(store.getState());
  const settle = () => new Promise(setImmediate);
  jest.spyOn(console, 'error').mockImplementation();
  injectReducer('alert', alertReducers);
  injectReducer('user', userReducers);
  injectReducer('userPool', userPoolReducers);
  injectSaga(userPoolSagas);
  store.dispatch(UserPoolActions.subscribeToUserPool({ poolId: 'site', userId: 'ann' }));
  mockDeliver?.({});
  expect(chosen()).toBe('all');
  mockDeliver?.({ notificationFilter: 'only_mentions' });
  expect(chosen()).toBe('only_mentions');

  // The refusal comes first and puts 'only_mentions' back, so the second round also starts from
  // there and can show that an accepted 'all' stays.
  for (const [outcome, filter, alert] of [
    [Promise.reject(new Error('refused')), 'only_mentions', 'error'],
    [Promise.resolve(), 'all', 'info'],
  ] as const) {
    mockChange.mockReturnValue(outcome);
    store.dispatch(UserPoolActions.changeNotificationFilter({ poolId: 'site', notificationFilter: 'all' }));
    expect(chosen()).toBe('all');
    await settle();
    expect([chosen(), store.getState().alert.type]).toEqual([filter, alert]);
  }

  // The delivered document already has the new filter when the request fails. That counts as
  // success, so the filter stays and the alert is 'info', not 'error'.
  let loseAnswer = () => {};
  mockChange.mockReturnValue(new Promise((_, reject) => (loseAnswer = () => reject(new Error('lost')))));
  store.dispatch(UserPoolActions.changeNotificationFilter({ poolId: 'site', notificationFilter: 'only_mentions' }));
  mockDeliver?.({ notificationFilter: 'only_mentions' });
  loseAnswer();
  await settle();
  expect([chosen(), store.getState().alert.type]).toEqual(['only_mentions', 'info']);
});
