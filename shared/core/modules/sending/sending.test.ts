/*
 * Tests sending from the dispatched action to what a simulated device delivers, with the app's own
 * reducers and sagas on a mocked platform. launch starts an app on mockDevice, and launching again
 * on the same device plays a restart, since stored entries and files outlive the process. A test
 * typically signs in, sets the network, dispatches, lets the fake timers run with settle, and then
 * compares what was called and delivered with what the room and the queue show. Module variables
 * steer the mocks, so a test can change the outside world between two steps.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import type { Alert } from 'platform/alerts/contract';
import type { ImageAttachment, InputPartition } from '../../domain/attachment';
import type { Geolocation } from '../../domain/geolocation';
import type { Message, UserMessage } from '../../domain/message';
import { makeColumn, makeFolderSchema } from '../../domain/schema/testSchema';
import type { ModernFile, ModernImage, ModernVideo } from '../../files/modernFile';
import type { AlertSlice } from '../alert';
import type { AppSlice } from '../app';
import { DraftStateActions } from '../draft/actions';
import { getCorrectionId } from '../draft/corrections';
import { selectBegun } from '../draft/selectors';
import type { DraftSlice } from '../draft/types';
import { MessageActions } from '../message/actions';
import { getMessageInputPartitions } from '../message/partitions';
import { makeFileMessage, makeMessage } from '../message/testMessages';
import { MessageDataStateActions } from '../messageData/actions';
import type { MessageDataSlice } from '../messageData/types';
import type { OfflineMessageSlice } from '../offlineMessage/types';
import type { UserSlice } from '../user/types';
import { type Failure, TestDevice } from './testDevice';

/**
 * Variables used in a jest.mock factory need names that begin with mock, because those calls are
 * moved above the imports. The device has to be set before launch requires the app, as factories
 * such as that of platform/storage read it when they run.
 */
let mockDevice: TestDevice;
const mockTrack = jest.fn(async () => {});
/**
 * Holds the alerts that the app has not closed: showing one adds it, and the function returned to
 * the app removes it. Pressing a button in a test changes nothing here, and
 * mockShowAlert.mock.calls also lists alerts that were closed since.
 */
const mockOpenAlerts = new Set<Alert>();
const mockShowAlert = jest.fn((alert: Alert) => {
  mockOpenAlerts.add(alert);
  return () => void mockOpenAlerts.delete(alert);
});
jest.mock('platform/storage', () => ({
  storage: mockDevice.storage,
  legacyStorage: { getItem: async () => undefined },
}));
jest.mock('platform/files', () => ({ files: mockDevice.deviceFiles }));
jest.mock('platform/images', () => ({ images: mockDevice.images }));
jest.mock('platform/identity', () => ({ identity: { currentIdentity: () => ({ uid: mockUserId }) } }));
jest.mock('platform/analytics', () => ({ productAnalytics: { track: mockTrack } }));
/**
 * The work of a turn starts once this promise is resolved, so a pending one plays another tab that
 * is still busy. A test that puts one in has to resolve it before it ends, as beforeEach doesn't
 * put back a resolved one.
 */
let mockTurn = Promise.resolve();
/**
 * Filled in when the app connects. Calling mockHear brings news from another tab, while mockTell
 * records what this tab tells the others. Each new connection replaces the listener.
 */
let mockHear: (news: unknown) => void;
const mockTell = jest.fn();
let mockEndOther = () => {};
jest.mock('platform/tabs', () => ({
  tabs: {
    connect(_name: string, onNews: typeof mockHear) {
      mockHear = onNews;
      return mockTell;
    },
    takeTurn: (_name: string, work: () => Promise<void>) => mockTurn.then(work),
    claim: async () => true,
    release() {},
    onOtherEnded(listener: () => void) {
      mockEndOther = listener;
    },
  },
}));
jest.mock('platform/alerts', () => ({ alerts: { show: mockShowAlert } }));
let mockShownRoomId: string | undefined;
jest.mock('../../runtime/navigationService', () => ({
  navigationService: { getCurrentRoomId: () => mockShownRoomId, onceElsewhere() {} },
}));
// A translation is its key followed by its values. An expected text such as
// 'messageSendingErrorBodyUnsupportedExtension exe' therefore checks both which text was chosen
// and what was filled in.
jest.mock('../../localisation', () => ({
  i18n: { t: (key: string, values: object = {}) => [key, ...Object.values(values)].join(' ') },
}));
jest.mock('../room/selectors', () => ({ selectRoom: () => () => mockRoom }));
// Only the room 'yard' has a title, which the alert about a lost conversation is expected to
// carry.
jest.mock('../room/roomOrCardSelectors', () => ({
  selectRoomTitle: (roomId: string) => () => (roomId === 'yard' ? 'Yard' : undefined),
}));
jest.mock('../schema/selectors', () => ({ selectRoomSchema: () => () => mockRoomSchema }));
jest.mock('../../backend/documents/messages', () => ({
  messageDocuments: { fetchSentMessageId: async () => undefined, fetchMessage: async () => mockStored },
}));
jest.mock('../../backend/callApi', () => {
  // Required inside the factory, so that the errors are made from the classes in the app's current
  // module registry. After a reset, classes imported at the top of the test would be different
  // ones, and an instanceof check in the app would fail.
  const { HttpError, NetworkError } = require('../../backend/errors') as typeof import('../../backend/errors');
  const errors = {
    network: () => new NetworkError('No network', { path: '', elapsedDurationMs: 0, cause: undefined }),
    refusal: (status: number, message: string, details?: object) => new HttpError(status, message, { ...details }),
  };
  const call = async (name: string, payload: object) => ({ data: await mockDevice.call(name, payload, errors) });
  return {
    httpsCallable: (name: string) => (payload: object) => call(name, payload),
    httpsCallableUnprefixed: () => undefined,
    // A form has its payload as JSON in the field 'data'. Unpacked here, an upload can be compared
    // as a plain object like the other calls.
    httpsCallableRaw: (name: string) => (form: FormData) => call(name, JSON.parse(String(form.get('data')))),
  };
});

let mockStored: { message: Message } | undefined;
let mockUserId: string | undefined;
let mockRoom: object | undefined;
let mockRoomSchema: object | undefined;

type State = AlertSlice & AppSlice & DraftSlice & UserSlice & MessageDataSlice & OfflineMessageSlice;

const photo: ModernImage = {
  contentType: 'image',
  filename: 'crack.jpg',
  path: 'file:///caches/picked.jpg',
  quality: 'hd',
};
const film: ModernVideo = { contentType: 'video', filename: 'crane.mp4', path: 'file:///documents/film.mp4' };

