/*
 * Runs the add-ons' reducer and saga on a store, with the document listener replaced by a map from
 * pool id to a function that delivers data. The test thus decides when a document arrives, and the
 * map's keys tell which subscriptions are open.
 */
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { UserActions } from '../user/actions';
import {
  type PoolAddons,
  PoolAddonsActions,
  PoolAddonsSelectors,
  type PoolAddonsSlice,
  poolAddonsReducer,
  poolAddonsSaga,
} from '.';

const mockDocuments = new Map<string, (data?: Partial<PoolAddons>) => void>();
jest.mock('../../backend/documents', () => ({
  onSnapshotDoc(_label: string, { id }: { id: string }, next: (document: { data: () => unknown }) => void) {
    mockDocuments.set(id, (data) => next({ data: () => data }));
    // Removing the entry is how the test sees that a subscription has ended.
    return () => mockDocuments.delete(id);
  },
}));

test('planning is there for as long as the pool on screen has it switched on', async () => {
  const store = getStore<PoolAddonsSlice>();
  injectReducer('poolAddons', poolAddonsReducer);
  injectSaga(poolAddonsSaga);
  const isPlanningEnabled = () => PoolAddonsSelectors.selectPlanningEnabled(store.getState());
  store.dispatch(PoolAddonsActions.subscribe({ poolId: 'acme' }));
  expect(isPlanningEnabled()).toBe(false);
  mockDocuments.get('acme')?.({ planning: true });
  expect(isPlanningEnabled()).toBe(true);

  store.dispatch(PoolAddonsActions.unsubscribe({ poolId: 'acme' }));
  store.dispatch(PoolAddonsActions.subscribe({ poolId: 'bridge' }));
  await new Promise((resolve) => setTimeout(resolve, 5));
  expect([...mockDocuments.keys()]).toEqual(['bridge']);
  // This one has never had any.
  mockDocuments.get('bridge')?.(undefined);
  // Until this delivery the store still held acme's planning, since unsubscribing doesn't reset
  // it. Data that is undefined makes the reducer take its default.
  expect(isPlanningEnabled()).toBe(false);

  mockDocuments.get('bridge')?.({ planning: true });
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  expect(isPlanningEnabled()).toBe(false);
});
