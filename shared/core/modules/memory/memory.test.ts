/*
 * Runs the memory reducers and sagas in a store over a storage held in a map, and checks what
 * passes from one start of the app to the next. The map outlives `launch`, which loads the modules
 * afresh, so two launches in a test act as successive starts or as two tabs open together. The
 * mocked tabs carry news between them and let a test decide whether a claim succeeds. Results are
 * read from a log of the actions that reached the store, so no back end is needed.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import type { AuthState } from '../user/types';
import type { ChosenTemplate, MemorySlice } from '.';

/**
 * The `mock` prefix is required: jest lifts the jest.mock calls above the imports and lets their
 * factories use outer variables of the file only if they are named this way.
 */
const mockEntries = new Map<string, unknown>();
jest.mock('platform/storage', () => ({
  storage: {
    getItem: async (key: string) => mockEntries.get(key),
    setItem: async (key: string, value: unknown) => {
      mockEntries.set(key, value);
    },
  },
  legacyStorage: { getItem: async () => undefined },
}));
/**
 * Looked up at each claim, so a test can change it between two sign-ins of the same app. While it
 * is true, claims fail as if another tab held the id.
 */
let mockIsInOtherTab = false;
/**
 * Holds the listener that was registered last, so calling it reaches one app and not all that were
 * launched.
 */
let mockEndOther = () => {};
/**
 * A new array before each test cuts off the apps of earlier tests, which would otherwise still
 * hear the news.
 */
let mockTabs: ((news: unknown) => void)[] = [];
jest.mock('platform/tabs', () => ({
  tabs: {
    claim: async () => !mockIsInOtherTab,
    release() {},
    connect(_name: string, onNews: (news: unknown) => void) {
      mockTabs.push(onNews);
      return (news: unknown) => {
        // The sender doesn't hear itself, and the others get a copy, so no object is shared
        // between two launches.
        for (const hear of mockTabs) if (hear !== onNews) hear(structuredClone(news));
      };
    },
    onOtherEnded(listener: () => void) {
      mockEndOther = listener;
    },
  },
}));

/** Each call is a new process of the app on the same device. */
function launch() {
  // Without the reset, require would return the cached modules, among them the one with `ownIds`,
  // and the new app would take ids claimed by the last one for its own. The requires have to come
  // after it.
  jest.resetModules();
  const { getStore, injectReducer, injectSaga } =
    require('../../runtime/store') as typeof import('../../runtime/store');
  const memory = require('.') as typeof import('.');
  const { UserActions } = require('../user/actions') as typeof import('../user/actions');
  const { PoolStateActions } = require('../pool/actions') as typeof import('../pool/actions');
  const actions: UnknownAction[] = [];
  // A reducer sees what sagas put as well as what the test dispatches, in order. Its own state
  // stays 0.
  injectReducer('log', (state = 0, action) => {
    actions.push(action);
    return state;
  });
  // Begins as loading, so the saga that waits for signedIn stands still until a test signs
  // somebody in.
  injectReducer('user', (user: { authState: AuthState } = { authState: 'loading' }, action) => {
    if (UserActions.userConnectedToFirebase.match(action)) return { authState: 'signedIn', ...action.payload };
    return UserActions.userDisconnectedFromFirebase.match(action) ? { authState: 'signedOut' } : user;
  });
  injectReducer('memory', memory.memoryReducers);
  injectSaga(memory.memorySagas);
  const store = getStore<MemorySlice>();
  return {
    store,
    ...memory,
    signIn: (uid = 'ann') =>
      store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid, email: null, phoneNumber: null } })),
    signOut: () => store.dispatch(UserActions.userDisconnectedFromFirebase()),
    enterPool: (poolId: string) => store.dispatch(PoolStateActions.setPoolLocation({ poolId, roleType: 'internal' })),
    payloadsOf: (type: string) => actions.filter((action) => action.type === type).map(({ payload }) => payload),
  };
}

/**
 * setImmediate fires after the pending promise callbacks have run, which gives the mocked storage
 * and the sagas waiting on it time to finish.
 */
const settle = () => new Promise(setImmediate);

// A first app leaves its traces in the storage, so each test starts from pool bridge with bob and
// eve blocked. The last settle lets the writes arrive before another launch reads them.
beforeEach(async () => {
  mockEntries.clear();
  mockTabs = [];
  const app = launch();
  await settle();
  app.signIn();
  app.enterPool('bridge');
  for (const userId of ['bob', 'eve']) app.store.dispatch(app.MemoryStateActions.addBlockedUser({ userId }));
  await settle();
});