/** Starts the app, which ends the process before it. */
function launch(steps?: number) {
  // Drops the loaded modules, so that the requires below build a new store and new sagas which
  // know nothing but what the device has kept. Action creators imported at the top of the file
  // come from the older registry but still work, as actions are matched by their type.
  jest.resetModules();
  mockDevice.startProcess(steps);
  const { getStore, injectReducer, injectSaga } =
    require('../../runtime/store') as typeof import('../../runtime/store');
  const offlineMessage = require('../offlineMessage') as typeof import('../offlineMessage');
  const sending = require('.') as typeof import('.');
  const { UserActions } = require('../user/actions') as typeof import('../user/actions');
  const { updateNetworkState } = require('../app/actions') as typeof import('../app/actions');
  // Reducers go in ahead of the workflows, whose first steps may already read these slices.
  injectReducer('app', require('../app').appReducers);
  injectReducer('alert', require('../alert').alertReducers);
  injectReducer('user', require('../user/state').userReducers);
  injectReducer('messageData', require('../messageData/state').messageDataReducer);
  injectReducer('offlineMessage', offlineMessage.offlineMessageReducers);
  injectReducer('draft', require('../draft').draftReducer);
  // The workflow that repeats kept choices after a restart is not among them; launchWithMemory
  // adds it.
  for (const workflow of [
    offlineMessage.offlineMessageSagas,
    sending.sendMessageSagas,
    sending.editMessageTextSaga,
    sending.deleteOptimisticMessageSaga,
  ]) {
    injectSaga(workflow);
  }
  const store = getStore<State>();

  // hasImproved is true with each report of a reachable network, even if the one before said the
  // same. Tests use such a report to have a message that was held up tried again at once, without
  // waiting for its pause to end.
  const reportNetwork = (isInternetReachable: boolean) =>
    store.dispatch(updateNetworkState({ isInternetReachable, networkType: '4g', hasImproved: isInternetReachable }));
  return {
    ...sending,
    ...offlineMessage,
    store,
    reportNetwork,
    signIn(uid: string) {
      // Set before the dispatch, because workflows react to the action at once and may ask the
      // identity mock who is signed in. The mock and the store have to agree on the user.
      mockUserId = uid;
      store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid, email: null, phoneNumber: null } }));
    },
    signOut() {
      mockUserId = undefined;
      store.dispatch(UserActions.userDisconnectedFromFirebase());
    },
    // The id is the content as well, so one word identifies a message in the queue, in the stored
    // entry and among the delivered ones. The room is 'site' each time.
    sendText: (optimisticId: string, answerTo?: string) =>
      store.dispatch(
        sending.sendTextMessage({
          roomId: 'site',
          optimisticId,
          text: [{ type: 'text', content: optimisticId }],
          answerTo,
        }),
      ),
    /** What the room shows of messages that the back end has not stored: their ids and what became of them. */
    getShown: () =>
      Object.values(store.getState().messageData.messages.site ?? {}).map((message) => [
        message.id,
        (message as UserMessage).sendingStatus,
      ]),
    // A message that has left is gone from here, while getShown still lists it as optimistic.
    // Comparing the two tells a message that waits from one that only looks unfinished.
    getQueue: () => store.getState().offlineMessage.queue.map(({ optimisticId }) => optimisticId),
  };
}

type App = ReturnType<typeof launch>;

/** Long enough for everything but the pause after a failure. */
const settle = () => jest.advanceTimersByTimeAsync(1_000);

// Each test gets an empty device, so stored entries, files and planned failures don't carry over.
// The variables for the user, the room and the turn are not reset here: tests that depend on them
// set them.
beforeEach(() => {
  jest.useFakeTimers();
  mockStored = undefined;
  mockDevice = new TestDevice();
  mockShowAlert.mockClear();
  mockOpenAlerts.clear();
  // Refused and interrupted messages are logged on purpose, which would fill the output of the
  // tests.
  jest.spyOn(console, 'error').mockImplementation();
});

// Five dispatches make three messages: 'b' comes twice while it is still waiting, and 'a' comes
// again after it was delivered. Neither repetition may reach the back end or show up in the room.
test('messages leave in the order in which they were written, each once', async () => {
  const app = launch();
  app.signIn('ann');
  app.reportNetwork(false);
  for (const id of ['a', 'b', 'b', 'c']) app.sendText(id);
  await settle();
  expect(app.getShown()).toEqual([
    ['a', 'sending'],
    ['b', 'sending'],
    ['c', 'sending'],
  ]);
  expect(mockDevice.calls).toEqual([]);

  app.reportNetwork(true);
  await settle();
  app.sendText('a');
  await settle();
  expect(mockDevice.delivered).toEqual(['a', 'b', 'c']);
  expect(mockDevice.calls).toHaveLength(3);
  expect(app.getQueue()).toEqual([]);
  // Delivered messages stay in the room as optimistic, since this device never receives their
  // documents.
  expect(app.getShown().map(([, status]) => status)).toEqual(['optimistic', 'optimistic', 'optimistic']);
});

test('closing the app between any two steps loses nothing and sends nothing twice', async () => {
  let hasFinished = false;
  // Each round lets the first app go one step further before its process ends, starting with a
  // single step. The loop stops after the first round in which the process is still alive at the
  // end, so no list of critical moments has to be kept up when the steps change.
  for (let steps = 1; !hasFinished; steps += 1) {
    mockDevice = new TestDevice();
    mockDevice.files.set(photo.path, 90_000_000);
    const first = launch(steps);
    first.signIn('ann');
    first.store.dispatch(first.sendFileMessage({ roomId: 'site', optimisticId: 'photo', file: photo }));
    await settle();
    first.sendText('words');
    await settle();
    hasFinished = mockDevice.isProcessAlive;
    // A message counts as kept once the back end has it or the stored queue names it. If the
    // process ended before that, the message itself may be lost, but then the picked photo must
    // still be on the device.
    const isSafe = (id: string) =>
      mockDevice.delivered.includes(id) || mockDevice.entries.get('persist:offlineMessage')?.includes(id);
    // Worked out before the second start, which may change both the entries and the deliveries.
    // The second app has to deliver exactly these, in this order, followed by the message written
    // after the restart.
    const safe = ['photo', 'words'].filter(isSafe);
    expect(isSafe('photo') || mockDevice.files.has(photo.path)).toBe(true);

    const second = launch();
    second.signIn('ann');
    // Sent without waiting for the stored queue to be read, which takes at least a turn of the
    // event loop. It must still leave behind the restored messages and must not replace them.
    second.sendText('at once');
    await settle();
    expect(mockDevice.delivered).toEqual([...safe, 'at once']);
    expect(second.store.getState().alert).toEqual({});
  }
  // The last round was the undisturbed one, so here nothing may be missing and no file may be left
  // over.
  expect(mockDevice.delivered).toEqual(['photo', 'words', 'at once']);
  expect(mockDevice.findForgottenFiles()).toEqual([]);
});

