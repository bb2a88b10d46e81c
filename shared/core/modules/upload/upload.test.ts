/*
 * Runs the app's store, reducers and sagas against a TestDevice that plays storage, files, images
 * and back end, and checks that sent files arrive without loss or repetition, whatever interrupts
 * them. Mock factories read mockDevice, so a test that wants another device sets it before it
 * calls launch. A launch loads the app's modules anew while the device keeps its entries and
 * files, which is how a restart is played. The tests then move fake time forward and compare what
 * was delivered, what was called and what is still stored.
 */
import { toFiledMessageId } from '../../backend/raw/texts';
import type { ModernFile } from '../../files/modernFile';
import type { MediaSenderContext } from '../../runtime/helpers';
import type { AlertSlice } from '../alert/types';
import type { FileBucketSlice } from '../fileBucket/types';
import { TestDevice } from '../sending/testDevice';

/**
 * Jest lifts the jest.mock calls above the imports and lets their factories use outer variables
 * whose names begin with "mock", so the prefix has to stay. A factory runs when its module is
 * first required: the device must exist by then.
 */
let mockDevice: TestDevice;
/**
 * Read anew at each call of currentIdentity, so signIn can change the user without loading the
 * modules again.
 */
let mockUserId = 'ann';
jest.mock('platform/storage', () => ({
  storage: mockDevice.storage,
  legacyStorage: { getItem: async () => undefined },
}));
jest.mock('platform/files', () => ({ files: mockDevice.deviceFiles }));
jest.mock('platform/images', () => ({ images: mockDevice.images }));
// The thumbnail never comes, so a film that is delivered in these tests has left without one.
jest.mock('platform/videoThumbnails', () => ({ videoThumbnails: { create: () => new Promise(() => {}) } }));
jest.mock('platform/identity', () => ({
  identity: { currentIdentity: () => ({ uid: mockUserId }), onIdentityChange: () => {} },
}));
jest.mock('platform/analytics', () => ({ productAnalytics: { track: async () => {} } }));
/**
 * Read at each claim, so a test can change it between two launches. beforeEach doesn't reset it:
 * the test that sets it to true also sets it back.
 */
let mockIsOtherTabAtWork = false;
const mockHearEnding: (() => void)[] = [];
jest.mock('platform/tabs', () => ({
  tabs: {
    // Runs the work at once, without any lock: there is a single tab at a time in these tests.
    takeTurn: (_name: string, work: () => unknown) => work(),
    connect: () => () => {},
    claim: async () => !mockIsOtherTabAtWork,
    release() {},
    // Keeps the listener, so that a test can play the closing of another tab by calling it.
    onOtherEnded: (listener: () => void) => void mockHearEnding.push(listener),
  },
}));
jest.mock('../../localisation', () => ({ i18n: { t: (key: string) => key } }));
jest.mock('../room/selectors', () => ({ selectRoom: () => () => undefined }));
jest.mock('../../backend/documents/messages', () => ({
  messageDocuments: {
    // A message counts as sent once its id is among the delivered ones, whoever put it there.
    fetchSentMessageId: async (_roomId: string, id: string) => mockDevice.delivered.find((sent) => sent === id),
  },
}));
jest.mock('../../backend/callApi', () => {
  // Looks up mockDevice.call at the time of the call, which is why a test can wrap or replace it
  // even after launch.
  const call = async (name: string, payload: object) => ({ data: await mockDevice.call(name, payload, {} as never) });
  return {
    httpsCallable: (name: string) => (payload: object) => call(name, payload),
    httpsCallableUnprefixed: () => undefined,
    // A raw call carries its payload as JSON in the form's "data" field. Parsed here, it reaches
    // the device in the same shape as a plain call.
    httpsCallableRaw: (name: string) => (form: FormData) => call(name, JSON.parse(String(form.get('data')))),
  };
});

/**
 * One photo with coordinates, one without, and a film with a caption. Sent to a room they are
 * delivered under their optimisticId; sent to a folder they show up in mockDevice.delivered under
 * their filename.
 */
