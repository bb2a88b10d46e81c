/*
 * Drives the network saga through the real app reducer, with the network module replaced by a read
 * that the test scripts and a list of listeners that it triggers. What the saga makes of each
 * report is read back from the app state. Both tests share one store, so the second starts from
 * the state that the first has left.
 */
import { Listeners } from '../../runtime/listeners';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { type AppSlice, appReducers, changeAppState } from '../app';
import { networkSaga } from '.';

type Reported = { isInternetReachable: boolean; networkType: string };

const mockRead = jest.fn<Promise<Reported>, []>();
const mockChanges = new Listeners<[Reported]>();
jest.mock('../../offline/network', () => ({
  network: {
    getState: () => mockRead(),
    onStateChange: { register: (...args: [never]) => mockChanges.register(...args) },
  },
}));
jest.mock('platform/storage', () => ({ storage: { async getItem() {}, async setItem() {} } }));

const store = getStore<AppSlice>();
const settle = () => new Promise(setImmediate);

beforeAll(() => {
  injectReducer('app', appReducers);
  injectSaga(networkSaga);
});

test('each report tells whether the network is now worth another try', async () => {
  // Each row is judged against the one before it: 2g after a reachable non-cellular network is no
  // improvement, but the same 2g after an unreachable 4g is.
  const reports: [isInternetReachable: boolean, networkType: string, hasImproved: boolean][] = [
    [true, 'non-cellular', true],
    [true, '2g', false],
    [true, '4g', true],
    [false, '4g', false],
    [true, '2g', true],
  ];
  for (const [isInternetReachable, networkType, hasImproved] of reports) {
    await mockChanges.trigger({ isInternetReachable, networkType });
    expect(store.getState().app.network).toEqual({ isInternetReachable, networkType, hasImproved });
  }
});

test('the state is read anew when the app comes or goes, and only the newest read counts', async () => {
  const print = jest.spyOn(console, 'error').mockImplementation();
  let answerFirst = (_state: Reported) => {};
  mockRead.mockReturnValueOnce(new Promise((resolve) => (answerFirst = resolve)));
  mockRead.mockResolvedValueOnce({ isInternetReachable: true, networkType: '5g' });
  store.dispatch(changeAppState(false));
  store.dispatch(changeAppState(true));
  await settle();
  // The second dispatch has cancelled the saga that waited for this answer, so the late 3g must
  // change nothing.
  answerFirst({ isInternetReachable: false, networkType: '3g' });
  await settle();
  expect(store.getState().app.network).toEqual({ isInternetReachable: true, networkType: '5g', hasImproved: true });

  mockRead.mockRejectedValueOnce(new Error('no permission'));
  store.dispatch(changeAppState(false));
  await settle();
  expect(print).toHaveBeenCalledTimes(1);
  // The failed read must not have ended the watcher, or this report would go unheard.
  await mockChanges.trigger({ isInternetReachable: false, networkType: '5g' });
  expect(store.getState().app.network.isInternetReachable).toBe(false);
});