test('what has just left is there after a restart, unless the device has its document or the back end has none', async () => {
  const first = launch();
  first.signIn('ann');
  for (const id of ['a', 'b']) first.sendText(id);
  await settle();
  // The document of 'a' arrives, tied to the message by its optimisticId. None arrives for 'b',
  // which is therefore the only one that the second app has to show from its own memory.
  first.store.dispatch(
    MessageDataStateActions.addMessages({
      roomId: 'site',
      messages: { stored: makeMessage({ id: 'stored', optimisticId: 'a' }) },
      messageDocs: {},
      shouldActAsNewMessage: true,
    }),
  );
  await settle();

  const second = launch();
  second.signIn('ann');
  // Without a network nobody can be asked about 'b', so it is still shown after a minute. Once the
  // network is back, the mocked back end finds no document for it, and it disappears. It isn't
  // sent again either: the number of calls stays at two.
  second.reportNetwork(false);
  await jest.advanceTimersByTimeAsync(60_000);
  expect(second.getShown()).toEqual([['b', 'optimistic']]);
  // Whoever has opened the conversation meanwhile would else be taken past what they haven't read.
  expect(second.store.getState().messageData.messageIO.site?.sent).toBe(0);
  second.reportNetwork(true);
  await jest.advanceTimersByTimeAsync(20_000);
  expect(second.getShown()).toEqual([]);
  expect(mockDevice.calls).toHaveLength(2);
});

test('a picture that has left can be seen until its conversation hears of it', async () => {
  mockDevice.files.set(photo.path, 10);
  const app = launch();
  app.signIn('ann');
  app.store.dispatch(app.sendFileMessage({ roomId: 'site', optimisticId: 'photo', file: photo }));
  await settle();
  expect(app.getShown()).toEqual([['photo', 'optimistic']]);
  const shown = app.store.getState().messageData.messages.site?.photo as Extract<UserMessage, { type: 'image' }>;
  // The only file left is the one that the shown message points to. The picked picture has been
  // deleted, and deleting this one too would leave an empty frame in the room.
  expect([...mockDevice.files.keys()]).toEqual([shown.attachment?.original.downloadUrl]);
});

test('words that wait to be sent are not in their field again, though the app ended before it was empty', async () => {
  const first = launch();
  first.signIn('ann');
  first.reportNetwork(false);
  const keep = (id: string, content: string) =>
    first.store.dispatch(DraftStateActions.keep({ userId: 'ann', id, text: [{ type: 'text', content }] }));
  // The kept draft ends in a space that the sent text lacks, and still has to count as the same
  // words. The draft in 'roof' has equal words but belongs to another room, so it has to survive.
  keep('site', 'words ');
  keep('roof', 'words');
  first.store.dispatch(DraftStateActions.keepAnswered({ userId: 'ann', roomId: 'site', messageId: 'question' }));
  first.sendText('words', 'question');
  await settle();

  // Nobody signs in on this second start: the drafts and the answered message are compared as they
  // are after the state has been restored.
  const second = launch();
  await settle();
  const { drafts, answered } = second.store.getState().draft;
  expect([drafts.ann, answered?.ann]).toEqual([{ roof: [{ type: 'text', content: 'words' }] }, {}]);
});