const files: readonly (ModernFile & { optimisticId: string })[] = [
  {
    contentType: 'image',
    filename: 'crack.jpg',
    path: 'file:///documents/a.jpg',
    quality: 'hd',
    coordinates: { latitude: 48, longitude: 2 },
    optimisticId: 'first',
  },
  {
    contentType: 'image',
    filename: 'wall.jpg',
    path: 'file:///documents/b.jpg',
    quality: 'hd',
    optimisticId: 'second',
  },
  {
    contentType: 'video',
    filename: 'crane.mp4',
    path: 'file:///documents/c.mp4',
    caption: [{ type: 'text', content: 'Look' }],
    optimisticId: 'film',
  },
];

/** Starts the app, which ends the process before it. */
function launch(steps?: number) {
  // Without a fresh registry the modules would keep what they hold in memory, such as ownIds in
  // preparation.ts, and the restart wouldn't be one. For the same reason the app's modules are
  // required below and not imported at the top, where types alone may come from them.
  jest.resetModules();
  // Listeners of the process before would otherwise still hear of closed tabs. The array is
  // emptied in place because the mock of the tabs holds on to it.
  mockHearEnding.length = 0;
  mockDevice.startProcess(steps);
  const { getStore, injectReducer, injectSaga } =
    require('../../runtime/store') as typeof import('../../runtime/store');
  const { UserActions } = require('../user/actions') as typeof import('../user/actions');
  const { sendFileMessages } = require('./preparation') as typeof import('./preparation');
  const sending = require('../sending') as typeof import('../sending');
  injectReducer('app', require('../app').appReducers);
  injectReducer('alert', require('../alert').alertReducers);
  injectReducer('user', require('../user/state').userReducers);
  injectReducer('fileBucket', require('../fileBucket').fileBucketReducers);
  injectReducer('messageData', require('../messageData/state').messageDataReducer);
  injectReducer('offlineMessage', require('../offlineMessage').offlineMessageReducers);
  injectReducer('upload', require('.').uploadReducers);
  injectReducer('directory', require('../directory/state').directoryReducers);
  injectReducer('room', require('../room/state').roomReducers);
  injectReducer('roomCard', require('../roomCard/state').roomCardReducers);
  // The sagas come after the reducers, since they select from slices such as upload and user that
  // have to be in the store by then.
  injectSaga(require('../offlineMessage').offlineMessageSagas);
  injectSaga(sending.sendMessageSagas);
  injectSaga(sending.deleteOptimisticMessageSaga);
  injectSaga(require('.').uploadSagas);
  injectSaga(require('../message/workflows/filing').attachMessageSagas);
  const store = getStore<AlertSlice & FileBucketSlice>();
  function signIn(uid: string): void {
    // Set before the dispatches, so that whatever reacts to them already finds the new identity.
    mockUserId = uid;
    store.dispatch(UserActions.userDisconnectedFromFirebase());
    store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid, email: null, phoneNumber: null } }));
  }
  // An earlier test may have left another user behind, so each launch begins with the same one.
  signIn('ann');
  return {
    store,
    signIn,
    // Goes straight to sendFileMessages, past the bucket and uploadFilesSaga, and so without
    // coordinates or captions on the messages.
    sendFiles: () =>
      injectSaga(() =>
        sendFileMessages(files.map((file) => ({ roomId: 'site', file, optimisticId: file.optimisticId }))),
      ),
    request(context: MediaSenderContext, sent = files) {
      const { uploadFilesSaga } = require('./uploadFiles') as typeof import('./uploadFiles');
      const { uploadFilesRequest } = require('../room/actions') as typeof import('../room/actions');
      const { addFilesSenderBucket } = require('../fileBucket') as typeof import('../fileBucket');
      // Fills the bucket of the room "site" whatever the context of the request is, which lets a
      // test send to a place whose own bucket holds something else.
      store.dispatch(addFilesSenderBucket({ context: { type: 'room', roomId: 'site' }, files: sent }));
      injectSaga(() => uploadFilesSaga(uploadFilesRequest({ context, files: sent })));
    },
  };
}