test('the next start begins on the last pool, with the same users blocked', async () => {
  const app = launch();
  await settle();
  expect(app.payloadsOf('@user/state/ADD_BLOCKED_USERS')).toEqual([{ userIds: ['bob', 'eve'] }]);
  expect(app.payloadsOf('@pool/START_ON_POOL')).toEqual([]);
  // The second sign-in shows that the start on the last pool happens once and isn't repeated.
  app.signIn();
  app.signIn();
  expect(app.payloadsOf('@pool/START_ON_POOL')).toEqual([{ poolId: 'bridge' }]);
});

test('a message that was corrected without network is corrected at the next start, by its newest words, unless another tab does it', async () => {
  const correct = (content: string) =>
    ({ roomId: 'site', messageId: 'a', messageType: 'text', text: [{ type: 'text', content }] }) as const;
  const [older, newer] = [correct('Dri'), correct('Dry')];
  const { store, MemoryStateActions } = launch();
  await settle();
  for (const correction of [older, newer])
    store.dispatch(MemoryStateActions.keepCorrection({ userId: 'ann', correction }));
  // By now "Dry" is kept for message a, so forgetting "Dri" finds another text and leaves it
  // alone.
  store.dispatch(MemoryStateActions.forgetCorrection({ userId: 'ann', correction: older }));
  await settle();

  const app = launch();
  await settle();
  // The correction is filed under ann, so the sign-in of ben must not send it.
  app.signIn('ben');
  expect(app.payloadsOf('@message/EDIT_MESSAGE_TEXT_REQUEST')).toEqual([]);
  // In the first round the claim fails and nothing is sent, but the correction stays in the state.
  // The sign-out lets the saga start over, and in the second round the claim succeeds.
  for (const isInOtherTab of [true, false]) {
    mockIsInOtherTab = isInOtherTab;
    app.signOut();
    app.signIn();
    await settle();
    expect(app.payloadsOf('@message/EDIT_MESSAGE_TEXT_REQUEST')).toEqual(isInOtherTab ? [] : [newer]);
  }
  app.store.dispatch(app.MemoryStateActions.forgetCorrection({ userId: 'ann', correction: newer }));
  await settle();
  const next = launch();
  await settle();
  next.signIn();
  await settle();
  expect(next.payloadsOf('@message/EDIT_MESSAGE_TEXT_REQUEST')).toEqual([]);
});

test('what another tab was still to tell when it ended, this one tells, but nothing of its own twice', async () => {
  const correct = (messageId: string) =>
    ({ roomId: 'site', messageId, messageType: 'text', text: [{ type: 'text', content: 'Dry' }] }) as const;
  const title = { columnType: 'shortText', value: 'Pier 2' } as const;
  const other = launch();
  const app = launch();
  await settle();
  for (const { signIn } of [other, app]) signIn();
  await settle();
  app.store.dispatch(app.MemoryStateActions.keepCorrection({ userId: 'ann', correction: correct('own') }));
  await settle();
  const { keepCorrection, keepRoomEdit } = other.MemoryStateActions;
  // Both tabs keep `own`, but only the other one keeps `left` and the edit of pier. When the other
  // ends, this app finds all three in the storage and skips `own`, since that id is among its own.
  for (const id of ['own', 'left']) other.store.dispatch(keepCorrection({ userId: 'ann', correction: correct(id) }));
  other.store.dispatch(keepRoomEdit({ userId: 'ann', roomId: 'pier', update: { title } }));
  await settle();

  mockEndOther();
  await settle();
  expect(app.payloadsOf('@message/EDIT_MESSAGE_TEXT_REQUEST')).toEqual([correct('left')]);
  expect(app.payloadsOf('@room/UPDATE_ROOM_RECORD_REQUEST')).toEqual([{ roomId: 'pier', update: { title } }]);
});

test('what another tab has told while this one was open is not told again after a sign-in', async () => {
  const other = launch();
  await settle();
  other.signIn();
  const { keepChoice, forgetChoice } = other.MemoryStateActions;
  for (const key of ['told', 'left']) {
    other.store.dispatch(keepChoice({ userId: 'ann', key, action: { type: 'mute', payload: key } }));
  }
  await settle();
  mockIsInOtherTab = true;
  const app = launch();
  await settle();
  app.signIn();
  await settle();
  // The app has restored both choices at its start. This news takes `told` out of its state, so
  // the sign-in below, where claims succeed again, repeats only `left`.
  other.store.dispatch(forgetChoice({ userId: 'ann', key: 'told' }));
  mockIsInOtherTab = false;
  app.signOut();
  app.signIn();
  await settle();
  expect(app.payloadsOf('mute')).toEqual(['left']);
});