describe('a message that does not get through', () => {
  // Queues three messages without a network and then lets them go, so that all of them are waiting
  // when the first one leaves. The failure is planned for the message with the given id and
  // strikes once: in the tests below a later attempt gets through.
  async function send(failing: string, failure: Failure) {
    mockDevice.failures.set(failing, failure);
    const app = launch();
    app.signIn('ann');
    app.reportNetwork(false);
    await settle();
    for (const id of ['a', 'b', 'c']) app.sendText(id);
    app.reportNetwork(true);
    await settle();
    return app;
  }

  // In each of these cases 'b' stays in the queue as sending and 'c' doesn't overtake it. settle
  // is shorter than the pause after a failure, so it is the new report of a network that sets 'b'
  // off again, not the timer.
  test.each<Failure>(['network', 'outage', 'lostAnswer', 'signedOut'])(
    'holds up those behind it: %s',
    async (failure) => {
      const app = await send('b', failure);
      expect(app.getQueue()).toEqual(['b', 'c']);
      expect(app.getShown()).toEqual([
        ['a', 'optimistic'],
        ['b', 'sending'],
        ['c', 'sending'],
      ]);
      app.reportNetwork(true);
      await settle();
      expect(mockDevice.delivered).toEqual(['a', 'b', 'c']);
      expect(app.getQueue()).toEqual([]);
    },
  );

  // No network is reported again here, so the second attempt comes from the timer alone: nothing
  // has left after settle, and ten seconds later everything has.
  test('is tried again soon when only its connection broke', async () => {
    await send('a', 'network');
    expect(mockDevice.delivered).toEqual([]);
    await jest.advanceTimersByTimeAsync(10_000);
    expect(mockDevice.delivered).toEqual(['a', 'b', 'c']);
  });

  // The reports come after 'b' has met silence, 20 seconds apart. Without any, the message itself
  // is suspected and 'c' goes ahead of it. A report that the network is gone explains the silence,
  // even when a good one follows, and the order stays as it was.
  test.each([
    ['lets the others go first when it alone meets silence', [], ['a', 'c', 'b']],
    ['keeps its place when the whole network is silent', [false], ['a', 'b', 'c']],
    [
      'keeps its place when the whole network was silent, and is back before it gives up',
      [false, true],
      ['a', 'b', 'c'],
    ],
  ])('%s', async (_, reports, delivered) => {
    const app = await send('b', 'silence');
    for (const isReachable of reports) {
      app.reportNetwork(isReachable);
      await jest.advanceTimersByTimeAsync(20_000);
    }
    await jest.advanceTimersByTimeAsync(60_000);
    app.reportNetwork(true);
    await settle();
    expect(mockDevice.delivered).toEqual(delivered);
  });

  test('keeps its place when the phone gets another time meanwhile', async () => {
    await send('b', 'shortSilence');
    // setSystemTime moves the clock by 300,000 ms without running any timer. If the wait for an
    // answer were measured by that clock, 'b' would seem to have waited far too long, and 'c'
    // would pass it.
    jest.setSystemTime(Date.now() + 5 * 60_000);
    await jest.advanceTimersByTimeAsync(60_000);
    expect(mockDevice.delivered).toEqual(['a', 'b', 'c']);
  });

  // Ann's message is in the pause after its failure when Bob signs in. His own leaves within one
  // settle, so he doesn't sit out her pause, and hers doesn't go along with it.
  test('does not keep the next user of the phone waiting', async () => {
    const app = await send('a', 'network');
    app.signOut();
    app.signIn('bob');
    app.sendText('from bob');
    await settle();
    expect(mockDevice.delivered).toEqual(['from bob']);
  });

  test('waits for its author when the back end refuses it, and the others go on', async () => {
    // A refusal is an answer, so there is no point in trying again by itself, unlike after a
    // broken connection. 'b' is marked with an error, and 'c' no longer has to wait for it.
    const app = await send('b', { message: 'unsupportedExtension', details: { extension: 'exe' } });
    expect(mockDevice.delivered).toEqual(['a', 'c']);
    expect(app.getShown()[1]).toEqual(['b', 'error']);
    expect(app.store.getState().alert).toMatchObject({
      type: 'error',
      message: 'messageSendingErrorBodyUnsupportedExtension exe',
    });

    // The refusal has to survive a restart: 'b' comes back marked with its error and not as a
    // message that is still being sent.
    const next = launch();
    next.signIn('ann');
    await settle();
    // Those that were sent stay until the device has their documents.
    expect(next.getShown()).toEqual([
      ['a', 'optimistic'],
      ['c', 'optimistic'],
      ['b', 'error'],
    ]);
    next.store.dispatch(next.retrySendingMessage({ roomId: 'site', optimisticId: 'b' }));
    next.store.dispatch(next.retrySendingOfflineMessage('b'));
    await settle();
    // 'b' was written before 'c' but is now delivered after it, as it gave up its place when it
    // was refused.
    expect(mockDevice.delivered).toEqual(['a', 'c', 'b']);
    expect(next.getShown()).toEqual(['a', 'c', 'b'].map((id) => [id, 'optimistic']));
  });

  test.each([
    ['comes back to its author when its conversation is gone', true, 'conversationNotAccessible'],
    ['can be sent again when only the uploaded file was lost', false, 'messageSendingErrorBody'],
  ])('%s', async (_, isRoomLost, reason) => {
    mockDevice.files.set(film.path, 10);
    // A 404 alone doesn't prove that the conversation is gone, as the second case shows. Both
    // leave the film marked with an error, but only the loss of the room brings the alert that
    // hands it back to its author.
    if (isRoomLost) mockDevice.lostRooms.add('site');
    else mockDevice.failures.set('film', { status: 404, message: 'File not found' });
    const app = launch();
    app.signIn('ann');
    app.store.dispatch(app.sendFileMessage({ roomId: 'site', optimisticId: 'film', file: film }));
    await settle();
    expect(app.getShown()).toEqual([['film', 'error']]);
    expect(app.store.getState().alert).toMatchObject({ type: 'error', message: reason });
    expect(mockShowAlert).toHaveBeenCalledTimes(isRoomLost ? 1 : 0);
  });

  test('keeps nobody waiting with others for the same lost conversation, which is named once', async () => {
    mockDevice.lostRooms.add('yard');
    const app = launch();
    app.signIn('ann');
    app.reportNetwork(false);
    const ids = ['a', 'b', 'c'];
    for (const optimisticId of ids) {
      const text: InputPartition[] = [{ type: 'text', content: optimisticId }];
      app.store.dispatch(app.sendTextMessage({ roomId: 'yard', optimisticId, text }));
    }
    app.sendText('words');
    await settle();
    app.reportNetwork(true);
    await settle();
    // Three messages wait for 'yard' and only two calls name it, so at least one of them is marked
    // with an error without a call of its own. The message for the other room follows at once.
    expect(mockDevice.calls.map(({ payload }) => payload.roomId)).toEqual(['yard', 'yard', 'site']);
    expect(mockDevice.delivered).toEqual(['words']);
    const shown = Object.values(app.store.getState().messageData.messages.yard ?? {}) as UserMessage[];
    expect(shown.map(({ id, sendingStatus }) => [id, sendingStatus])).toEqual(ids.map((id) => [id, 'error']));
    const message = expect.stringContaining('conversationNotAccessible');
    expect(mockShowAlert.mock.calls).toEqual([[expect.objectContaining({ title: 'Yard', message })]]);
  });

  test('comes back together with the other photos for a lost conversation, though each is refused by itself', async () => {
    mockDevice.lostRooms.add('yard');
    const { resizeToJpeg } = mockDevice.images;
    mockDevice.images.resizeToJpeg = async (path) => {
      // Pictures are reduced one after the other, so with 300 ms for each they reach the queue at
      // about 300, 600 and 900 ms. Each is thus refused before the next one gets there, which is
      // what makes the alerts repeat.
      await new Promise((resolve) => setTimeout(resolve, 300));
      return resizeToJpeg(path);
    };
    const app = launch();
    app.signIn('ann');
    for (const optimisticId of ['a', 'b', 'c']) {
      const file = { ...photo, path: `file:///caches/${optimisticId}.jpg` };
      mockDevice.files.set(file.path, 10);
      app.store.dispatch(app.sendFileMessage({ roomId: 'yard', optimisticId, file }));
    }
    await jest.advanceTimersByTimeAsync(5_000);
    // Who is led out of the conversation then needs no other word of it, which would come late.
    expect(app.returnUnsent(app.store.getState(), 'yard', { title: 'Yard' })).toBe(true);
    // Counts the alerts that are still open, not those ever shown: the earlier ones are closed
    // when one arrives that covers their photos too. The one entry that is still kept for Ann has
    // the paths of all three.
    expect(mockOpenAlerts.size).toBe(1);
    expect(Object.values(app.store.getState().draft.begun?.ann ?? {})).toMatchObject([{ paths: { length: 3 } }]);
  });

  test('lets the others go first when the back end has no room for its file', async () => {
    mockDevice.files.set(film.path, 10);
    // 507 is the HTTP status for a lack of storage. It concerns the film and not the connection,
    // so the words written after it may pass, and the film is tried again by itself within the ten
    // seconds below.
    mockDevice.failures.set('film', { status: 507, message: 'DiskFull' });
    const app = launch();
    app.signIn('ann');
    app.reportNetwork(false);
    app.store.dispatch(app.sendFileMessage({ roomId: 'site', optimisticId: 'film', file: film }));
    app.sendText('words');
    await settle();
    app.reportNetwork(true);
    await jest.advanceTimersByTimeAsync(10_000);
    expect(mockDevice.delivered).toEqual(['words', 'film']);
  });

  test('goes, with a word to its author, when its file is gone', async () => {
    mockDevice.files.set(film.path, 10);
    const app = launch();
    app.signIn('ann');
    app.reportNetwork(false);
    app.store.dispatch(app.sendFileMessage({ roomId: 'site', optimisticId: 'film', file: film }));
    app.sendText('words');
    await settle();
    // The file disappears after the film was queued and before its upload. Trying again could not
    // help, so the film leaves the room as well, and the alert has its file name as the only way
    // to tell which one it was.
    mockDevice.files.clear();
    app.reportNetwork(true);
    await settle();
    expect(mockDevice.delivered).toEqual(['words']);
    expect(app.getShown()).toEqual([['words', 'optimistic']]);
    expect(app.store.getState().alert).toMatchObject({ type: 'error', message: film.filename });
  });
});

