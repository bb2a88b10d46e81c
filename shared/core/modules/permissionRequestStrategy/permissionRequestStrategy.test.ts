const mockStorage = new Map<string, unknown>();
jest.mock('platform/storage', () => ({
  storage: {
    getItem: async (key: string) => mockStorage.get(key),
    setItem: async (key: string, value: unknown) => void mockStorage.set(key, value),
  },
}));

const settle = () => new Promise(setImmediate);

/** A new process of the app on the same device, with the occasions on which it has asked for the permission. */
function launch() {
  jest.resetModules();
  const { getStore, injectReducer, injectSaga } =
    require('../../runtime/store') as typeof import('../../runtime/store');
  const { globalPermissionRequester } =
    require('../../runtime/globalPermissionRequester') as typeof import('../../runtime/globalPermissionRequester');
  const strategy = require('.') as typeof import('.');
  const { updateSentMessagesCount } = require('../message/actions') as typeof import('../message/actions');
  const { UserActions } = require('../user/actions') as typeof import('../user/actions');
  const store = getStore<import('.').PermissionRequestStrategySlice>();
  const occasions: string[] = [];
  globalPermissionRequester.request = async (type, from) => {
    occasions.push(`${type} ${from}`);
    throw new Error('The sheet cannot open');
  };
  injectReducer('permissionRequestStrategy', strategy.permissionRequestStrategyReducers);
  injectSaga(strategy.permissionRequestStrategySagas);

  const dispatch = async (action: { type: string }) => {
    store.dispatch(action);
    await settle();
  };
  return {
    occasions,
    numberOfSessions: () => strategy.selectNumberOfSession(store.getState()),
    signIn: (uid: string) =>
      dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid, email: null, phoneNumber: null } })),
    signOut: () => dispatch(UserActions.userDisconnectedFromFirebase()),
    invite: () => dispatch(strategy.PermissionRequestStrategyActions.didInvite()),
    send: () => dispatch(updateSentMessagesCount({ roomId: 'site' })),
  };
}

beforeEach(() => {
  jest.spyOn(console, 'error').mockImplementation();
  mockStorage.clear();
});

test('each process counts as one session of its user, and the second one asks', async () => {
  const first = launch();
  await first.signIn('ann');
  await first.signIn('ann');
  expect([first.numberOfSessions(), first.occasions]).toEqual([1, []]);

  const second = launch();
  await second.signIn('ann');
  expect([second.numberOfSessions(), second.occasions]).toEqual([2, ['notification second-session-started']]);
  await second.signOut();
  await second.signIn('bob');
  expect(second.numberOfSessions()).toBe(1);

  const third = launch();
  await third.signIn('bob');
  expect(third.occasions).toEqual(['notification second-session-started']);
});

test('the first invitation and the first message ask, no later ones do, also after a restart', async () => {
  const first = launch();
  for (const act of [first.invite, first.invite, first.send, first.send]) await act();
  expect(first.occasions).toEqual(['notification invited-someone', 'notification sent-first-message']);
  const second = launch();
  for (const act of [second.invite, second.send]) await act();
  expect(second.occasions).toEqual([]);
});
