/*
 * Runs the real reducers and sagas of the file buckets on one store, with a set of paths in place
 * of the device's files. The tests add and remove files, let the sagas finish, then compare the
 * bucket with what is left on the device. Store and set are shared, so each test has to leave both
 * empty.
 */
import type { ModernFile, ModernVideo } from '../../files/modernFile';
import { geolocationService } from '../../positionWatcher';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { type DraftSlice, draftReducer, selectKeptFiles } from '../draft';
import { UserActions } from '../user/actions';
import { userReducers } from '../user/state';
import {
  addFilesSenderBucket,
  editFileSenderBucket,
  type FileBucketSlice,
  fileBucketReducers,
  fileBucketSagas,
  removeFilesSenderBucket,
  selectFilesCount,
  selectFilesInSenderBucket,
} from '.';
import { stagedFiles } from './stagedFiles';

/**
 * The paths that exist on the pretended device. Jest lets a mock's factory refer to outer
 * variables only if their names start with "mock".
 */
const mockFiles = new Set<string>();
const mockCreate = jest.fn(async (path: string) => `${path}.jpg`);
// The call is wrapped so that mockCreate is looked up when a picture is made, not when the factory
// runs.
jest.mock('platform/videoThumbnails', () => ({ videoThumbnails: { create: (path: string) => mockCreate(path) } }));
jest.mock('platform/storage', () => ({ storage: new (jest.requireActual('../../offline/testStorage').TestStorage)() }));
jest.mock('../../files/fileAllocator', () => ({
  fileAllocator: {
    // The path stays the same, so a picture made for film b is found here as b.jpg.
    permanentFromExternallyAllocatedDevicePath: async (path: string) => {
      mockFiles.add(path);
      return path;
    },
    exists: async (path: string) => mockFiles.has(path),
    delete: async (path: string) => {
      mockFiles.delete(path);
    },
  },
}));

const store = getStore<DraftSlice & FileBucketSlice>();
const video = (path: string, filename = path): ModernVideo => ({ contentType: 'video', filename, path });
const image = (path: string): ModernFile => ({ contentType: 'image', filename: path, path, quality: 'hd' });

/**
 * The bucket of a room goes by the room's id, hence "site" here and in remove.
 */
const add = (...files: ModernFile[]) =>
  store.dispatch(addFilesSenderBucket({ context: { type: 'room', roomId: 'site' }, files }));
const remove = (which: { index?: number; emptyAll?: boolean }) =>
  store.dispatch(removeFilesSenderBucket({ id: 'site', ...which }));
