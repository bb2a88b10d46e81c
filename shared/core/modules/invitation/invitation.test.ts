/*
 * Runs the invitation workflows in the real store under fake timers, with both invitation calls
 * and the alerts mocked. Tests dispatch invite states and sign-ins, let time pass and look at the
 * resulting invite state. The store and whoever is signed in carry over between tests, so several
 * of them sign out at their start or end.
 */
import type { Alert } from 'platform/alerts/contract';
import { takeEvery } from 'typed-redux-saga';
import { HttpError, NetworkError } from '../../backend/errors';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { type AppSlice, appReducers, type InviteState, updateInviteState } from '../app';
import { UserActions, UserStateActions } from '../user/actions';
import { userReducers } from '../user/state';
import { initialVerifyInvitationLinkSaga, userConnectedSaga } from '.';

const mockCheck = jest.fn<Promise<object>, [{ key: string }]>();
const mockJoin = jest.fn<Promise<void>, [{ key: string }]>();
jest.mock('../../backend/api', () => ({
  Api: {
    checkInviteLink: (payload: { key: string }) => mockCheck(payload),
    joinInviteLink: (payload: { key: string }) => mockJoin(payload),
  },
}));
jest.mock('platform/identity', () => ({ identity: { currentIdentity: () => ({ uid: 'ann' }) } }));
const mockEnd = jest.fn();
const mockShow = jest.fn((_alert: Alert) => mockEnd);
jest.mock('platform/alerts', () => ({ alerts: { show: (alert: Alert) => mockShow(alert) } }));
jest.mock('platform/storage', () => ({ storage: { async getItem() {}, async setItem() {} } }));
jest.mock('platform/network', () => ({ reachability: { read: async () => ({ isInternetReachable: true }) } }));

const store = getStore<AppSlice>();
const invitation = () => store.getState().app.inviteState;
const pass = (milliseconds: number) => jest.advanceTimersByTimeAsync(milliseconds);
/**
 * The back end's answer for a valid link: 'one' gives poolId 'pool-one' and poolName 'one'. Within
 * this file the name hides Jest's own describe.
 */
const describe = (key: string) =>
  ({ status: 'valid', type: 'pool', poolId: `pool-${key}`, poolName: key }) as const satisfies object;

beforeAll(async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  injectReducer('app', appReducers);
  injectReducer('user', userReducers);
  injectSaga(function* () {
    // Each change of the invite state starts a run, and earlier runs end themselves on seeing it.
    // A run returns at once unless the state is a pending_check that was not asked about yet.
    yield* takeEvery(updateInviteState, initialVerifyInvitationLinkSaga);
    yield* takeEvery(UserActions.userConnectedToFirebase, userConnectedSaga);
  });
  // A check withholds its answer while the sign-in state is still loading, so the store has to
  // know that nobody is signed in.
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  await pass(0);
});

test('the answer about an earlier link changes nothing about the later one', async () => {
  const answers: Record<string, (answer: object) => void> = {};
  mockCheck.mockImplementation(({ key }) => new Promise((resolve) => Object.assign(answers, { [key]: resolve })));
  for (const key of ['one', 'two']) store.dispatch(updateInviteState({ status: 'pending_check', key }));
  // Were the first run still listening, this answer would turn the state into 'invalid'.
  answers.one?.({ status: 'gone' });
  await pass(0);
  expect(invitation()).toEqual({ status: 'pending_check', key: 'two' });
  answers.two?.(describe('two'));
  await pass(0);
  expect(invitation()).toMatchObject({ status: 'valid', key: 'two', poolId: 'pool-two' });
});

test('a question that is open when its user signs out in another window joins nobody', async () => {
  const connect = (uid: string) =>
    store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid, email: uid, phoneNumber: null } }));
  mockCheck.mockResolvedValue(describe('one'));
  connect('ann');
  store.dispatch(updateInviteState({ status: 'pending_check', key: 'one' }));
  // No user record arrives, so the question comes up once the 5000 ms wait for a name is over,
  // with the email in place of the name.
  await pass(5000);
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  connect('ben');
  // The first button is the one for staying. Its question ended with the sign-out, so the press
  // must not make the next user join.
  mockShow.mock.lastCall?.[0].buttons[0]?.onPress?.();
  await pass(0);
  expect(invitation()).toMatchObject({ status: 'unknown' });
  store.dispatch(UserActions.userDisconnectedFromFirebase());
});

test('of two invitations opened one after the other, only the later one asks', async () => {
  const userAuth = { uid: 'ann', email: 'ann', phoneNumber: null };
  store.dispatch(UserActions.userConnectedToFirebase({ userAuth }));
  mockCheck.mockImplementation(async ({ key }) => describe(key));
  mockShow.mockClear();
  mockEnd.mockClear();
  for (const key of ['one', 'two']) {
    store.dispatch(updateInviteState({ status: 'pending_check', key }));
    // Long enough for the question to open. The second link then finds the first question showing
    // and closes it, which makes two shown and one closed; the sign-out closes the other.
    await pass(5000);
  }
  expect([mockShow, mockEnd].map(({ mock }) => mock.calls.length)).toEqual([2, 1]);
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  await pass(0);
  expect(mockEnd).toHaveBeenCalledTimes(2);
});