// Some of these tests start the app a hundred times.
jest.setTimeout(120_000);

/**
 * The async variant also lets promises resolve between timers. The sagas need that, because they
 * alternate between pauses and reads of the storage.
 */
const settle = () => jest.advanceTimersByTimeAsync(1_000);

// A new device for each test, so that no entries, files or deliveries carry over. console.error is
// silenced because some tests provoke failures that the code logs.
beforeEach(() => {
  jest.useFakeTimers();
  mockDevice = new TestDevice();
  for (const { path } of files) mockDevice.files.set(path, 20_000_000);
  jest.spyOn(console, 'error').mockImplementation();
});

test('each file becomes a message with what belongs to it, and the bucket is empty', async () => {
  const app = launch();
  app.request({ type: 'room', roomId: 'site', answerTo: 'question' });
  await settle();
  // Calls with a content are those that create messages; others, such as the ones around an
  // upload, are left out.
  const sent = mockDevice.calls.filter(({ payload }) => payload.content).map(({ payload }) => payload);
  expect(sent).toMatchObject([
    {
      roomId: 'site',
      answerTo: 'question',
      content: { optimisticId: 'first', coords: { latitude: 48, longitude: 2 } },
    },
    { answerTo: 'question', content: { optimisticId: 'second' } },
    { answerTo: 'question', content: { optimisticId: 'film', caption: [{ type: 'text', content: 'Look' }] } },
  ]);
  expect(app.store.getState().fileBucket.fileSenderBucketList.site?.list).toEqual([]);
  expect(mockDevice.findForgottenFiles()).toEqual([]);
});

test('documents that leave for a place take nothing away from the photos that wait there', async () => {
  const { store, request } = launch();
  const { addFilesSenderBucket, selectWaitingBucketId } = require('../fileBucket') as typeof import('../fileBucket');
  const context = { type: 'room', roomId: 'pier' } as const;
  const photo: ModernFile = {
    contentType: 'image',
    filename: 'pier.jpg',
    path: 'file:///documents/pier.jpg',
    quality: 'hd',
  };
  store.dispatch(addFilesSenderBucket({ context, files: [photo] }));
  // None of the paths sent is in the bucket for "pier", so uploadFilesSaga finds no match there
  // and leaves the photo alone.
  request(context);
  await settle();
  expect(mockDevice.delivered).toContain('first');
  expect(store.getState().fileBucket.fileSenderBucketList.pier?.list).toEqual([photo]);
  expect(selectWaitingBucketId(store.getState())).toBeDefined();
});

test('a photo leaves as it is when the device has no room for a smaller copy, and one that is gone is named', async () => {
  // Every attempt at a smaller copy fails, and yet "first" has to arrive. The missing file must
  // not stop the film behind it either, hence the expected "first", "film".
  mockDevice.images.resizeToJpeg = async () => {
    throw new Error('Quota exceeded');
  };
  mockDevice.files.delete('file:///documents/b.jpg');
  const app = launch();
  app.sendFiles();
  await settle();
  expect(mockDevice.delivered).toEqual(['first', 'film']);
  expect(app.store.getState().alert).toMatchObject({ title: 'fileServiceSendingErrorTitle', message: 'wall.jpg' });
});

test('a photo that another tab of the browser has sent, and taken off the device, is not called lost', async () => {
  mockDevice.files.delete('file:///documents/b.jpg');
  // Put there before the launch, so it stands ahead of "first" in the expected order. A second
  // "second" in that list would mean that the photo was sent twice.
  mockDevice.delivered.push('second');
  const app = launch();
  app.sendFiles();
  await settle();
  expect(mockDevice.delivered).toEqual(['second', 'first', 'film']);
  expect(app.store.getState().alert.type).not.toBe('error');
});

