import 'fake-indexeddb/auto';
import { type BackEnd, startBackEnd } from '../../../../testing/backEnd';
import { makeDocuments } from '../../../../testing/makeDocuments';
import { type Network, startNetwork } from '../../../../testing/network';
import type { AppSlice } from '../app';
import type { MessageDataSlice } from '../messageData/types';
import type { OfflineMessageSlice } from '../offlineMessage/types';
import type { UserSlice } from '../user/types';

type State = AppSlice & UserSlice & MessageDataSlice & OfflineMessageSlice;

/** The process of the app that runs now. One that was ended can neither write to the device nor reach anybody. */
let mockProcess = { isAlive: true };
jest.mock('platform/storage', () => {
  const { storage, legacyStorage } = jest.requireActual<typeof import('platform/storage')>('platform/storage');
  const process = mockProcess;
  const whileAlive = <Result>(work: () => Promise<Result>) => (process.isAlive ? work() : new Promise<never>(() => {}));
  return {
    legacyStorage,
    storage: {
      getItem: (key: string) => whileAlive(() => storage.getItem(key)),
      setItem: (key: string, value: unknown) => whileAlive(() => storage.setItem(key, value)),
      removeItem: (key: string) => whileAlive(() => storage.removeItem(key)),
    },
  };
});

let backEnd: BackEnd;
let network: Network;

async function until(isReached: () => unknown): Promise<void> {
  while (!isReached()) await new Promise((resolve) => setTimeout(resolve, 5));
}

/** Starts the app anew on the same device. Whoever was signed in still is. */
async function launch() {
  mockProcess.isAlive = false;
  await network?.stop();
  mockProcess = { isAlive: true };
  network = await startNetwork(backEnd.url);
  jest.resetModules();
  // These read the back end's address as they load.
  process.env.EXPO_PUBLIC_BACK_END = network.url;
  const { identity } = require('platform/identity') as typeof import('platform/identity');
  const { getStore, injectReducer, injectSaga } =
    require('../../runtime/store') as typeof import('../../runtime/store');
  const { UserActions, userReducers } = require('../user') as typeof import('../user');
  const { messageDocuments } =
    require('../../backend/documents/messages') as typeof import('../../backend/documents/messages');
  const { Api } = require('../../backend/api') as typeof import('../../backend/api');
  const offlineMessage = require('../offlineMessage') as typeof import('../offlineMessage');
  const sending = require('.') as typeof import('.');
  injectReducer('app', require('../app').appReducers);
  injectReducer('user', userReducers);
  injectReducer('messageData', require('../messageData/state').messageDataReducer);
  injectReducer('offlineMessage', offlineMessage.offlineMessageReducers);
  injectSaga(require('../network').networkSaga);
  injectSaga(offlineMessage.offlineMessageSagas);
  injectSaga(sending.sendMessageSagas);
  const store = getStore<State>();
  identity.onIdentityChange((user) => {
    if (user) store.dispatch(UserActions.userConnectedToFirebase({ userAuth: user }));
  });
  return {
    ...sending,
    Api,
    identity,
    store,
    getQueue: () => store.getState().offlineMessage.queue,
    write: (content: string) =>
      store.dispatch(
        sending.sendTextMessage({ roomId: 'site', optimisticId: content, text: [{ type: 'text', content }] }),
      ),
    /** The words that the back end has stored, oldest first. */
    async readRoom() {
      const { messages } = await messageDocuments.fetchRoomFirstMessages('site', 500, 'ann');
      return Object.values(messages).map(
        (message) => message.type === 'text' && message.text[0]?.type === 'text' && message.text[0].content,
      );
    },
  };
}

beforeAll(async () => {
  backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'bridge' });
    make.makeUser({ id: 'ann', pools: { bridge: 'standard' } });
    make.makeRoom({ id: 'site', poolId: 'bridge', memberIds: ['ann'] });
  });
  await backEnd.createAccount({ userId: 'ann' });
}, 60_000);
afterAll(async () => {
  await network.stop();
  await backEnd.stop();
});

test('what was written in a basement arrives after a restart, each message once and in order', async () => {
  const first = await launch();
  await first.identity.signInWithCustomToken(await backEnd.customToken('ann'));
  network.cut();
  const words = Array.from({ length: 20 }, (_, index) => `message ${index}`);
  for (const content of words) first.write(content);
  await until(() => first.getQueue().length === 20);
  await new Promise((resolve) => setTimeout(resolve, 200));

  const second = await launch();
  network.loseNextAnswer('addTextMessage');
  await until(() => second.store.getState().user.userAuth && second.getQueue().length === 0);
  expect(await second.readRoom()).toEqual(words);
}, 60_000);