test('whoever signs in next neither sees nor sends the messages of the one before, who finds them again', async () => {
  const app = launch();
  app.signIn('ann');
  app.reportNetwork(false);
  app.sendText('from ann');
  await settle();
  app.signOut();
  // The network returns while nobody is signed in, so Ann's message could leave in nobody's name
  // if the queue looked at the network alone.
  app.reportNetwork(true);
  await settle();
  app.signIn('bob');
  await settle();
  expect(app.getShown()).toEqual([]);
  app.sendText('from bob');
  await settle();
  expect(mockDevice.delivered).toEqual(['from bob']);

  const next = launch();
  // Kept offline at first, so that her message can be seen waiting as 'sending' before it leaves.
  next.reportNetwork(false);
  next.signIn('ann');
  await settle();
  expect(next.getShown()).toEqual([['from ann', 'sending']]);
  next.reportNetwork(true);
  await settle();
  expect(mockDevice.delivered).toEqual(['from bob', 'from ann']);
});

test('a film that is sent twice arrives twice', async () => {
  mockDevice.files.set(film.path, 10);
  const app = launch();
  app.signIn('ann');
  // Two messages with different ids are no repetition, though they name the same path. If the file
  // were deleted after the first had left, the second would have nothing to upload. In the end no
  // file may remain.
  for (const optimisticId of ['a', 'b']) {
    app.store.dispatch(app.sendFileMessage({ roomId: 'site', optimisticId, file: film }));
  }
  await settle();
  expect(mockDevice.delivered).toEqual(['a', 'b']);
  expect(mockDevice.files.size).toBe(0);
});

test('a full phone sends all the same, and gets its space back', async () => {
  mockDevice.files.set(film.path, 10);
  const app = launch();
  app.signIn('ann');
  app.reportNetwork(false);
  app.store.dispatch(app.sendFileMessage({ roomId: 'site', optimisticId: 'film', file: film }));
  await settle();
  // The device is full only once the film is in the queue, so it is the sending that has to cope.
  // The film leaves within one settle, while the deletion of its file is given another 20 seconds.
  mockDevice.isFull = true;
  app.reportNetwork(true);
  await settle();
  expect(mockDevice.delivered).toEqual(['film']);
  await jest.advanceTimersByTimeAsync(20_000);
  expect(mockDevice.files.size).toBe(0);
});

test.each([
  ['a film', { ...film, size: 60_000_000 }],
  ['a picture that is too large even when reduced', { ...photo, size: 600_000_000 }],
])(
  '%s over the limit is refused with a word to its author, and nothing but it stays on the device',
  async (_, file) => {
    // The device needs the size too: after a reduction, the size of the copy is read from the
    // device and replaces the one given in the message.
    mockDevice.files.set(file.path, file.size);
    const app = launch();
    app.signIn('ann');
    app.store.dispatch(app.sendFileMessage({ roomId: 'site', optimisticId: 'large', file }));
    await settle();
    expect(app.store.getState().alert).toMatchObject({ type: 'error', title: 'fileServiceFileTooBigTitle' });
    // Nothing was asked of the back end, and the picked file is all that is left. For the picture
    // this also shows that the reduced copy was discarded along with the refusal.
    expect([mockDevice.calls, [...mockDevice.files.keys()]]).toEqual([[], [file.path]]);
  },
);

test('a forwarded picture shows after a restart as it did before', async () => {
  const initialMessage = makeFileMessage('image', { id: 'source', senderId: 'cara' });
  const attachment = { ...initialMessage.attachment, caption: [{ type: 'text', content: 'Mine' }] } as ImageAttachment;
  const forward = {
    type: 'forwarded',
    senderId: 'ann',
    roomId: 'site',
    writtenAt: 1,
    initialRoomId: 'office',
    initialMessage: { ...initialMessage, attachment },
  } as const;
  const first = launch();
  first.signIn('ann');
  first.reportNetwork(false);
  await settle();
  // Written in the same millisecond.
  first.store.dispatch(first.addOfflineMessage({ ...forward, optimisticId: 'b', preserveCaptions: true }));
  // Differs from the one before in its id and in preserveCaptions. With false the caption 'Mine'
  // has to be gone from what the room shows, while the rest of the attachment stays the same.
  first.store.dispatch(first.addOfflineMessage({ ...forward, optimisticId: 'a', preserveCaptions: false }));
  await settle();
  const shown = first.store.getState().messageData.messages.site;
  expect(shown?.b).toMatchObject({ forwarded: { by: 'cara', from: 'office' }, attachment });
  expect(shown?.a).toMatchObject({ type: 'image', attachment: { ...attachment, caption: undefined } });
  // Both have writtenAt 1, and 'a' would come first if they were ordered by id. The one that was
  // added later has to get the later time, or the two would swap places in the room.
  expect(shown?.a?.createdAt.getTime()).toBeGreaterThan(shown?.b?.createdAt.getTime() ?? 0);

  const second = launch();
  second.signIn('ann');
  second.reportNetwork(false);
  await settle();
  // Compared as a whole, so the times given to the two messages must also come out the same after
  // the restart.
  expect(second.store.getState().messageData.messages.site).toEqual(shown);
  second.reportNetwork(true);
  await settle();
  // A forward names its source and has no content of its own: roomId is the room where the picture
  // comes from, and destRoomId the one that receives it.
  expect(mockDevice.calls[0]).toEqual({
    name: 'forwardMessageInRoom',
    payload: { roomId: 'office', messageId: 'source', destRoomId: 'site', optimisticId: 'b', preserveCaptions: true },
  });
});

test('a phone that refuses background work at first is asked again', async () => {
  const app = launch();
  // Required after launch, to get the copy of the module that this app uses. A spy on a copy from
  // before the reset would never be called.
  const { foregroundService } = require('platform/foregroundService') as typeof import('platform/foregroundService');
  // Only the first start is refused; after that the spy calls the real method. The message has to
  // stay in the queue until the next report of a network leads to a second attempt.
  jest.spyOn(foregroundService, 'start').mockRejectedValueOnce(new Error('Not now'));
  app.signIn('ann');
  app.sendText('a');
  await settle();
  expect(mockDevice.delivered).toEqual([]);
  app.reportNetwork(true);
  await settle();
  expect(mockDevice.delivered).toEqual(['a']);
});

