/*
 * Sends actions through a store with the slice and the workflow injected, while a mocked call
 * stands for the back end. The steps build on each other: the infos that bob gets first are those
 * that must outlast the later failure.
 */
import { NetworkError } from '../../backend/errors';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { UserActions } from '../user/actions';
import {
  selectUserContactInfosById,
  selectUserContactInfosStatusById,
  UserContactInfosSlice,
  type UserContactInfosState,
  userContactInfoSaga,
} from '.';

/**
 * Jest lifts the mock below above the imports. Its factory may refer to this name because of the
 * prefix, and the inner arrow reads it only when the call is made.
 */
const mockFetch = jest.fn();
jest.mock('../../backend/api', () => ({ Api: { getUserContactInfo: (payload: unknown) => mockFetch(payload) } }));

const { getUserContactInfos } = UserContactInfosSlice.actions;
const store = getStore<{ userContactInfos: UserContactInfosState }>();
const infosOf = (userId: string) => ({ userId, username: userId, firstName: userId, lastName: '', phone: '1' });
/**
 * An immediate runs after the promise callbacks that are already waiting, which lets the workflow
 * finish.
 */
const settle = () => new Promise(setImmediate);
const look = (userId: string) => [
  selectUserContactInfosStatusById(userId)(store.getState()),
  selectUserContactInfosById(userId)(store.getState()),
];

test('only whom the user looked at last is fetched, and what was known stays through a failure, for this user alone', async () => {
  injectReducer('userContactInfos', UserContactInfosSlice.reducer);
  injectSaga(userContactInfoSaga);
  mockFetch.mockImplementation(async ({ userId }) => infosOf(userId));

  store.dispatch(getUserContactInfos({ userId: 'ann', poolId: 'pool' }));
  store.dispatch(getUserContactInfos({ userId: 'bob', poolId: 'pool' }));
  await settle();
  // The action for bob cancels the fetch for ann, which then reports neither success nor failure,
  // so her status stays at loading.
  expect([look('ann'), look('bob')]).toEqual([
    ['loading', undefined],
    ['success', infosOf('bob')],
  ]);

  mockFetch.mockRejectedValue(new NetworkError('No network', { path: '', elapsedDurationMs: 0, cause: undefined }));
  store.dispatch(getUserContactInfos({ userId: 'bob', poolId: 'pool' }));
  expect(look('bob')).toEqual(['loading', infosOf('bob')]);
  await settle();
  expect(look('bob')).toEqual(['failure', infosOf('bob')]);
  expect(store.getState().userContactInfos.bob?.error).toBe('No network');

  // Holds the answer back until after the sign-out, to show that it no longer gets into the
  // emptied state.
  let answer = (_infos: object) => {};
  mockFetch.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  store.dispatch(getUserContactInfos({ userId: 'bob', poolId: 'pool' }));
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  answer(infosOf('bob'));
  await settle();
  expect(look('bob')).toEqual([undefined, undefined]);
});
