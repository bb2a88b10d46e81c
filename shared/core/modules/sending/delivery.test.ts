/*
 * Plays the sending of messages from the app's store through a network that can be disturbed to a
 * running back end, and checks what arrives, how often and in which order. Each test launches the
 * app anew, with fresh modules but the same device storage, so a second launch within a test acts
 * as a restart. The back end, its one room and the signed-in user are shared by all tests. So the
 * tests depend on their order: the first signs in and expects the room to hold nothing but its own
 * messages, and later ones look at the newest messages or at certain ids.
 */
import 'fake-indexeddb/auto';
import { type BackEnd, startBackEnd } from '../../../../testing/backEnd';
import { makeDocuments } from '../../../../testing/makeDocuments';
import { type Network, startNetwork } from '../../../../testing/network';
import type { UserMessage } from '../../domain/message';
import type { AppSlice } from '../app';
import type { MessageDataSlice } from '../messageData/types';
import type { OfflineMessageSlice } from '../offlineMessage/types';
import type { UserSlice } from '../user/types';

type State = AppSlice & UserSlice & MessageDataSlice & OfflineMessageSlice;

/** The process of the app that runs now. One that was ended can neither write to the device nor reach anybody. */
let mockProcess = { isAlive: true };
// Jest runs this factory again after each jest.resetModules, so every launch gets its own storage
// wrapper. The variable used inside needs the prefix mock, because Jest lifts this call above the
// rest of the file and refuses other outside variables.
jest.mock('platform/storage', () => {
  const { storage, legacyStorage } = jest.requireActual<typeof import('platform/storage')>('platform/storage');
  // Bound when the module loads, not when storage is used. A launch thus keeps its own process
  // object after mockProcess has been given a new one.
  const owner = mockProcess;
  // For an ended process the promise never settles. An error would let its workflows go on and
  // handle a failure, which a process that has ended can't do.
  const whileAlive = <Result>(work: () => Promise<Result>) => (owner.isAlive ? work() : new Promise<never>(() => {}));
  return {
    legacyStorage,
    storage: {
      getItem: (key: string) => whileAlive(() => storage.getItem(key)),
      setItem: (key: string, value: unknown) => whileAlive(() => storage.setItem(key, value)),
      removeItem: (key: string) => whileAlive(() => storage.removeItem(key)),
    },
  };
});

// Nothing is drawn here.
jest.mock('platform/applicationShell', () => ({ applicationShell: { async untilFirstScreen() {} } }));

let backEnd: BackEnd;
let network: Network;

/**
 * Asks every 5 ms and takes plain values as well as promises. It has no limit of its own, so a
 * state that is never reached shows up as the time limit of the test.
 */
async function until(isReached: () => unknown): Promise<void> {
  while (!(await isReached())) await new Promise((resolve) => setTimeout(resolve, 5));
}

