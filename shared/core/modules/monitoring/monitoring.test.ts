/*
 * Runs the monitoring saga in a real store with a fake platform, and checks that nothing is
 * started before the configuration is among the flags, and that the user is passed on after it.
 */
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { FeatureFlagsStateActions } from '../featureFlag/actions';
import { featureFlagReducers } from '../featureFlag/state';
import { UserActions } from '../user/actions';
import { userReducers } from '../user/state';
import { datadogSagas } from '.';

/**
 * Configurations and users go into one list, so that it also shows their order.
 */
const mockCalls: unknown[] = [];
jest.mock('platform/monitoring', () => ({
  monitoring: {
    initialise: async (_environment: string, configuration: object) => void mockCalls.push(configuration),
    setUser: async (user: object | null) => void mockCalls.push(user),
  },
}));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));

const settle = () => new Promise(setImmediate);

test('monitoring starts with the configuration among the flags, and knows who is signed in', async () => {
  const store = getStore();
  injectReducer('user', userReducers);
  injectReducer('featureFlag', featureFlagReducers);
  injectSaga(datadogSagas);
  store.dispatch(
    UserActions.userConnectedToFirebase({ userAuth: { uid: 'ann', email: 'ann@site.example', phoneNumber: null } }),
  );
  // Flags have come, but without a configuration: the saga has to go on waiting although the user
  // is already known.
  store.dispatch(FeatureFlagsStateActions.set({ SHOW_OUTDATED_VERSION_BANNER: true }));
  await settle();
  expect(mockCalls).toEqual([]);
  store.dispatch(FeatureFlagsStateActions.setPartial({ DATADOG_CONFIG: { site: 'eu' } }));
  await settle();
  // Only the id is handed over, not the email address that the user signed in with.
  expect(mockCalls).toEqual([{ site: 'eu' }, { id: 'ann' }]);
});