/**
 * A timer fires after the promise callbacks already queued, so the sagas have come to rest by
 * then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
const getPaths = () => selectFilesInSenderBucket('site')(store.getState()).list.map(({ path }) => path);

beforeAll(() => {
  injectReducer('fileBucket', fileBucketReducers);
  injectReducer('draft', draftReducer);
  injectReducer('user', userReducers);
  injectSaga(fileBucketSagas);
});
// Emptying the bucket must also clear its pictures from the device. Tests that leave files there
// on purpose clear the set themselves.
afterEach(async () => {
  remove({ emptyAll: true });
  await settle();
  expect(mockFiles.size).toBe(0);
});

test('files wait in order, and a film soon shows its first picture', async () => {
  add(image('a'), video('b'));
  add(video('c'), { ...video('d'), thumbnail: 'own' });
  await settle();
  expect(selectFilesInSenderBucket('site')(store.getState()).list).toEqual([
    image('a'),
    { ...video('b'), thumbnail: 'b.jpg' },
    { ...video('c'), thumbnail: 'c.jpg' },
    { ...video('d'), thumbnail: 'own' },
  ]);
  // Without an index or emptyAll nothing goes, so index 1 below is still film b.
  remove({});
  remove({ index: 1 });
  await settle();
  expect(getPaths()).toEqual(['a', 'c', 'd']);
  // b.jpg left with its film. The photo and the thumbnail "own" were never copied to the device,
  // so they do not show up here.
  expect([...mockFiles]).toEqual(['c.jpg']);
});

test('where a photo was taken is noted with it, for the case that the app ends before it leaves', async () => {
  const place = { latitude: 48, longitude: 2 };
  // The photo names this request by its id, and the position it resolves to ends up in the bucket.
  // The second photo names none and stays as it was.
  geolocationService.watchedPositionRequests.set('here', Promise.resolve(place));
  add({ ...image('a'), coordinatesRequestId: 'here' } as ModernFile, image('b'));
  await settle();
  expect(selectFilesInSenderBucket('site')(store.getState()).list).toMatchObject([{ coordinates: place }, image('b')]);
});

test('two films of the same name stay two', async () => {
  add(video('x/film', 'film'), video('y/film', 'film'));
  await settle();
  expect(getPaths()).toEqual(['x/film', 'y/film']);
  // The edited file has a new path, so it is matched by its filename, and just the first of the
  // two films is replaced.
  store.dispatch(editFileSenderBucket({ id: 'site', file: video('z/film', 'film') }));
  expect(getPaths()).toEqual(['z/film', 'y/film']);
});

test('a film whose picture fails or that leaves too early costs the others nothing', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  // Only the first picture fails, that of film a, which stays in the bucket without one.
  mockCreate.mockRejectedValueOnce(new Error('Not a video'));
  add(video('a'), video('b'), video('c'));
  // Film b goes before its picture can be ready. The check after each test would find a b.jpg left
  // behind.
  remove({ index: 1 });
  await settle();
  expect(selectFilesInSenderBucket('site')(store.getState()).list).toEqual([
    video('a'),
    { ...video('c'), thumbnail: 'c.jpg' },
  ]);
});

test('what nobody sent before signing out leaves the device when others stage files, a day later', async () => {
  const now = jest.spyOn(Date, 'now');
  // These files are put on the device by hand, since adding to a bucket does not do it.
  for (const path of ['forgotten', 'sent', 'waiting', 'new']) mockFiles.add(path);
  add(image('forgotten'), image('sent'));
  // A released file is no longer watched over, so the later cleaning leaves it alone.
  await stagedFiles.release(['sent']);
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  add(image('waiting'));
  await settle();
  // The argument is worked out before the mock takes effect, so the clock stops 25 hours ahead,
  // just past a day.
  now.mockReturnValue(Date.now() + 25 * 60 * 60 * 1000);
  add(image('new'));
  await settle();
  // Only "forgotten" is gone: it was staged before the sign-out and never released. "waiting" is
  // as old but was staged afterwards.
  expect([...mockFiles]).toEqual(['sent', 'waiting', 'new']);
  mockFiles.clear();
});

test('photos for a second place, which a start has yet to bring back, outlive a weekend', async () => {
  const now = jest.spyOn(Date, 'now');
  store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid: 'ann', email: null, phoneNumber: null } }));
  for (const path of ['first', 'second']) mockFiles.add(path);
  add(image('first'));
  store.dispatch(addFilesSenderBucket({ context: { type: 'room', roomId: 'pier' }, files: [image('second')] }));
  await settle();
  // Taken before the sign-out, this stands for the drafts that a later start reads back.
  const { draft } = store.getState();
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid: 'ann', email: null, phoneNumber: null } }));
  // 60 hours, well beyond the 25 after which the forgotten photo was deleted above.
  now.mockReturnValue(Date.now() + 60 * 60 * 60 * 1000);
  for (const bucket of Object.values(selectKeptFiles('ann', { draft }))) {
    if (bucket.context) store.dispatch(addFilesSenderBucket({ context: bucket.context, files: bucket.list }));
    // Settling after each bucket gives the cleaning a chance to run while the second one is not
    // back yet, which is when its photo could be lost.
    await settle();
  }
  expect([...mockFiles]).toEqual(['first', 'second']);
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  mockFiles.clear();
});

test('what somebody has yet to send outlives a weekend in which others use the phone', async () => {
  const now = jest.spyOn(Date, 'now');
  const signIn = (uid: string) =>
    store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid, email: null, phoneNumber: null } }));
  for (const path of ['of ann', 'of ben']) mockFiles.add(path);
  // Unlike the forgotten photo above, this one is staged by somebody signed in, and so it has to
  // survive the sign-out.
  signIn('ann');
  add(image('of ann'));
  await settle();
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  signIn('ben');
  now.mockReturnValue(Date.now() + 60 * 60 * 60 * 1000);
  // Staging a file is what sets off the cleaning, here with Ben signed in and Ann's photo 60 hours
  // old.
  add(image('of ben'));
  await settle();
  expect([...mockFiles]).toEqual(['of ann', 'of ben']);
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  mockFiles.clear();
});

test('an unknown bucket is always the same empty one', () => {
  const select = selectFilesInSenderBucket('unknown');
  // Compares identity, not content: a new empty object at each call would look like a change to
  // whoever compares references.
  expect(select(store.getState())).toBe(selectFilesInSenderBucket('other')(store.getState()));
  expect(selectFilesCount('unknown')(store.getState())).toBe(0);
});
