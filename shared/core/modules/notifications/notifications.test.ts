/*
 * Runs the notification sagas in the app's store against a fake push service, which notes its
 * calls in mockCalls and keeps its notifications in mockTray. Actions go in through the store,
 * foreground notifications and permission requests through their listeners, and callsOf gives the
 * calls that followed. Store, sagas and fakes are shared, so the order of the tests counts: the
 * first one ends the initialisation that logins and the foreground listener wait for.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import type { PushPayload } from 'platform/push/contract';
import type { Message } from '../../domain/message';
import { Listeners } from '../../runtime/listeners';
import { navigationService } from '../../runtime/navigationService';
import { permissions } from '../../runtime/permissions';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { appReducers, changeAppState } from '../app';
import { MessageDataStateActions } from '../messageData/actions';
import { PoolStateActions } from '../pool/actions';
import { poolReducers } from '../pool/state';
import { focusRoom } from '../room/actions';
import { RoomCardStateActions } from '../roomCard/actions';
import { roomCardReducers } from '../roomCard/state';
import type { RoomCards } from '../roomCard/types';
import { UserActions } from '../user/actions';
import { userReducers } from '../user/state';
import { type HapticKind, HapticService, notifications, notificationsSaga } from '.';

const mockCalls: string[] = [];
let mockTray: readonly PushPayload[] = [];
let mockEndInitialisation = () => {};
const mockForeground = new Listeners<[PushPayload | undefined, () => void, () => void]>();
jest.mock('platform/push', () => ({
  push: {
    // Stays pending until a test calls mockEndInitialisation, so that a sign-in can come before
    // the service is ready.
    initialise: () => new Promise<void>((resolve) => (mockEndInitialisation = resolve)),
    login: async (userId: string) => void mockCalls.push(`login ${userId}`),
    logout: async () => void mockCalls.push('logout'),
    setLanguage: (language: string) => void mockCalls.push(`language ${language}`),
    async clearNotifications(isObsolete?: (payload: PushPayload) => boolean) {
      // A call without a predicate is only noted; one with a predicate takes the payloads it
      // accepts out of the tray.
      if (!isObsolete) mockCalls.push('clear');
      else mockTray = mockTray.filter((payload) => !isObsolete(payload));
    },
    onForegroundNotification: (listener: () => void) => mockForeground.register(listener),
    onPermissionChange: () => () => {},
  },
}));
jest.mock('platform/storage', () => ({ storage: { async getItem() {}, async setItem() {} } }));
jest.mock('platform/haptics', () => ({
  haptics: {
    vibrate: async () => void mockCalls.push('vibrate'),
    impact: async (strength: string) => void mockCalls.push(strength),
  },
}));
jest.mock('platform/permissions', () => ({
  devicePermissions: { request: async () => 'granted', statusOf: async () => 'limited' },
}));

const store = getStore();
/**
 * setImmediate fires after the pending promise callbacks, which gives the sagas time for their
 * asynchronous steps.
 */
const settle = () => new Promise(setImmediate);
const signIn = (uid: string) =>
  store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid, email: null, phoneNumber: null } }));
const openRoom = jest.spyOn(navigationService, 'getCurrentRoomId');

async function callsOf(act: () => unknown): Promise<string[]> {
  // Emptied in place, because the mocks push to this same array. The result is a copy, which later
  // calls don't change.
  mockCalls.length = 0;
  await act();
  await settle();
  return [...mockCalls];
}

beforeAll(() => {
  injectReducer('app', appReducers);
  injectReducer('user', userReducers);
  injectReducer('pool', poolReducers);
  injectReducer('roomCard', roomCardReducers);
  injectSaga(notificationsSaga);
});

test('the device belongs to whoever is signed in, also when that was known before the service was ready', async () => {
  expect(await callsOf(() => signIn('ann'))).toEqual([]);
  // The end of the initialisation frees both the waiting login and the clearing at the start.
  // Their order doesn't matter, hence the sort.
  expect((await callsOf(() => mockEndInitialisation())).sort()).toEqual(['clear', 'login ann']);
  expect(await callsOf(() => permissions.request('notification'))).toEqual(['login ann']);
  expect(await callsOf(() => store.dispatch(UserActions.userDisconnectedFromFirebase()))).toEqual(['logout', 'clear']);
  expect(await callsOf(() => permissions.request('notification'))).toEqual([]);
  // The request above may still be waiting for a user and log bob in as well, so the number of
  // logins is left open.
  expect(await callsOf(() => signIn('bob'))).toContain('login bob');
});

// Only the types message and room lead to a cancel, and only with the id of the room on screen. A
// message without a room id is shown even when no room is open: two missing ids are no match.
test.each<[PushPayload | undefined, string | undefined, 'show' | 'cancel']>([
  [{ type: 'message', room_id: 'site' }, 'site', 'cancel'],
  [{ type: 'room', room_id: 'site' }, 'site', 'cancel'],
  [{ type: 'message', room_id: 'site' }, 'yard', 'show'],
  [{ type: 'message', room_id: 'site' }, undefined, 'show'],
  [{ type: 'message' }, undefined, 'show'],
  [{ type: 'planning', room_id: 'site' }, 'site', 'show'],
  [{ room_id: 'site' }, 'site', 'show'],
  [undefined, 'site', 'show'],
])('with a notification of %j while the room on screen is %s: %s', async (payload, roomId, decision) => {
  openRoom.mockReturnValue(roomId);
  const calls = await callsOf(() =>
    mockForeground.trigger(
      payload,
      () => mockCalls.push('show'),
      () => mockCalls.push('cancel'),
    ),
  );
  expect(calls).toEqual([decision]);
});