test('photos that another tab still makes smaller are left to it, until it closes', async () => {
  const { resizeToJpeg } = mockDevice.images;
  // A copy that never gets ready keeps the files in the prepared list, as if the app had been
  // closed in the middle of the work.
  mockDevice.images.resizeToJpeg = () => new Promise(() => {});
  launch().sendFiles();
  await settle();
  mockDevice.images.resizeToJpeg = resizeToJpeg;
  mockIsOtherTabAtWork = true;
  launch();
  await settle();
  // With each claim refused, resumeUploads skips the three uploads but leaves them stored, and the
  // next launch can still find them.
  expect(mockDevice.delivered).toEqual([]);
  mockIsOtherTabAtWork = false;
  launch();
  await settle();
  expect(mockDevice.delivered).toEqual(['first', 'second', 'film']);
});

test('photos that a tab was making smaller when it closed leave by one that was open before', async () => {
  const { resizeToJpeg } = mockDevice.images;
  mockDevice.images.resizeToJpeg = () => new Promise(() => {});
  launch().sendFiles();
  await settle();
  const stored = mockDevice.entries.get('persist:upload') ?? '';
  // The entry is hidden while the second tab starts, so resumeUploads finds nothing interrupted.
  // Once it is back, only takeUpLeft can discover the files, because it reads the storage and not
  // the store.
  mockDevice.entries.delete('persist:upload');
  mockDevice.images.resizeToJpeg = resizeToJpeg;
  launch();
  await settle();
  mockDevice.entries.set('persist:upload', stored);
  for (const hear of mockHearEnding) hear();
  await settle();
  expect(mockDevice.delivered).toEqual(['first', 'second', 'film']);
  // Gives the forgetting time to reach the storage, after the messages have been delivered.
  await settle();
  expect(mockDevice.entries.get('persist:upload')).not.toContain('film');
});

test('closing the app at any moment after files were sent loses none of them and sends none twice', async () => {
  let hasFinished = false;
  // Lets the first process end after 1, 4, 7 and so on steps, until it gets through the whole
  // second alive. A new device in each round keeps the rounds apart.
  for (let steps = 1; !hasFinished; steps += 3) {
    mockDevice = new TestDevice();
    for (const { path } of files) mockDevice.files.set(path, 20_000_000);
    const first = launch(steps);
    first.sendFiles();
    await settle();
    // Read before the second launch, which starts another process on the same device.
    hasFinished = mockDevice.isProcessAlive;
    // The three files are prepared by a single action, so finding the film in the entry means that
    // the whole batch is stored. Before that moment, and with nothing delivered, the test demands
    // nothing of the round.
    const isKept = mockDevice.entries.get('persist:upload')?.includes('film') || mockDevice.delivered.length > 0;

    launch();
    await settle();
    if (isKept) expect(mockDevice.delivered).toEqual(['first', 'second', 'film']);
  }
  // In the last round the first process has done everything, so this also shows that a start after
  // finished work sends nothing again.
  expect(mockDevice.delivered).toEqual(['first', 'second', 'film']);
  expect(mockDevice.entries.get('persist:upload')).not.toContain('film');
});

const folder = {
  type: 'directory',
  roomId: 'site',
  directoryId: 'photos',
  loaderId: 'fill',
  source: 'camera',
} as const;

test('photos for a folder that another user of the phone interrupts get into it once their owner is back', async () => {
  const app = launch();
  const { NetworkError } = require('../../backend/errors') as typeof import('../../backend/errors');
  const filings: unknown[] = [];
  const call = mockDevice.call.bind(mockDevice);
  mockDevice.call = async (name, payload, errors) => {
    if (name !== 'addDirectoryFilesFromMessages') return call(name, payload, errors);
    filings.push(payload);
    // Recorded first and then lost: the back end may have had the call, but the app gets no answer
    // and has to try again. Later calls return normally.
    if (filings.length === 1) throw new NetworkError('', { path: name, elapsedDurationMs: 0, cause: undefined });
  };
  const letUploadsGo = mockDevice.holdUploads();
  app.request(folder);
  await settle();
  app.signIn('ben');
  letUploadsGo();
  await settle();
  expect(mockDevice.delivered).toEqual([]);
  app.signIn('ann');
  // Longer than settle, to leave time for the second try after the network error.
  await jest.advanceTimersByTimeAsync(10_000);
  const sent = ['crack.jpg', 'wall.jpg', 'crane.mp4'];
  expect(mockDevice.delivered).toEqual(sent);
  // Filed at the second try, the first one isn't uploaded anew.
  expect(mockDevice.calls.filter(({ payload }) => payload.content)).toHaveLength(sent.length);
  // Four filings for three files: the one that failed, its repetition with the same payload, and
  // one for each of the other two.
  const [lost, ...filed] = filings;
  expect(lost).toEqual(filed[0]);
  expect(filed).toEqual(sent.map((id) => ({ roomId: 'site', directoryId: 'photos', messageIds: [id] })));
});