test.each([
  ['text', makeMessage({ id: 'it' }), 'editMessageText'],
  ['audio', makeFileMessage('audio', { id: 'it' }), 'editMessageTranscription'],
  ['image', makeFileMessage('image', { id: 'it' }), 'editMessageCaption'],
] as const)(
  'an edit of words that belong to %s shows at once, and is taken back when refused',
  async (messageType, message, name) => {
    const app = launch();
    app.signIn('ann');
    const { MessageDataStateActions } = require('../messageData/actions') as typeof import('../messageData/actions');
    const { MessageActions } = require('../message/actions') as typeof import('../message/actions');
    const messages = { messages: { it: message }, messageDocs: {}, shouldActAsNewMessage: false };
    app.store.dispatch(MessageDataStateActions.addMessages({ roomId: 'site', ...messages }));
    const read = () => getMessageInputPartitions(app.store.getState().messageData.messages.site?.it as Message) ?? [];
    const before = read();
    const text = [{ type: 'text', content: 'Better' }] as const;
    const edit = MessageActions.editMessageTextRequest({ roomId: 'site', messageId: 'it', messageType, text });

    mockDevice.failures.set('', { message: 'Too late' });
    app.store.dispatch(edit);
    // Read right after the dispatch, without settle: the new words have to show before the back
    // end can have answered.
    expect(read()).toEqual(text);
    await settle();
    expect(read()).toEqual(before);
    expect(app.store.getState().alert).toMatchObject({ type: 'error', message: 'Too late' });
    // The room shows the former words again, but the refused ones are not lost. They are kept
    // under the id of the correction, together with the text that they were to replace.
    expect(selectBegun('ann', getCorrectionId('it'), app.store.getState())).toEqual({ before, text });

    // The planned failure was used up by the first attempt, so the same edit now goes through.
    // That makes two calls with the same name.
    app.store.dispatch(edit);
    await settle();
    expect(read()).toEqual(text);
    expect(mockDevice.calls.map((call) => call.name)).toEqual([name, name]);
  },
);

/**
 * Adds the memory state and the workflow that repeats what was kept there. Tests about choices
 * that outlast the app need both, in each start.
 */
function launchWithMemory() {
  const app = launch();
  const { injectReducer, injectSaga } = require('../../runtime/store') as typeof import('../../runtime/store');
  injectReducer('memory', require('../memory/state').memoryReducers);
  injectSaga(require('../memory/repeatUntold').repeatUntoldSaga);
  return app;
}

test('corrected words are there after a restart, though the device has only the former ones', async () => {
  const message = makeMessage({ id: 'it' });
  mockStored = { message };
  const text = [{ type: 'text', content: 'Better' }] as const;
  // Feeds in the former message at each start, as if the corrected document had not reached the
  // device yet. After the restart the better words can therefore come only from what the app kept
  // itself.
  const launchRoom = async () => {
    const app = launchWithMemory();
    app.signIn('ann');
    app.store.dispatch(
      MessageDataStateActions.addMessages({
        roomId: 'site',
        messages: { it: message },
        messageDocs: {},
        shouldActAsNewMessage: false,
      }),
    );
    await settle();
    return app;
  };
  const first = await launchRoom();
  first.store.dispatch(
    MessageActions.editMessageTextRequest({ roomId: 'site', messageId: 'it', messageType: 'text', text }),
  );
  await settle();
  expect(mockDevice.calls).toHaveLength(1);

  const second = await launchRoom();
  expect(second.store.getState().messageData.messages.site?.it).toMatchObject({ text });
  // Now the back end has the corrected words too, so the kept copy has done its work. It must
  // leave the stored memory, or it could cover up a later correction.
  mockStored = { message: { ...message, text } };
  await settle();
  await settle();
  expect(mockDevice.entries.get('persist:sharedMemory')).not.toContain('Better');
});

describe('a shared place', () => {
  const geolocation = { coords: { latitude: 1, longitude: 2 } };

  // Shows a room, gives 'site' one geolocation column with the given value, and sends a place
  // there. With undefined the column is empty, so the room can be offered the place. The buttons
  // returned are those of the first alert, yes before no, or undefined if there was none.
  async function share(place: Geolocation | undefined, shownRoomId = 'site') {
    mockShownRoomId = shownRoomId;
    mockRoomSchema = makeFolderSchema([makeColumn('place', { type: 'geolocation' })]);
    mockRoom = { poolId: 'pool', record: { properties: { place: { columnType: 'geolocation', value: place } } } };
    const app = launchWithMemory();
    app.signIn('ann');
    const send = async (optimisticId: string) => {
      app.store.dispatch(app.sendGeolocationMessage({ roomId: 'site', optimisticId, geolocation }));
      await settle();
    };
    await send('a');
    return { app, send, buttons: mockShowAlert.mock.calls[0]?.[0].buttons };
  }

  const done = { type: 'success', title: 'successfulyUpdatedAddress' };
  test.each<[string, Failure | undefined, object]>([
    ['becomes that of its room', undefined, done],
    ['becomes that of its room when the network is back', 'network', done],
    ["is said not to be that of a room that doesn't take it", { message: '' }, { title: 'updateGeolocationFailed' }],
  ])('%s', async (_, failure, alert) => {
    const { app, buttons } = await share(undefined);
    // Planned only after the message with the place has left, so that it strikes the request that
    // sets the place of the room and not the message.
    if (failure) mockDevice.failures.set('', failure);
    buttons?.[0]?.onPress?.();
    // Longer than settle, as the case with the broken connection needs the pause before its second
    // attempt to pass.
    await jest.advanceTimersByTimeAsync(5_000);
    expect(mockDevice.calls.at(-1)).toEqual({
      name: 'setRoomLocationFromMessage',
      payload: { roomId: 'site', geolocation },
    });
    expect(app.store.getState().alert).toMatchObject(alert);
  });

  test('becomes that of its room also if the app ends before the answer, and is set once', async () => {
    const { buttons } = await share(undefined);
    mockDevice.failures.set('', 'silence');
    buttons?.[0]?.onPress?.();
    await settle();
    // The first app never hears an answer, so the first restart has to ask again. That request is
    // answered and the choice forgotten, so the second restart must not repeat it: one unanswered
    // request and one repetition make two.
    for (let start = 1; start <= 2; start += 1) {
      launchWithMemory().signIn('ann');
      await settle();
    }
    const request = { name: 'setRoomLocationFromMessage', payload: { roomId: 'site', geolocation } };
    expect(mockDevice.calls.filter(({ name }) => name === request.name)).toEqual([request, request]);
  });

  test('is offered to its room until somebody declines', async () => {
    const { send, buttons } = await share(undefined);
    // Declines. The next place, 'b', would bring up a second alert if the answer were not
    // remembered, though the column of the room is still empty. The message itself is sent in any
    // case.
    buttons?.[1]?.onPress?.();
    await send('b');
    expect(mockShowAlert).toHaveBeenCalledTimes(1);
    expect(mockDevice.delivered).toEqual(['a', 'b']);
  });

  // Each case leaves one condition of the offer unmet and meets the others: first the room already
  // has a place, then another room is on the screen.
  test.each<[string, Geolocation | undefined, string]>([
    ['to a room that has one', geolocation, 'site'],
    ['while people look at another room', undefined, 'yard'],
  ])('is not offered %s', async (_, place, shownRoomId) => {
    await share(place, shownRoomId);
    expect(mockShowAlert).not.toHaveBeenCalled();
  });
});