test('a notification is shown when nobody can tell what is on screen', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  // The listener has to catch this, or it would call neither show nor cancel and the notification
  // would go on waiting.
  openRoom.mockImplementation(() => {
    throw new Error('no navigation');
  });
  const show = jest.fn();
  await mockForeground.trigger({ type: 'message', room_id: 'site' }, show, () => {});
  expect(show).toHaveBeenCalledTimes(1);
});

test('what has been read here or on another device leaves the tray', async () => {
  const about = (room_id: string) => ({ type: 'message', room_id });
  const left = async (action: UnknownAction) => {
    store.dispatch(action);
    await settle();
    return mockTray.map(({ room_id }) => room_id);
  };
  const show = (unread: Record<string, boolean>) => {
    const cards = Object.entries(unread).map(([id, isUnread]) => [
      id,
      { type: 'member', roomId: id, unread: isUnread },
    ]);
    const roomCards: RoomCards = Object.fromEntries(cards);
    return RoomCardStateActions.setPinnedRoomCards({ poolId: 'acme', roomCards });
  };
  mockTray = ['site', 'yard', 'roof', 'cellar'].map(about);
  openRoom.mockReturnValue('roof');
  expect(await left(focusRoom({ roomId: 'site' }))).toEqual(['yard', 'roof', 'cellar']);
  // Coming back to the app clears roof, the room on screen, and no other.
  expect(await left(changeAppState(true))).toEqual(['yard', 'cellar']);
  // The news of a new message may overtake the list, in which the room is then still read.
  expect(await left(show({ yard: false, cellar: true }))).toEqual(['yard', 'cellar']);
  // cellar was unread in the list before and is read now, so it leaves. yard has only just become
  // unread and stays.
  expect(await left(show({ yard: true, cellar: false }))).toEqual(['yard']);
});

test('the phone vibrates once for each new message of others in the room on screen', async () => {
  openRoom.mockReturnValue('site');
  type Given = { at?: number; editedAt?: number; isReply?: boolean; roomId?: string; shouldActAsNewMessage?: boolean };
  // The defaults describe a message that makes the phone vibrate: new, unedited, from somebody
  // else and in the room on screen. Each case changes only what it is about.
  const receive = ({ at = 1, editedAt = at, isReply = true, roomId = 'site', shouldActAsNewMessage = true }: Given) =>
    callsOf(() => {
      const message = { type: 'text', createdAt: new Date(at), updatedAt: new Date(editedAt), isReply } as Message;
      const payload = { roomId, messages: { a: message }, messageDocs: {}, shouldActAsNewMessage };
      store.dispatch(MessageDataStateActions.addMessages(payload));
    });
  // None of these may count as the last vibration: the edited one bears the time 2, yet a message
  // of time 1 is still felt afterwards.
  for (const silent of [{ shouldActAsNewMessage: false }, { isReply: false }, { editedAt: 2 }, { roomId: 'yard' }]) {
    expect(await receive(silent)).toEqual([]);
  }
  expect(await receive({ at: 1 })).toEqual(['vibrate']);
  // A message no newer than the last one felt is not felt again.
  expect(await receive({ at: 1 })).toEqual([]);
  store.dispatch(changeAppState(false));
  expect(await receive({ at: 2 })).toEqual([]);
  store.dispatch(changeAppState(true));
  // Time 2 was noted while the app was away, so the same message stays unfelt after the return,
  // and only time 3 is new.
  expect(await receive({ at: 2 })).toEqual([]);
  expect(await receive({ at: 3 })).toEqual(['vibrate']);
});

test('notifications come in the language of the current pool, once that is known', async () => {
  const pool = { timeZone: 'Europe/Paris', creatorId: 'ann', companyInfos: {}, acquisitionInfos: {} };
  const enter = (poolId: string) => store.dispatch(PoolStateActions.setPoolLocation({ poolId, roleType: 'internal' }));
  // Neither pool is known yet, so both wait. The second entry cancels the first, and once the
  // pools arrive only german is set.
  expect(await callsOf(() => [enter('french'), enter('german')])).toEqual([]);
  const pools = ['french', 'german'].map((id) => ({ ...pool, id, name: id, poolLanguage: id }));
  expect(await callsOf(() => store.dispatch(PoolStateActions.setPools(pools)))).toEqual(['language german']);
});

test('a listener to the permission learns how things stand, unless it has left by then', async () => {
  const [stays, leaves] = [jest.fn(), jest.fn()];
  notifications.addPermissionChangeListener(stays);
  // The remover is called at once, before the timer that tells the present state has fired.
  notifications.addPermissionChangeListener(leaves)();
  expect(stays).not.toHaveBeenCalled();
  await new Promise((resolve) => setTimeout(resolve, 5));
  // The faked status is 'limited', which counts as granted.
  expect(stays.mock.calls).toEqual([[true]]);
  expect(leaves).not.toHaveBeenCalled();
});

test('feedback of an unknown kind is none', async () => {
  expect(await callsOf(() => HapticService.renderFeedback('info-medium'))).toEqual(['medium']);
  // The cast lets through a kind that the table lacks; the call must still resolve.
  expect(await callsOf(() => HapticService.renderFeedback('earthquake' as HapticKind))).toEqual([]);
});
