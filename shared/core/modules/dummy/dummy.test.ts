/*
 * Runs the dummy domain with the real store, sagas and offline bundle, and replaces the platform
 * modules and the calls to the back end. Snapshots enter through `deliver`, operations leave
 * through `mockCall`, and the selectors show what a person would see in between. The store is
 * shared by the tests, so each one starts with a fresh subscription and a snapshot of the single
 * dummy 'old'.
 */
import { HttpError } from '../../backend/errors';
import { offlineBundleSagas, offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { settle } from '../../offline/testStorage';
import { wait } from '../../runtime/sagaHelpers';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { type AlertSlice, alertReducers } from '../alert';
import { DummyActions, DummySelectors, DummySubscriptionActions, dummyReducer, dummySaga } from '.';

type Snapshot = { docs: { id: string; data(): object }[] };
/**
 * Set while a query is being watched. Jest hoists `jest.mock` above the imports and lets its
 * factories use outer variables if their names begin with `mock`.
 */
let mockDeliver: ((snapshot: Snapshot) => void) | undefined;
jest.mock('platform/documents', () => ({
  documentDatabase: {
    watchQuery(_query: unknown, { next }: { next(snapshot: Snapshot): void }) {
      mockDeliver = next;
      return () => {
        mockDeliver = undefined;
      };
    },
  },
}));
jest.mock('platform/identity', () => ({
  identity: {
    currentIdentity: () => ({ uid: 'anna' }),
    onIdentityChange: (report: (user: null) => void) => report(null),
  },
}));
jest.mock('platform/network', () => ({ reachability: { onReport() {} } }));
// The factory runs before imported names can be relied on, so it loads the class itself.
jest.mock('platform/storage', () => ({ storage: new (jest.requireActual('../../offline/testStorage').TestStorage)() }));
const mockCall = jest.fn<Promise<unknown>, [name: string, payload: { requestId: string }]>();
jest.mock('../../backend/callApi', () => ({
  httpsCallableUnprefixed: (name: string) => async (payload: { requestId: string }) => ({
    data: await mockCall(name, payload),
  }),
}));

const store = getStore<Parameters<typeof DummySelectors.selectAll>[0] & AlertSlice>();
const namesShown = () => DummySelectors.selectAllArray(store.getState()).map(({ name }) => name);
const updatedAt = (seconds: number) => new Date(seconds * 1000);

function deliver(dummies: Record<string, { name: string; updatedAt: Date }>) {
  mockDeliver?.({ docs: Object.entries(dummies).map(([id, dummy]) => ({ id, data: () => dummy })) });
}

beforeAll(() => {
  jest.spyOn(console, 'log').mockImplementation();
  injectReducer('alert', alertReducers);
  injectReducer('dummy', dummyReducer);
  injectSaga(dummySaga);
  injectSaga(offlineBundleSagas);
  offlineReduxBundle.inject(() => getStore().getState(), injectReducer, injectSaga);
});

beforeEach(async () => {
  store.dispatch(DummySubscriptionActions.subscribe());
  deliver({ old: { name: 'Old', updatedAt: updatedAt(1) } });
  await settle();
});
afterEach(async () => {
  store.dispatch(DummySubscriptionActions.unsubscribe());
  // Gives the saga time to end its watch, whose clean-up clears `mockDeliver`. The check fails if
  // a subscription is left open.
  await wait(5);
  expect(mockDeliver).toBeUndefined();
});

test('each operation reaches the back end in its form, under the ids that the back end knows', async () => {
  mockCall.mockImplementation(async (name) =>
    name === 'dummy-createDummy' ? { id: 'new' } : { updatedAt: updatedAt(2).toISOString() },
  );
  const creation = DummyActions.create({ name: 'New' });
  // The id that the device made up. The back end will answer with 'new', and the later operations
  // still use this one.
  const [id = ''] = creation.payload.ids;
  store.dispatch(creation);
  store.dispatch(DummyActions.rename({ id, name: 'Newer' }));
  store.dispatch(DummyActions.renameMany({ names: { old: 'Older', [id]: 'Newest' } }));
  // Nothing has been answered yet: 'Old' shows as 'Older', and 'New' has gone through 'Newer' to
  // 'Newest'.
  expect(namesShown()).toEqual(['Older', 'Newest']);
  store.dispatch(DummyActions.delete({ id: 'old' }));
  await settle();

  const requestId = expect.any(String);
  // The order of the names within the request doesn't matter. The made-up id must have become
  // 'new' by the time it's sent.
  const names = expect.arrayContaining([
    { id: 'old', name: 'Older' },
    { id: 'new', name: 'Newest' },
  ]);
  expect(mockCall.mock.calls).toEqual([
    ['dummy-createDummy', { requestId, name: 'New' }],
    ['dummy-renameDummy', { requestId, id: 'new', name: 'Newer' }],
    ['dummy-renameManyDummy', { requestId, names }],
    ['dummy-deleteDummy', { requestId, id: 'old' }],
  ]);
  // Four operations need four different request ids, or one could be taken for a repetition of
  // another.
  expect(new Set(mockCall.mock.calls.map(([, payload]) => payload.requestId)).size).toBe(4);

  // The snapshot is as recent as the answers, with 2 seconds in both, so its name replaces the
  // optimistic 'Newest'.
  deliver({ new: { name: 'As the server has it', updatedAt: updatedAt(2) } });
  expect(namesShown()).toEqual(['As the server has it']);
  // Whoever still holds the made-up id, such as an open screen, finds the record under it.
  expect(DummySelectors.select(id)(store.getState())?.id).toBe('new');
});

test('a refused operation is taken back and the person is told', async () => {
  mockCall.mockRejectedValue(new HttpError(400, 'No'));
  store.dispatch(DummyActions.rename({ id: 'old', name: 'Refused' }));
  // The new name shows before the refusal arrives, and after settling the name from the snapshot
  // is back.
  expect(namesShown()).toEqual(['Refused']);
  await settle();
  expect(namesShown()).toEqual(['Old']);
  expect(store.getState().alert.type).toBe('error');
});