test('photos on their way into a folder are left to the tab that brings them there when another one closes', async () => {
  const letUploadsGo = mockDevice.holdUploads();
  launch().request(folder);
  await settle();
  // The mocked claim refuses nothing here, so among the checks in takeUpLeft it is ownIds that can
  // hold back the files of this very tab.
  for (const hear of mockHearEnding) hear();
  await settle();
  letUploadsGo();
  await settle();
  const additions = mockDevice.calls.map(({ name }) => name).filter((name) => name.startsWith('add'));
  // One call for the whole batch, and no message beside it: had the files been taken up a second
  // time, further additions would follow.
  expect(additions).toEqual(['addDirectoryFiles']);
  expect(mockDevice.entries.get('persist:upload')).not.toContain('film');
});

test('the photos for a folder get into it without the one that the device has lost', async () => {
  mockDevice.files.delete('file:///documents/b.jpg');
  launch().request(folder);
  await settle();
  const filed = mockDevice.calls.filter(({ name }) => name === 'addDirectoryFilesFromMessages');
  expect(filed).toHaveLength(2);
  expect(mockDevice.findForgottenFiles()).toEqual([]);
});

test('a photo whose owner signs out as it arrives gets into its folder in their name', async () => {
  mockDevice.holdUploads();
  launch().request(folder, files.slice(0, 1));
  await settle();
  // Takes a new hold and ends it at once, so that uploads are free again for the next launch.
  mockDevice.holdUploads()();
  const app = launch();
  const filedBy: string[] = [];
  const call = mockDevice.call.bind(mockDevice);
  mockDevice.call = async (name, payload, errors) => {
    if (name === 'addDirectoryFilesFromMessages') filedBy.push(mockUserId);
    const answer = await call(name, payload, errors);
    // The user changes after the back end has stored the message but before the app sees the
    // answer, so the filing is still to be done when the owner is gone.
    if (name === 'addFileMessageAtomically' && mockUserId === 'ann') app.signIn('ben');
    return answer;
  };
  await settle();
  expect(filedBy).toEqual([]);
  app.signIn('ann');
  await jest.advanceTimersByTimeAsync(10_000);
  expect(filedBy).toEqual(['ann']);
});

test.each([
  ['NotFound', 'error'],
  // The answer to an earlier try got lost.
  ['AllFilesAlreadyExist', 'info'],
])('a folder that answers "%s" once the network is back leaves an alert of type "%s"', async (code, type) => {
  const app = launch();
  const { HttpError, NetworkError } = require('../../backend/errors') as typeof import('../../backend/errors');
  const call = mockDevice.call.bind(mockDevice);
  mockDevice.call = async (name, payload, errors) => {
    // Cuts off the direct way into the folder for good. The files then go out as messages, and it
    // is their filing that meets the answer under test.
    if (name === 'addDirectoryFiles')
      throw new NetworkError('', { path: name, elapsedDurationMs: 0, cause: undefined });
    if (name === 'addDirectoryFilesFromMessages') throw new HttpError(400, '', { code });
    return call(name, payload, errors);
  };
  app.request(folder);
  await jest.advanceTimersByTimeAsync(40_000);
  expect(mockDevice.delivered).toHaveLength(files.length);
  expect(app.store.getState().alert.type).toBe(type);
});