/** Starts the app anew on the same device. Whoever was signed in still is. */
async function launch() {
  // The old process has to end before its network does. Otherwise it could still write to the
  // device how its calls failed, and the next launch would read that.
  mockProcess.isAlive = false;
  await network?.stop();
  // A new object rather than the old one set back to true, which would bring the earlier launch to
  // life again.
  mockProcess = { isAlive: true };
  network = await startNetwork(backEnd.url);
  // Makes each require below load its module anew. Without it the store, the queue in memory and
  // module state such as passedOver would outlive the restart.
  jest.resetModules();
  // These read the back end's address as they load.
  process.env.EXPO_PUBLIC_BACK_END = network.url;
  const { identity } = require('platform/identity') as typeof import('platform/identity');
  const { getStore, injectReducer, injectSaga } =
    require('../../runtime/store') as typeof import('../../runtime/store');
  const { UserActions, userReducers } = require('../user') as typeof import('../user');
  const { messageDocuments } =
    require('../../backend/documents/messages') as typeof import('../../backend/documents/messages');
  const { files } = require('platform/files') as typeof import('platform/files');
  const { waitUntilStored } =
    require('../offlineMessage/storedQueue') as typeof import('../offlineMessage/storedQueue');
  const { runSagaAsPromise } =
    require('../../runtime/runSagaAsPromise') as typeof import('../../runtime/runSagaAsPromise');
  const offlineMessage = require('../offlineMessage') as typeof import('../offlineMessage');
  const sending = require('.') as typeof import('.');
  // The reducers go in ahead of the sagas, which select from these slices.
  injectReducer('app', require('../app').appReducers);
  injectReducer('user', userReducers);
  injectReducer('messageData', require('../messageData/state').messageDataReducer);
  injectReducer('room', require('../room/state').roomReducers);
  injectReducer('roomCard', require('../roomCard/state').roomCardReducers);
  injectReducer('offlineMessage', offlineMessage.offlineMessageReducers);
  injectSaga(require('../network').networkSaga);
  injectSaga(offlineMessage.offlineMessageSagas);
  injectSaga(sending.sendMessageSagas);
  injectSaga(sending.deleteOptimisticMessageSaga);
  const store = getStore<State>();
  // Also brings back the user of an earlier launch, which is why only the first test calls signIn
  // and the others just wait for userAuth.
  identity.onIdentityChange((user) => {
    if (user) store.dispatch(UserActions.userConnectedToFirebase({ userAuth: user }));
  });
  return {
    ...sending,
    addOfflineMessage: offlineMessage.addOfflineMessage,
    files,
    store,
    waitUntilStored: (optimisticId: string) => runSagaAsPromise(waitUntilStored, optimisticId),
    // Returns only when the listener above has put the user into the store, since the identity
    // alone doesn't let the sagas know who is sending.
    async signIn() {
      await identity.signInWithCustomToken(await backEnd.customToken('ann'));
      await until(() => store.getState().user.userAuth);
    },
    getQueue: () => store.getState().offlineMessage.queue,
    // The content serves as the optimisticId too, so tests can compare ids with words. Contents
    // must therefore differ between tests, as the room is shared.
    write: (content: string) =>
      store.dispatch(
        sending.sendTextMessage({ roomId: 'site', optimisticId: content, text: [{ type: 'text', content }] }),
      ),
    // Writes a real file first, because a message whose file can't be found is deleted instead of
    // sent. Returns the path, so that a test can check what becomes of the file.
    async sendDocument(optimisticId: string, filename: string, content: string): Promise<string> {
      const path = files.documentsDirectory + optimisticId;
      await files.writeText(path, content);
      const file = { contentType: 'document', filename, path } as const;
      store.dispatch(sending.sendFileMessage({ roomId: 'site', optimisticId, file }));
      return path;
    },
    /** What the back end has stored, oldest first. */
    async readRoom() {
      const { messages } = await messageDocuments.fetchRoomFirstMessages('site', 500, 'ann');
      return Object.values(messages) as UserMessage[];
    },
  };
}

