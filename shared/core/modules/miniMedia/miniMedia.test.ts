/*
 * Runs the opening saga against a small real store and checks what people end up with: a carousel,
 * an error title or nothing. The helper `open` fills the store, runs the saga to its end and boils
 * the outcome down to one value for the tests to compare. Downloads, the viewer and navigation are
 * replaced by spies where a test needs them.
 */
import { combineReducers, configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { runSaga } from 'redux-saga';
import type { MiniMedia } from '../../domain/miniMedia';
import { fileAllocator } from '../../files/fileAllocator';
import { fileSaver } from '../../files/fileSaver';
import { navigationService } from '../../runtime/navigationService';
import { showError } from '../alert/actions';
import { DirectoryStateActions } from '../directory/actions';
import { directoryReducers } from '../directory/state';
import { clearLoader } from '../loader/actions';
import { MiniMediaActions, MiniMediaStateActions } from './actions';
import { selectMiniMediaCarouselData } from './selectors';
import { miniMediaReducers } from './state';
import { openMiniMediaSaga } from './workflows';

/**
 * The messages that can be found, by id. Any other id, such as `gone`, makes the mocked fetch
 * below return false.
 */
const types = { wall: 'image', crane: 'video', plan: 'document', roof: 'image' } as const;
jest.mock('../message/workflows/unknownMessages', () => ({
  fetchAndAddUnknownMessage: async ({ messageId }: { messageId: keyof typeof types }) =>
    messageId in types && {
      type: types[messageId],
      attachment: { original: { filename: `${messageId}.pdf`, downloadUrl: messageId } },
    },
}));

const makeMedia = (messageId: keyof typeof types): MiniMedia =>
  ({
    id: messageId,
    messageId,
    roomId: 'site',
    type: types[messageId],
    name: messageId,
    createdAt: new Date(0),
  }) as MiniMedia;

const makeDirectory = (id: string, ...files: (keyof typeof types)[]) => ({
  id,
  roomId: 'site',
  name: id,
  index: 0,
  parentId: 'top',
  depth: 1,
  deepestChildDepth: 0,
  files: files.map(makeMedia),
});

/** What the carousel pages through, with the page on which it opens, or what people are told. */
async function open(messageId: string, directoryId?: string) {
  const store = configureStore({
    reducer: combineReducers({ directory: directoryReducers, miniMedia: miniMediaReducers }),
    // The media hold `Date` objects, which the check for serializable state would complain about.
    middleware: (getDefaults) => getDefaults({ serializableCheck: false }),
  });
  // The room's own list knows no films.
  store.dispatch(MiniMediaStateActions.set({ roomId: 'site', medias: [makeMedia('roof'), makeMedia('wall')] }));
  const directories = [makeDirectory('Photos', 'wall', 'plan', 'crane'), makeDirectory('Old', 'roof')];
  store.dispatch(DirectoryStateActions.setForRoom({ roomId: 'site', directories }));
  const log: UnknownAction[] = [];
  // Actions that the saga puts are recorded and still reach the store, so both the log and the
  // resulting state can be examined.
  const dispatch = (action: UnknownAction) => log.push(store.dispatch(action));
  const action = MiniMediaActions.openMiniMedia({
    roomId: 'site',
    messageId,
    directoryId,
    trackingSource: 'directory',
  });
  // The saga runs outside the store's middleware, so the opening action itself is neither logged
  // nor reduced. The promise settles once the saga and its attached forks are done.
  await runSaga({ dispatch, getState: store.getState }, openMiniMediaSaga, action).toPromise();
  // The card could never be pressed again.
  expect(log.filter(clearLoader.match)).toHaveLength(1);
  const [failure] = log.filter(showError.match);
  // An error wins over the carousel, so a test that expects undefined also proves that no error
  // was shown.
  if (failure) return failure.payload.title;
  const data = selectMiniMediaCarouselData('site')(store.getState());
  return data && [data.medias.map((media) => media.messageId), data.initialIndex];
}

// `Photos` holds wall, plan and crane. The document is left out, which makes crane the second
// page, at index 1. Without a folder, roof stands alone although the room's list also has wall.
test.each([
  ['a film, among the photos of its folder', 'crane', 'Photos', [['wall', 'crane'], 1]],
  ['a photo that lies in no folder', 'roof', undefined, [['roof'], 0]],
  ['nothing of a folder that has gone', 'wall', 'Gone', undefined],
])('the carousel shows %s', async (_case, messageId, directoryId, expected) => {
  expect(await open(messageId, directoryId)).toEqual(expected);
});

test.each([
  ['without the file', 'plan', 'couldNotDownloadDocument'],
  ['without a viewer for it', 'plan', 'couldNotOpenDocument'],
  ['that the phone has never seen, and cannot fetch now', 'gone', 'couldNotDownloadDocument'],
])('people learn why a document does not open %s', async (_case, messageId, text) => {
  jest.spyOn(console, 'error').mockImplementation();
  // The download succeeds unless the case is about the download, while the viewer fails in each
  // case. The title therefore tells which step was reached.
  const fetchFile = jest.spyOn(fileAllocator, 'temporaryIfNeeded').mockResolvedValue('/plan.pdf');
  if (text === 'couldNotDownloadDocument') fetchFile.mockRejectedValue(new Error('No network'));
  jest.spyOn(fileSaver, 'viewDocument').mockRejectedValue(new Error('No viewer'));
  expect(await open(messageId)).toBe(text);
});

test('a document that comes once its reader is elsewhere stays closed', async () => {
  // Does nothing until the saga registers its listener. That has to happen before the download
  // starts, or leaving would go unnoticed and the viewer would open.
  let goElsewhere = () => {};
  jest.spyOn(navigationService, 'onceElsewhere').mockImplementation((listener) => {
    goElsewhere = listener;
    return () => {};
  });
  // Calls counted in earlier tests would otherwise spoil the check at the end.
  const view = jest.spyOn(fileSaver, 'viewDocument').mockReset();
  jest.spyOn(fileAllocator, 'temporaryIfNeeded').mockImplementation(async () => {
    goElsewhere();
    // The reader leaves first and the file arrives a timer later, so the download is still under
    // way at that moment.
    await new Promise((resolve) => setTimeout(resolve));
    return '/plan.pdf';
  });
  expect(await open('plan')).toBeUndefined();
  // The saga may be done before the download is. This timer is set after the download's own, so a
  // late call to the viewer would have been made by the time of the check.
  await new Promise((resolve) => setTimeout(resolve));
  expect(view).not.toHaveBeenCalled();
});
