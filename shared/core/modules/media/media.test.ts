/*
 * Runs the download and share workflows by themselves, without a store, and checks which actions
 * they dispatch and in which order. The state is a plain record of message types by id, which the
 * mocked selector turns into messages with a file. Device and back-end modules are mocked, so that
 * a test decides whether saving, packing or sharing succeeds.
 */
import { links } from 'platform/links';
import { sharing } from 'platform/sharing';
import { runSaga } from 'redux-saga';
import { Api } from '../../backend/api';
import { HttpError } from '../../backend/errors';
import { fileAllocator } from '../../files/fileAllocator';
import { galleryHandler } from '../../files/galleryHandler';
import { showError } from '../alert/actions';
import { downloadMediaSelection, shareMediaSelection } from './actions';
import { downloadMediaSelectionSaga, shareMediaSelectionSaga } from './workflows';

jest.mock('platform/links', () => ({ links: { download: jest.fn() } }));
jest.mock('platform/sharing', () => ({ sharing: { share: jest.fn() } }));
jest.mock('../../backend/api', () => ({ Api: { downloadFileMessages: jest.fn() } }));
jest.mock('../../files/fileAllocator', () => ({ fileAllocator: { temporaryIfNeeded: jest.fn() } }));
jest.mock('../../files/fileSaver', () => ({ fileSaver: { download: jest.fn() } }));
jest.mock('../../files/galleryHandler', () => ({ galleryHandler: { saveToGallery: jest.fn() } }));
jest.mock('../notifications/oneSignalNotifications', () => ({}));
// Finds nothing, so an id that isn't in the record, such as `gone`, ends in an error instead of a
// fetch.
jest.mock('../message/workflows/unknownMessages', () => ({ fetchAndAddUnknownMessage: () => undefined }));
// The selection is said to come from the photo gallery, which makes `image` the kind in all these
// tests.
jest.mock('../message/selectors', () => ({ selectMessageSelectionSource: () => () => 'photoGallery' }));
// Stands in for the store's lookup: `wall` gives an image whose file name and download address are
// both `wall`. The film gets an attachment too, so it is its type alone that sends it another way.
jest.mock('../messageData/selectors', () => ({
  selectMessageInRoom:
    (_roomId: string, id: string) =>
    (messages: Record<string, string>): object | undefined =>
      id in messages
        ? { id, type: messages[id], attachment: { original: { filename: id, downloadUrl: id } } }
        : undefined,
}));

const messages = { wall: 'image', roof: 'image', crane: 'video' };

/** What the workflow tells the store, without what it says to people. */
async function run(saga: () => Generator): Promise<string[]> {
  const types: string[] = [];
  const dispatch = ({ type }: { type: string }) => types.push(type);
  // The promise settles when the saga has ended, so the list is complete by the next line.
  await runSaga({ dispatch, getState: () => messages }, saga).toPromise();
  return types.map((type) => type.replace(/.*\//, ''));
}

beforeEach(() => {
  jest.clearAllMocks();
  jest.spyOn(console, 'error').mockImplementation();
  jest.mocked(fileAllocator.temporaryIfNeeded).mockImplementation(async (path) => `/${path}`);
  jest.mocked(Api.downloadFileMessages).mockResolvedValue({ downloadUrl: 'archive' } as never);
});

const done = ['DESELECT_MESSAGE', 'DOWNLOAD_MEDIA_SELECTION_SUCCESS'];
/**
 * The first action is the error message, whose type doesn't matter here. No deselection follows,
 * so the selection survives a failure.
 */
const failed = [expect.any(String), 'DOWNLOAD_MEDIA_SELECTION_FAILURE'];
// The last column counts the archives that were fetched. A lone photo needs none, while a lone
// film or two photos need one.
test.each([
  ['a photo that was saved', ['wall'], true, done, 0],
  ['a photo that the phone did not take', ['wall'], false, failed, 0],
  ['a message that is gone', ['gone'], true, failed, 0],
  ['a film, which comes as an archive', ['crane'], true, done, 1],
  ['several', ['wall', 'roof'], true, done, 1],
])('a download of %s', async (_case, messageIds, isSaved, expected, archives) => {
  // Matters only for a single photo, since the other cases never reach the gallery.
  jest.mocked(galleryHandler.saveToGallery).mockResolvedValue(isSaved);
  const action = downloadMediaSelection({ roomId: 'site', messageIds, loaderId: 'download' });
  expect(await run(() => downloadMediaSelectionSaga(action))).toEqual(expected);
  expect(links.download).toHaveBeenCalledTimes(archives);
});

test('who selected too much for one archive learns that less would do', async () => {
  jest.mocked(Api.downloadFileMessages).mockRejectedValue(new HttpError(413, 'Too much', { code: 'TooLarge' }));
  const action = downloadMediaSelection({ roomId: 'site', messageIds: ['wall', 'roof'], loaderId: 'download' });
  const dispatch = jest.fn();
  await runSaga({ dispatch, getState: () => messages }, downloadMediaSelectionSaga, action).toPromise();
  // The `message` is what counts here: it is filled only for the code `TooLarge`, while other
  // failures have just a title.
  expect(dispatch).toHaveBeenCalledWith(showError({ title: expect.any(String), message: expect.any(String) }));
});

const properties = 'SET_MESSAGE_SELECTION_PROPERTIES';
// The middle columns are the selected ids and the answer of the share sheet. Closing the sheet
// shows no error message. In the last case the film can't be prepared, so an error is shown and
// the sheet isn't reached, whatever its mocked answer.
test.each([
  ['sent', ['wall', 'roof'], 'shared', ['DESELECT_MESSAGE', 'SHARE_MEDIA_SELECTION_SUCCESS']],
  ['kept selected when the sheet is closed', ['wall'], 'dismissed', ['SHARE_MEDIA_SELECTION_FAILURE', properties]],
  [
    'not shared in part',
    ['wall', 'crane'],
    'shared',
    [expect.any(String), 'SHARE_MEDIA_SELECTION_FAILURE', properties],
  ],
] as const)('shared files are %s', async (_case, messageIds, outcome, expected) => {
  jest.mocked(sharing.share).mockResolvedValue(outcome);
  const action = shareMediaSelection({ roomId: 'site', messageIds });
  // The first action comes in each case, as the selection is marked as being in a dialog before
  // any file is prepared.
  expect(await run(() => shareMediaSelectionSaga(action))).toEqual([properties, ...expected]);
});