beforeAll(async () => {
  for (const method of ['error', 'log'] as const) jest.spyOn(console, method).mockImplementation();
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

// Twenty messages wait on the device while the network is cut, and the app restarts. One answer is
// lost on the way, so a message may be tried again although it has arrived. The room must still
// hold exactly the twenty ids in the order of writing.
test('what was written in a basement arrives after a restart, each message once and in order', async () => {
  const first = await launch();
  await first.signIn();
  network.cut();
  const words = Array.from({ length: 20 }, (_, index) => `message ${index}`);
  for (const content of words) first.write(content);
  await first.waitUntilStored('message 19');

  const second = await launch();
  network.loseNextAnswer('addTextMessage');
  // The queue is restored some time after the launch. Without this wait, the empty queue at the
  // start would pass for one that has been sent.
  await until(() => second.getQueue().length > 0);
  await until(() => second.getQueue().length === 0);
  expect((await second.readRoom()).map(({ optimisticId }) => optimisticId)).toEqual(words);
}, 60_000);

// The first value of each case names it and is both text and id of its message, which keeps the
// two cases apart in the shared room. The second is handed to network.delay.
test.each([
  ['heard', 0],
  ['heard late', 2_500],
])(
  'to the hosted back end, a message whose answer got lost is not sent again once it is there: %s',
  async (words, delayMs) => {
    const app = await launch();
    await until(() => app.store.getState().user.userAuth);
    await app.readRoom();
    // Required after the launch, so this is the same module instance that the app uses. The next
    // launch loads another one, so the change needn't be undone.
    const { environment } = require('platform/environment') as typeof import('platform/environment');
    environment.FIREBASE.EMULATOR.ENABLED = false;
    // Only records the calls; they still go out.
    const fetchSpy = jest.spyOn(globalThis, 'fetch');
    network.loseNextAnswer('addTextMessage');
    network.delay(delayMs);
    app.write(words);
    // Sees the message enter the queue first, as the queue is also empty before that.
    await until(() => app.getQueue().length === 1);
    await until(() => app.getQueue().length === 0);
    // Those that the last test has left behind go on sending.
    const isOwn = ([, request]: Parameters<typeof fetch>) =>
      String(request?.body).includes(`"optimisticId":"${words}"`);
    expect(fetchSpy.mock.calls.filter(isOwn)).toHaveLength(1);
    // Spying on fetch again while it is still spied on would return the same spy, with the calls
    // of this test in it.
    fetchSpy.mockRestore();
  },
  30_000,
);

// The first app delivers its words but can no longer write that down, so the second finds all
// three in its stored queue. It has to learn that they have arrived, and drop them without another
// call.
test('to the hosted back end, words that had just arrived when the app ended are not sent again', async () => {
  const first = await launch();
  await until(() => first.store.getState().user.userAuth);
  network.cut();
  const words = ['gone 1', 'gone 2', 'gone 3'];
  for (const content of words) first.write(content);
  await first.waitUntilStored('gone 3');
  // Nothing more is written down.
  mockProcess.isAlive = false;
  // The sagas of the ended process still run in memory and send what waits. Only its storage is
  // shut off.
  network.restore();
  await until(async () => (await first.readRoom()).some(({ optimisticId }) => optimisticId === 'gone 3'));

  const second = await launch();
  const { environment } = require('platform/environment') as typeof import('platform/environment');
  const { messageDocuments } =
    require('../../backend/documents/messages') as typeof import('../../backend/documents/messages');
  // Answers each lookup with the id that was asked for, as if the message had been found. It has
  // to be in place before the queue is worked through.
  jest.spyOn(messageDocuments, 'fetchSentMessageId').mockImplementation(async (_roomId, optimisticId) => optimisticId);
  environment.FIREBASE.EMULATOR.ENABLED = false;
  const fetchSpy = jest.spyOn(globalThis, 'fetch');
  await until(() => second.getQueue().length === 3);
  await until(() => second.getQueue().length === 0);
  // Counts just the calls that go through this launch's network and concern text messages.
  // Comparing their bodies with an empty list shows, on failure, which words went out again.
  const isCall = ([url]: Parameters<typeof fetch>) =>
    String(url).startsWith(network.url) && /TextMessage/.test(`${url}`);
  expect(fetchSpy.mock.calls.filter(isCall).map(([, request]) => request?.body)).toEqual([]);
  fetchSpy.mockRestore();
}, 30_000);

test('a document that the app ended with before its answer came is not sent again', async () => {
  const first = await launch();
  await until(() => first.store.getState().user.userAuth);
  network.loseNextAnswer('addFileMessageAtomically');
  await first.sendDocument('pocket', 'In my pocket.pdf', 'Keys');
  await first.waitUntilStored('pocket');
  // Restarting before the document is in the room would leave the second launch with a good reason
  // to send it.
  await until(async () => (await first.readRoom()).some(({ optimisticId }) => optimisticId === 'pocket'));

  const second = await launch();
  const fetchSpy = jest.spyOn(globalThis, 'fetch');
  await until(() => second.getQueue().length === 1);
  await until(() => second.getQueue().length === 0);
  const isCall = ([url]: Parameters<typeof fetch>) => String(url).includes('FileMessage');
  expect(fetchSpy.mock.calls.filter(isCall)).toEqual([]);
  fetchSpy.mockRestore();
}, 30_000);

test('a message that still waits can be forwarded', async () => {
  const app = await launch();
  await until(() => app.store.getState().user.userAuth);
  network.cut();
  app.write('dry');
  // The room shows the message before it is sent, and that unsent copy is what gets forwarded.
  await until(() => app.store.getState().messageData.messages.site?.dry);
  const initialMessage = app.store.getState().messageData.messages.site?.dry as UserMessage;
  const forward = { type: 'forwarded', initialRoomId: 'site', initialMessage, preserveCaptions: true } as const;
  const reference = { senderId: 'ann', roomId: 'site', optimisticId: 'forwarded', writtenAt: Date.now() };
  app.store.dispatch(app.addOfflineMessage({ ...reference, ...forward }));
  network.restore();
  await until(() => app.getQueue().length === 0);
  // The waiting message has to come first: a forward refers to a message that the back end must
  // have already.
  const [source, forwarded] = (await app.readRoom()).slice(-2);
  expect(source).toMatchObject({ optimisticId: 'dry' });
  expect(forwarded).toMatchObject({
    text: initialMessage.type === 'text' && initialMessage.text,
    forwarded: { by: 'ann' },
  });
}, 30_000);

// The forward is queued while the document still waits, and then the document is deleted from the
// queue. Its file must outlast that deletion until the forward has arrived, and only then leave
// the device.
test('a document that was forwarded while it waited arrives there, also when it is taken back where it was', async () => {
  const app = await launch();
  await until(() => app.store.getState().user.userAuth);
  network.cut();
  const path = await app.sendDocument('wrong', 'Offer.pdf', 'Oak, 9,900');
  await until(() => app.store.getState().messageData.messages.site?.wrong);
  const initialMessage = app.store.getState().messageData.messages.site?.wrong as UserMessage;
  const forward = { type: 'forwarded', initialRoomId: 'site', initialMessage, preserveCaptions: true } as const;
  const reference = { senderId: 'ann', roomId: 'site', optimisticId: 'right', writtenAt: Date.now() };
  app.store.dispatch(app.addOfflineMessage({ ...reference, ...forward }));
  app.store.dispatch(app.deleteOptimisticMessage({ roomId: 'site', optimisticId: 'wrong' }));
  // Just the forward is left. The network comes back after that, so the document can't slip out
  // before it is taken back.
  await until(() => app.getQueue().length === 1);
  network.restore();
  await until(() => app.getQueue().length === 0);
  const messages = await app.readRoom();
  expect(messages.map(({ optimisticId }) => optimisticId)).not.toContain('wrong');
  expect(messages.at(-1)).toMatchObject({ optimisticId: 'right', attachment: { original: { filename: 'Offer.pdf' } } });
  await until(async () => !(await app.files.exists(path)));
}, 30_000);

// The accents in name and content would show an encoding that goes wrong on the way. The content
// is read back through the download address that the message carries.
test('a document arrives with all that it holds, and leaves the device', async () => {
  const app = await launch();
  await until(() => app.store.getState().user.userAuth);
  const path = await app.sendDocument('plan', 'Étage 2.pdf', 'Étage 2');
  await until(() => app.getQueue().length === 1);
  await until(() => app.getQueue().length === 0);

  const message = (await app.readRoom()).at(-1);
  expect(message).toMatchObject({ type: 'document', optimisticId: 'plan' });
  const { original } = (message as Extract<UserMessage, { type: 'document' }>).attachment ?? {};
  expect(original?.filename).toBe('Étage 2.pdf');
  expect(await (await fetch(original?.downloadUrl ?? '')).text()).toBe('Étage 2');
  while (await app.files.exists(path));
});

test('a film that has got through a network which breaks off does not leave twice', async () => {
  const app = await launch();
  // Files are to travel through the disturbed network as well. Its address is new with each
  // launch, so the back end can learn it only now.
  await backEnd.restart({ publicUrl: network.url });
  await until(() => app.store.getState().user.userAuth);
  const path = `${app.files.documentsDirectory}film.mp4`;
  await app.files.writeBytes(path, new Uint8Array(10_000_000).fill(1));
  const sentSizes: number[] = [];
  // Kept from before the spy is set, since the replacement calls it to do the real sending. The
  // replacement is a function and not an arrow, because it needs the request as its this.
  const { send } = XMLHttpRequest.prototype;
  const sending = jest.spyOn(XMLHttpRequest.prototype, 'send').mockImplementation(function (
    this: XMLHttpRequest,
    body,
  ) {
    const size = (body as ArrayBuffer).byteLength;
    // The sends run as follows: 1 asks, 2 carries the first piece and loses its answer, 3 asks
    // again, 4 and 5 carry the rest, 5 loses its answer, and 6 asks once more. That makes three
    // empty bodies.
    sentSizes.push(size);
    // Of the first piece, and of the last.
    if ([2, 5].includes(sentSizes.length)) network.loseNextAnswer('film.mp4');
    send.call(this, body);
  });
  network.answerForNext('addFileMessageAtomically');
  const file = { contentType: 'document', filename: 'film.mp4', path } as const;
  app.store.dispatch(app.sendFileMessage({ roomId: 'site', optimisticId: 'film', file }));
  await until(() => app.getQueue().length === 1);
  await until(() => app.getQueue().length === 0);
  sending.mockRestore();
  expect((await app.readRoom()).at(-1)).toMatchObject({ optimisticId: 'film' });
  // A piece that left twice would push the sum above the size of the film, and one left out would
  // keep it below.
  expect(sentSizes.reduce((sum, size) => sum + size)).toBe(10_000_000);
  // Each try asks first how much is there.
  expect(sentSizes.filter((size) => size === 0)).toHaveLength(3);
}, 60_000);