// While the first film is uploading, the address for the second has already been asked for, which
// makes two requests before anything is delivered. After a second that address still serves; after
// ten minutes it has expired, and a third request is needed.
test.each([
  ['a moment', 1_000, 2],
  ['so long that the address has expired', 10 * 60_000, 3],
])('the next file has its address when the one before took %s', async (_, duration, addressCount) => {
  const app = launch();
  app.signIn('ann');
  app.reportNetwork(false);
  // Uploads stay unfinished until the returned function is called, which lets the test decide how
  // long the first one takes.
  const endUpload = mockDevice.holdUploads();
  for (const optimisticId of ['a', 'b']) {
    const path = `file:///documents/${optimisticId}.mp4`;
    mockDevice.files.set(path, 10);
    app.store.dispatch(app.sendFileMessage({ roomId: 'site', optimisticId, file: { ...film, path } }));
  }
  await settle();
  app.reportNetwork(true);
  await jest.advanceTimersByTimeAsync(duration);
  const countAddresses = () => mockDevice.calls.filter(({ name }) => name === 'createFileMessageUploadPath').length;
  expect([countAddresses(), mockDevice.delivered]).toEqual([2, []]);
  endUpload();
  await settle();
  expect([countAddresses(), mockDevice.delivered]).toEqual([addressCount, ['a', 'b']]);
});

test('photos that are still made smaller when somebody else signs in stay those of their sender', async () => {
  const picked = ['a', 'b'].map((optimisticId) => ({ optimisticId, path: `file:///caches/${optimisticId}.png` }));
  let letGo = () => {};
  const held = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  const { resizeToJpeg } = mockDevice.images;
  // Holds the first photo in its reduction, with the second waiting behind it in the channel.
  // Neither is in the queue when Bob signs in, so both depend on the sender that was noted when
  // they were sent.
  mockDevice.images.resizeToJpeg = (path) => held.then(() => resizeToJpeg(path));
  const app = launch();
  app.signIn('ann');
  for (const { optimisticId, path } of picked) {
    mockDevice.files.set(path, 1000);
    app.store.dispatch(app.sendFileMessage({ roomId: 'site', optimisticId, file: { ...photo, path } }));
  }
  await settle();
  app.signOut();
  app.signIn('bob');
  letGo();
  await settle();
  // Once the photos are let go, Bob neither sends them nor sees them in the room. They wait in
  // Ann's name until she is back.
  expect([mockDevice.delivered, app.getShown()]).toEqual([[], []]);
  app.signOut();
  app.signIn('ann');
  await settle();
  expect(mockDevice.delivered).toEqual(['a', 'b']);
});

test('however many words have left, none of them seems to wait for the film behind them', async () => {
  mockDevice.files.set(film.path, 10);
  const app = launch();
  app.signIn('ann');
  app.reportNetwork(false);
  const ids = Array.from({ length: 20 }, (_, number) => `words ${number}`);
  for (const id of ids) app.sendText(id);
  app.store.dispatch(app.sendFileMessage({ roomId: 'site', optimisticId: 'film', file: film }));
  await settle();
  const endUpload = mockDevice.holdUploads();
  app.reportNetwork(true);
  await settle();
  expect(mockDevice.delivered).toEqual(ids);
  // Read while the upload is still held. The words have been delivered, so the film must be alone
  // in the queue; any of the twenty left there would look as if it were waiting for the film.
  expect(app.getQueue()).toEqual(['film']);
  endUpload();
  await settle();
  expect(app.getQueue()).toEqual([]);
});

test('a film that is taken back while it leaves reaches nobody, and holds up nothing', async () => {
  mockDevice.files.set(film.path, 10);
  const app = launch();
  app.signIn('ann');
  const endUpload = mockDevice.holdUploads();
  app.store.dispatch(app.sendFileMessage({ roomId: 'site', optimisticId: 'film', file: film }));
  app.sendText('words');
  await settle();
  // Taken back in the middle of the upload. The words behind it have to leave while that upload is
  // still held, so the queue must not wait for it to end.
  app.store.dispatch(app.deleteOptimisticMessage({ roomId: 'site', optimisticId: 'film' }));
  await settle();
  expect(mockDevice.delivered).toEqual(['words']);
  // The upload now ends after all. It must not be followed by the call that adds the message, nor
  // by an alert about a film that its author no longer wants to send.
  endUpload();
  await settle();
  expect(mockDevice.delivered).toEqual(['words']);
  expect(app.store.getState().alert).toEqual({});
});

test('what one tab of a browser takes back or sends, no other sends', async () => {
  const app = launch();
  app.signIn('ann');
  app.reportNetwork(false);
  for (const id of ['a', 'b', 'c', 'd']) app.sendText(id);
  await settle();
  // Both kinds of news keep this tab from sending the message, but the room treats them
  // differently: 'a' disappears, while 'b' stays as one that has left.
  mockHear({ outcome: 'takenBack', reference: { roomId: 'site', optimisticId: 'a' } });
  mockHear({ outcome: 'sent', reference: { roomId: 'site', optimisticId: 'b' } });
  // From here on, only what this tab takes back or sends itself is expected to be told to the
  // others.
  mockTell.mockClear();
  app.store.dispatch(app.deleteOptimisticMessage({ roomId: 'site', optimisticId: 'c' }));
  app.reportNetwork(true);
  await settle();
  expect(mockDevice.delivered).toEqual(['d']);
  expect(app.getShown()).toEqual([
    ['b', 'optimistic'],
    ['d', 'optimistic'],
  ]);
  expect(mockTell.mock.calls.map(([{ outcome, reference }]) => [reference.optimisticId, outcome])).toEqual([
    ['c', 'takenBack'],
    ['d', 'sent'],
  ]);
});