test('a photo that the conversation has already keeps nobody waiting until its folder can be reached', async () => {
  const app = launch();
  const { NetworkError } = require('../../backend/errors') as typeof import('../../backend/errors');
  const { sendTextMessage } = require('../sending') as typeof import('../sending');
  const call = mockDevice.call.bind(mockDevice);
  mockDevice.call = async (name, payload, errors) => {
    // The prefix matches addDirectoryFiles and addDirectoryFilesFromMessages alike, so the folder
    // stays out of reach while messages still get through.
    if (!name.startsWith('addDirectoryFiles')) return call(name, payload, errors);
    throw new NetworkError('', { path: name, elapsedDurationMs: 0, cause: undefined });
  };
  app.request(folder, files.slice(0, 1));
  await jest.advanceTimersByTimeAsync(20_000);
  app.store.dispatch(sendTextMessage({ roomId: 'site', optimisticId: 'words', text: [] }));
  await jest.advanceTimersByTimeAsync(20_000);
  expect(mockDevice.delivered).toEqual(['crack.jpg', 'words']);
  // The photo is delivered, but its entry stays in the stored queue because its filing is still
  // owed. The text message has passed it nevertheless.
  expect(mockDevice.entries.get('persist:offlineMessage')).toContain('crack.jpg');
});

test('a film that is too large for a conversation still gets into its folder after the app was closed', async () => {
  mockDevice.holdUploads();
  // On resuming, isSettled checks the size of a file other than an image only if it has no
  // directoryId. With one, the film is sent on and not forgotten.
  const film = files.slice(2).map((file) => ({ ...file, size: 60_000_000 }));
  launch().request(folder, film);
  await settle();
  mockDevice.holdUploads()();
  launch();
  await settle();
  expect(mockDevice.calls.at(-1)?.name).toBe('addDirectoryFilesFromMessages');
});

test('photos taken for a folder are in it or in the conversation, each once, at whatever moment the app is closed', async () => {
  // 20 characters ten times over, so "crack.jpg/" and this name make a storage path of 210
  // characters from which toFiledMessageId has to derive the id.
  const longName = 'Report of the visit '.repeat(10);
  let hasFinished = false;
  for (let steps = 1; !hasFinished; steps += 3) {
    mockDevice = new TestDevice();
    for (const { path } of files) mockDevice.files.set(path, 20_000_000);
    /** By the id under which the back end knows each again. */
    const arrived = new Map<string, string>();
    const call = mockDevice.call.bind(mockDevice);
    mockDevice.call = async (name, payload, errors) => {
      const answer = await call(name, payload, errors);
      // Within this function the payload's files hide the list of the same name above.
      const { files = [], content } = payload as {
        files?: { filename: string; storagePath: string }[];
        content?: { filename: string; optimisticId: string };
      };
      if (content) arrived.set(content.optimisticId, content.filename);
      for (const { filename, storagePath } of files) arrived.set(toFiledMessageId(storagePath), filename);
      // A call with filenames gets one storage path for each, in the same order; any other call
      // gets the device's own answer.
      return payload.filenames?.map((name) => ({ storagePath: `${name}/${longName}` })) ?? answer;
    };
    launch(steps).request(folder);
    await settle();
    hasFinished = mockDevice.isProcessAlive;
    // The first smaller copy of a photo is there, or the files have left.
    const hasBegun = mockDevice.files.size !== files.length;

    launch();
    await settle();
    // A file that came both directly and as a message counts once if both ways gave it the same
    // id. Under two ids its filename would appear twice and the comparison would fail.
    if (hasBegun) expect([...arrived.values()].sort()).toEqual(['crack.jpg', 'crane.mp4', 'wall.jpg']);
  }
  expect(mockDevice.entries.get('persist:upload')).not.toContain('film');
  // Neither originals nor smaller copies are left on the device once everything has arrived.
  expect(mockDevice.files.size).toBe(0);
});