test('a link is as good as before however long the network is silent, unless its reader goes on without it', async () => {
  const opened = { status: 'pending_check', key: 'one' } as const;
  mockCheck.mockReset().mockRejectedValue(new HttpError(503, 'Down'));
  store.dispatch(updateInviteState(opened));
  // A 503 counts as no answer here, so the check is repeated and the state keeps waiting instead
  // of turning to 'unknown'.
  await pass(120_000);
  expect(invitation()).toEqual(opened);
  mockCheck.mockReset().mockResolvedValue(describe('one'));
  await pass(15_000);
  expect(invitation()).toMatchObject({ status: 'valid', key: 'one' });

  // The answer falls due at 30 s. The reader goes on at 20 s, and the clock then runs to 40 s,
  // past the answer.
  mockCheck.mockReset().mockReturnValue(new Promise((resolve) => setTimeout(resolve, 30_000, describe('one'))));
  store.dispatch(updateInviteState(opened));
  await pass(20_000);
  store.dispatch(updateInviteState({ status: 'unknown' }));
  await pass(20_000);
  expect(invitation()).toEqual({ status: 'unknown' });
});

test('a lost answer is asked for again, and the welcome is for the one who joined', async () => {
  const valid: InviteState = { ...describe('one'), key: 'one' };
  const lost = new NetworkError('lost', { path: '', elapsedDurationMs: 0, cause: undefined });
  mockCheck.mockRejectedValueOnce(lost).mockResolvedValueOnce(describe('one'));
  store.dispatch(updateInviteState({ status: 'pending_check', key: 'one' }));
  await pass(2000);
  expect(invitation()).toEqual(valid);
  mockJoin.mockRejectedValueOnce(lost).mockResolvedValueOnce();
  // Joining starts here but waits for a username, which comes with the user record below.
  store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid: 'ann', email: null, phoneNumber: null } }));
  // The workspace is already in the record, so nothing holds up the welcome once the call
  // succeeds.
  const pools = { 'pool-one': { role: 'standard', joinedAt: new Date(0) } } as const;
  const ann = { id: 'ann', username: 'Ann', createdAt: new Date(0), pools } as never;
  store.dispatch(UserStateActions.loggedUserReceived(ann));
  await pass(2000);
  expect(mockJoin).toHaveBeenCalledTimes(2);
  expect(invitation()).toEqual({ ...valid, status: 'joined' });
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  expect(invitation()).toEqual({ status: 'unknown' });

  // It may have ended by the time somebody has signed in.
  store.dispatch(updateInviteState(valid));
  // A 404 is an answer, so the call isn't repeated, and the state becomes 'invalid' rather than
  // 'unknown'.
  mockJoin.mockRejectedValueOnce(new HttpError(404, 'Invitation not found'));
  store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid: 'ann', email: null, phoneNumber: null } }));
  store.dispatch(UserStateActions.loggedUserReceived(ann));
  await pass(0);
  expect(invitation()).toEqual({ status: 'invalid' });
});

// Both cases meet the same outage and differ only in the user's pools: without any, joining is
// tried again and again; with one, it is given up and the state falls back to 'unknown'.
test.each([
  ['whoever has no workspace yet joins once there is a network', {}, 'joined'],
  ['whoever has one goes on there', { other: { role: 'standard', joinedAt: new Date(0) } }, 'unknown'],
])('%s', async (_, pools, status) => {
  const lost = new NetworkError('lost', { path: '', elapsedDurationMs: 0, cause: undefined });
  mockJoin.mockReset().mockRejectedValueOnce(lost).mockRejectedValue(new HttpError(503, 'Down'));
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  store.dispatch(updateInviteState({ ...describe('one'), key: 'one' }));
  store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid: 'ann', email: null, phoneNumber: null } }));
  const ann = { id: 'ann', username: 'Ann', createdAt: new Date(0), pools } as never;
  store.dispatch(UserStateActions.loggedUserReceived(ann));
  // Twice the 30 s limit of one joining, so whoever has a workspace has given up before the calls
  // succeed again.
  await pass(60_000);
  mockJoin.mockReset().mockResolvedValue();
  await pass(60_000);
  // Without the workspace, they would be asked whether they are the first of their company.
  expect(invitation().status).not.toBe('joined');
  const joined = { 'pool-one': { role: 'standard', joinedAt: new Date(0) } };
  // The new workspace completes the joining that waited for it; in the second case no joining is
  // left to complete.
  store.dispatch(UserStateActions.loggedUserReceived({ id: 'ann', username: 'Ann', pools: joined } as never));
  await pass(0);
  expect(invitation().status).toBe(status);
});