test('what another tab has left when it ended leaves in its turn, unless it is taken back', async () => {
  // Writes straight to the entries of the device, starting from their current value. Both tabs can
  // so add to the same stored queue, the first one also after the second has been launched.
  mockDevice.storage.changeItem = async (key, change) =>
    void mockDevice.entries.set(key, change(mockDevice.entries.get(key)) as string);
  const openTab = async () => {
    const tab = launch();
    tab.signIn('ann');
    tab.reportNetwork(false);
    await settle();
    return tab;
  };
  const other = await openTab();
  const app = await openTab();
  for (const id of ['a', 'b']) other.sendText(id);
  await settle();
  app.sendText('c');
  await settle();
  // Calls the listener that was registered last, that of the second tab. It takes over 'a' and 'b'
  // from the stored queue, which then go ahead of its own 'c'.
  mockEndOther();
  await settle();
  app.store.dispatch(app.deleteOptimisticMessage({ roomId: 'site', optimisticId: 'a' }));
  await settle();
  app.reportNetwork(true);
  await settle();
  // A further start checks that nothing is left over in storage: 'a' must not come back after it
  // was taken back, and 'b' and 'c' must not be sent again.
  const next = launch();
  next.signIn('ann');
  await settle();
  expect(mockDevice.delivered).toEqual(['b', 'c']);
});

test('a film that another tab of the browser has sent is not uploaded again', async () => {
  mockDevice.files.set(film.path, 10);
  let endOtherTurn = () => {};
  // Until this is resolved the film waits for its turn, as if another tab were in the middle of
  // sending.
  mockTurn = new Promise((resolve) => {
    endOtherTurn = resolve;
  });
  const app = launch();
  app.signIn('ann');
  app.store.dispatch(app.sendFileMessage({ roomId: 'site', optimisticId: 'film', file: film }));
  await settle();
  app.sendText('words');
  await settle();
  // The news arrives while the film is still waiting. When its turn comes at last, it has to be
  // recognised as sent, so that not even an address for an upload is asked for and only the words
  // are left to send.
  mockHear({ outcome: 'sent', reference: { roomId: 'site', optimisticId: 'film' } });
  endOtherTurn();
  await settle();
  expect(mockDevice.calls.map(({ name }) => name)).toEqual(['addTextMessage']);
  expect(app.getQueue()).toEqual([]);
});

test('an upload that outlasts the sign-in does not end in the name of somebody else', async () => {
  mockDevice.files.set(film.path, 10);
  const app = launch();
  app.signIn('ann');
  const endUpload = mockDevice.holdUploads();
  app.store.dispatch(app.sendFileMessage({ roomId: 'site', optimisticId: 'film', file: film }));
  await settle();
  app.signOut();
  app.signIn('bob');
  // The upload was begun by Ann and ends while Bob is signed in. Adding the message now would put
  // it in his name, so it stays in her queue without any alert to him, and leaves after she has
  // signed in again.
  endUpload();
  await settle();
  expect(mockDevice.delivered).toEqual([]);
  expect(app.store.getState().alert).toEqual({});
  app.signOut();
  app.signIn('ann');
  await settle();
  expect(mockDevice.delivered).toEqual(['film']);
});

describe('each kind of message', () => {
  const common = { roomId: 'site', answerTo: 'question' };
  const caption: InputPartition[] = [{ type: 'text', content: 'Look' }, { type: 'mention-everyone' }];
  const coords = { latitude: 48.8, longitude: 2.3 };
  const described = { caption, coords };
  // A file that doesn't go in a single call takes two: this one asks for an address to upload to,
  // and the next adds the message with the storage path of the uploaded file.
  const target = ['createFileMessageUploadPath', { ...common, filename: 'plan.pdf' }];
  const stored = { filename: 'plan.pdf', storagePath: 'stored', optimisticId: 'it' };
  const geolocation = { coords };
  const file = (contentType: ModernFile['contentType'], size: number) =>
    ({ contentType, filename: 'plan.pdf', path: 'file:///caches/plan', size, quality: 'standard' }) as ModernFile;

  // Returns a function, because the table below is built before any test runs, when there is
  // neither a device nor an app. The file gets the same size on the device as in the message.
  const sendFile = (contentType: ModernFile['contentType'], size: number) => (app: App) => {
    mockDevice.files.set('file:///caches/plan', size);
    return app.sendFileMessage({ ...common, ...described, optimisticId: 'it', file: file(contentType, size) });
  };

  // The two pictures differ by ten bytes and lie on either side of the limit for a single call;
  // their sizes are those before the reduction. Captions and coordinates are handed to each file,
  // but for a document the calls are expected without them.
  test.each<[string, (app: App) => UnknownAction, unknown[]]>([
    [
      'a small picture',
      sendFile('image', 10 * 1024 * 1024),
      [['sendOneshotImage', { ...common, ...described, optimisticId: 'it' }]],
    ],
    [
      'a large picture',
      sendFile('image', 10 * 1024 * 1024 + 10),
      [target, ['addFileMessageAtomically', { ...common, content: { ...stored, ...described } }]],
    ],
    [
      'a film',
      sendFile('video', 10),
      [target, ['addFileMessageAtomically', { ...common, content: { ...stored, ...described } }]],
    ],
    ['a document', sendFile('document', 10), [target, ['addFileMessageAtomically', { ...common, content: stored }]]],
    [
      'a recording',
      (app) => {
        // A recording is sent with nothing but its path, so the name 'plan.pdf' that is expected
        // in the calls has to come from the end of this path.
        mockDevice.files.set('file:///caches/plan.pdf', 10);
        return app.sendAudioMessage({ ...common, optimisticId: 'it', path: 'file:///caches/plan.pdf' });
      },
      [target, ['addAudioMessageAtomically', { ...common, content: stored }]],
    ],
    [
      'a place',
      (app) => app.sendGeolocationMessage({ ...common, optimisticId: 'it', geolocation }),
      [['addGeolocationMessage', { ...common, optimisticId: 'it', geolocation }]],
    ],
  ])('%s', async (_kind, send, calls) => {
    const app = launch();
    app.signIn('ann');
    app.store.dispatch(send(app));
    await settle();
    // Compares the whole list in its order, so a call too many fails the test just as a missing
    // one does.
    expect(mockDevice.calls.map(({ name, payload }) => [name, payload])).toEqual(calls);
    expect(app.getShown()).toEqual([['it', 'optimistic']]);
    expect(mockDevice.findForgottenFiles()).toEqual([]);
  });
});
