/*
 * Runs the overlay reducers, selectors and workflows together in a real store, with the back end,
 * storage and texts replaced. Each test dispatches actions as a screen would and reads the outcome
 * through selectors. Subscriptions land in a map by pool id, through which a test plays the back
 * end and delivers overlays. The store is shared by all tests, so the state is emptied and filled
 * again before each of them.
 */
import type { MapOverlay, Pool } from '../../domain/pool';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { type AlertSlice, alertReducers } from '../alert';
import { type LoaderSlice, loaderReducers } from '../loader';
import { PoolStateActions, poolReducers } from '../pool';
import type { PoolSlice } from '../pool/types';
import { UserActions } from '../user';
import {
  generateAddMapOverlayLoaderId,
  MapOverlayActions,
  MapOverlayOptimisticActions,
  MapOverlayOptimisticOperations,
  MapOverlaySelectors,
  type MapOverlaySlice,
  MapOverlayStateActions,
  mapOverlayReducers,
  mapOverlaySagas,
} from '.';

type Deliver = (overlays: readonly MapOverlay[]) => void;
/**
 * Names that start with `mock` may be used inside `jest.mock` factories, which Jest's Babel
 * transform lifts above the imports. The factories read these variables only when a function is
 * called, by which time they are set.
 */
const mockSubscriptions = new Map<string, Deliver>();
const mockCall = jest.fn<Promise<unknown>, [name: string, payload: object]>();
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));
jest.mock('../../localisation', () => ({ i18n: { t: (key: string) => key } }));
jest.mock('../../backend/api', () => ({
  Api: new Proxy({}, { get: (_, name: string) => (payload: object) => mockCall(name, payload) }),
}));
jest.mock('../../backend/documents', () => ({
  Firestore: {
    subscribeToMapOverlays(poolId: string, deliver: Deliver) {
      mockSubscriptions.set(poolId, deliver);
      // Removes the entry only if it is still this subscriber's own. An older subscription that
      // ends after a newer one has begun for the same pool leaves the newer one in place.
      return () => mockSubscriptions.get(poolId) === deliver && mockSubscriptions.delete(poolId);
    },
  },
}));

const store = getStore<MapOverlaySlice & PoolSlice & LoaderSlice & AlertSlice>();
const { dispatch } = store;
/**
 * A real timer of 5 ms, long enough for the mocked promises and the sagas that wait for them to
 * finish.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 5));
const enter = (poolId: string) => dispatch(PoolStateActions.setPoolLocation({ poolId, roleType: 'internal' }));
const makePool = (id: string): Pool => ({
  id,
  name: id,
  creatorId: 'ann',
  timeZone: 'Europe/Paris',
  companyInfos: {},
  acquisitionInfos: {},
});
const make = (id: string, poolId = 'site'): MapOverlay => ({
  id,
  poolId,
  name: id,
  file: { filename: `${id}.kml`, downloadUrl: id },
  updatedAt: new Date(0),
});
const enable = (...enabledOverlayIds: string[]) =>
  dispatch(MapOverlayStateActions.setEnabledMapOverlays({ poolId: 'site', enabledOverlayIds }));
const enabled = (poolId = 'site') =>
  MapOverlaySelectors.selectEnabledMapOverlays(poolId)(store.getState()).map(({ id }) => id);
const hasOverlays = () => MapOverlaySelectors.selectCurrentPoolHasMapOverlays(store.getState());

beforeAll(() => {
  jest.spyOn(console, 'error').mockImplementation();
  injectReducer('alert', alertReducers);
  injectReducer('loader', loaderReducers);
  injectReducer('pool', poolReducers);
  injectReducer('mapOverlay', mapOverlayReducers);
  injectSaga(mapOverlaySagas);
});
// Signing out empties what the test before left behind, and the wait lets the workflows react to
// it. Only then is `site` entered, since entering a pool empties the overlays again. The
// subscription must exist as soon as `enter` returns: otherwise `?.` would skip the delivery
// without a word.
beforeEach(async () => {
  mockCall.mockReset();
  dispatch(UserActions.userDisconnectedFromFirebase());
  await settle();
  dispatch(PoolStateActions.setPools([makePool('site'), makePool('tower')]));
  enter('site');
  mockSubscriptions.get('site')?.([make('pipes'), make('edge'), make('roads')]);
});

test('maps draw those that are switched on, in the order of all, until the next pool', async () => {
  enable('roads', 'pipes');
  // Switched on as roads, pipes, but listed as pipes, roads: the order is that of the delivery,
  // not of the switching.
  expect([enabled(), enabled('tower')]).toEqual([['pipes', 'roads'], []]);
  dispatch(MapOverlayStateActions.toggleMapOverlay({ poolId: 'site', overlayId: 'edge' }));
  dispatch(MapOverlayStateActions.toggleMapOverlay({ poolId: 'site', overlayId: 'pipes' }));
  expect(enabled()).toEqual(['edge', 'roads']);

  // Entering another pool drops the overlays and the choices of all pools, and moves the one
  // subscription from `site` to `tower`.
  enter('tower');
  await settle();
  expect([[...mockSubscriptions.keys()], hasOverlays()]).toEqual([['tower'], false]);
  mockSubscriptions.get('tower')?.([make('crane', 'tower')]);
  // The overlay of `tower` has arrived but isn't drawn, as nothing has been switched on there.
  expect([hasOverlays(), enabled(), enabled('tower')]).toEqual([true, [], []]);
});

test('whoever enters the same pool again still has its overlays', async () => {
  // Entering empties the overlays even when the pool stays the same, so they come back only if the
  // workflow subscribes anew.
  enter('site');
  await settle();
  mockSubscriptions.get('site')?.([make('pipes')]);
  expect([[...mockSubscriptions.keys()], hasOverlays()]).toEqual([['site'], true]);
});

test('one that is deleted is gone at once, until that is refused', async () => {
  const list = () =>
    MapOverlaySelectors.selectMapOverlaysByPoolIdOptimictic('site')(store.getState()).map(({ id }) => id);
  mockCall.mockRejectedValue(new Error('refused'));
  dispatch(
    MapOverlayOptimisticActions.addOperation(MapOverlayOptimisticOperations.delete.create({ targetId: 'edge' })),
  );
  // Checked before any waiting: the overlay is hidden before the back end has answered.
  expect(list()).toEqual(['pipes', 'roads']);
  await settle();
  expect(mockCall.mock.calls).toEqual([['deleteMapOverlay', { mapOverlayId: 'edge' }]]);
  // After the refusal it is back in its old place, because the list that the back end sent was
  // never changed.
  expect(list()).toEqual(['pipes', 'edge', 'roads']);
});

test.each([
  ['success', undefined],
  ['error', new Error('refused')],
])('adding one ends with %s', async (type, error) => {
  if (error) mockCall.mockRejectedValue(error);
  else mockCall.mockResolvedValue(undefined);
  const payload = { poolId: 'site', name: 'Roads', file: new File(['<kml/>'], 'roads.kml') };
  dispatch(MapOverlayActions.addMapOverlay(payload));
  await settle();
  const { alert, loader } = store.getState();
  expect(mockCall.mock.calls).toEqual([['addMapOverlay', payload]]);
  // The loader entry keeps the very error that the call was rejected with, and has none after a
  // success.
  expect([alert.type, loader[generateAddMapOverlayLoaderId('site')]?.error]).toEqual([type, error]);
});