test('who has signed out starts nowhere, and leaves nothing for the next user', async () => {
  const app = launch();
  await settle();
  app.signOut();
  app.signIn();
  expect(app.payloadsOf('@pool/START_ON_POOL')).toEqual([]);
  await settle();

  const next = launch();
  await settle();
  next.signIn();
  expect(next.payloadsOf('@pool/START_ON_POOL')).toEqual([]);
  // toEqual ignores keys whose value is undefined, so it doesn't matter whether the lists of kept
  // work are missing or undefined here.
  expect(next.store.getState().memory.shared).toEqual({
    allStoresRehydrated: true,
    blockedUserIds: {},
    deniedSetRoomLocation: {},
  });
});

test('what was changed in a room without network is sent after the next start, unless it has left by then', async () => {
  const first = launch();
  await settle();
  first.signIn();
  const { keepRoomEdit, forgetRoomEdit, keepNewMembers, forgetNewMembers, keepTemplates, forgetTemplate } =
    first.MemoryStateActions;
  const { keepChoice, forgetChoice } = first.MemoryStateActions;
  const title = { columnType: 'shortText', value: 'Pier 2' } as const;
  // toEqual tells a Date from a string, so the expectation below also proves that dates come back
  // from the storage as dates.
  const deadline = { columnType: 'date', value: new Date(0) } as const;
  first.store.dispatch(keepRoomEdit({ userId: 'ann', roomId: 'pier', update: { title, deadline } }));
  first.store.dispatch(keepRoomEdit({ userId: 'ann', roomId: 'shed', update: { title } }));
  first.store.dispatch(forgetRoomEdit({ userId: 'ann', roomId: 'shed', update: { title } }));
  for (const roomId of ['pier', 'shed'])
    first.store.dispatch(keepNewMembers({ userId: 'ann', roomId, userIds: ['bob', 'cara'] }));
  first.store.dispatch(forgetNewMembers({ userId: 'ann', roomId: 'pier', userIds: ['bob'] }));
  first.store.dispatch(forgetNewMembers({ userId: 'ann', roomId: 'shed', userIds: ['bob', 'cara'] }));
  const [morning, evening] = ['morning', 'evening'].map((schemaTemplateId) => {
    return { requestId: `for ${schemaTemplateId}`, roomId: 'pier', schemaId: 'tasks', schemaTemplateId };
  }) as [ChosenTemplate, ChosenTemplate];
  first.store.dispatch(keepTemplates({ userId: 'ann', templates: [morning, evening] }));
  first.store.dispatch(forgetTemplate({ userId: 'ann', requestId: morning.requestId }));
  for (const key of ['all', 'mentions']) {
    first.store.dispatch(keepChoice({ userId: 'ann', key, action: { type: 'mute', payload: key } }));
  }
  first.store.dispatch(forgetChoice({ userId: 'ann', key: 'all' }));
  await settle();

  const next = launch();
  await settle();
  next.signIn();
  await settle();
  expect(next.payloadsOf('mute')).toEqual(['mentions']);
  // One edit with two properties comes back as two requests, and shed is missing because its only
  // property was forgotten.
  expect(next.payloadsOf('@room/UPDATE_ROOM_RECORD_REQUEST')).toEqual([
    { roomId: 'pier', update: { title } },
    { roomId: 'pier', update: { deadline } },
  ]);
  expect(next.payloadsOf('@room/CHANGE_ROOM_USERS_REQUEST')).toEqual([{ roomId: 'pier', addedUserIds: ['cara'] }]);
  expect(next.payloadsOf('@template/APPLY_CHOSEN_TEMPLATES')).toEqual([{ templates: [evening] }]);
});

test('skipping single sign-on counts for a day', () => {
  // The clock now moves only when it is set. setImmediate is replaced too, so `settle` would not
  // resolve before useRealTimers.
  jest.useFakeTimers();
  const { store, MemoryStateActions, selectHasRecentlySkippedSSO } = launch();
  const hasSkipped = () => selectHasRecentlySkippedSSO(store.getState());
  expect(hasSkipped()).toBe(false);
  store.dispatch(MemoryStateActions.setSSOElevationSkipped());
  // Exactly 24 hours later the skip still counts, as the limit is inclusive; one millisecond more
  // ends it.
  jest.setSystemTime(Date.now() + 86_400_000);
  expect(hasSkipped()).toBe(true);
  jest.setSystemTime(Date.now() + 1);
  expect(hasSkipped()).toBe(false);
  jest.useRealTimers();
});
