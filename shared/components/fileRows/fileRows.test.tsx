/*
 * Checks the titles of files, and how a local copy is fetched, awaited and opened. Fetches stay
 * pending in mockFetches until a test settles them by their place in it, which lets a test choose
 * the order in which files arrive or fail. mockView records what is opened and mockDispatch which
 * alerts are raised.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import dayjs from 'dayjs';
import type { Attachment } from 'shared/core/domain/attachment';
import { navigationService } from 'shared/core/runtime/navigationService';
import { extractDocumentTitle, extractImageTitle, useLocalPathFromFilePath } from '.';
import { DocumentLoader } from './DocumentLoader';

const mockFetches: { source: string; resolve: (path: string) => void; reject: (error: Error) => void }[] = [];
/**
 * Doubles as a record of rendered paths in the Shown component below.
 */
const mockView = jest.fn(async (_path: string) => {});
const mockDispatch = jest.fn();
jest.mock('shared/core/files', () => ({
  fileAllocator: {
    // Each call adds an entry, so the length and the order of the array also tell how often and
    // when the hook fetched.
    temporaryIfNeeded: (source: string) =>
      new Promise((resolve, reject) => mockFetches.push({ source, resolve, reject })),
  },
  fileSaver: { viewDocument: (path: string) => mockView(path) },
}));
jest.mock('react-redux', () => ({
  ...jest.requireActual('react-redux'),
  useDispatch: () => mockDispatch,
  // Makes the app count as active, without which useOnceThere holds back an awaited file.
  useSelector: () => true,
}));

beforeEach(() => {
  // Clearing the mocks doesn't empty this array, and the tests count on their first fetch being at
  // 0.
  mockFetches.length = 0;
  jest.clearAllMocks();
});

/**
 * The date has no time zone, so it is read and formatted as local time and gives 09h-03m on any
 * machine.
 */
const attachment = (filename: string, senderUserId = 'ada'): Attachment => ({
  id: 'file',
  type: 'document',
  original: { filename, downloadUrl: '' },
  createdAt: dayjs('2027-01-05T09:03').toDate(),
  senderUserId,
});
const users = { ada: { username: 'ada', firstName: 'Ada', lastName: 'Lovelace', pools: {} } };
const context = { folderTitle: 'House 12', roomTitle: 'Site', users, index: 0 };

// Only the last extension moves to the end, a missing one leaves the bare dot, and a sender who
// isn't among the users gets the text for unknown ones.
test.each([
  [
    'a plan',
    extractDocumentTitle(context)(attachment('plans/plan.pdf')),
    'plan-20270105-09h-03m-ALO-Site-numeroSign0.pdf',
  ],
  [
    'an archive',
    extractDocumentTitle(context)(attachment('a.tar.gz')),
    'a.tar-20270105-09h-03m-ALO-Site-numeroSign0.gz',
  ],
  [
    'no extension',
    extractDocumentTitle(context)(attachment('README')),
    'README-20270105-09h-03m-ALO-Site-numeroSign0.',
  ],
  ['a picture', extractImageTitle(context)(attachment('x.jpg')), 'House 12-20270105-09h-03m-ALO-Site-numeroSign0'],
  [
    'a stranger',
    extractImageTitle(context)(attachment('x.jpg', 'bob')),
    'House 12-20270105-09h-03m-userNonRecognized-Site-numeroSign0',
  ],
])('the title of %s', (_, title, expected) => expect(title).toBe(expected));

/**
 * Reports the path of every render. No path is reported as the string "undefined".
 */
function Shown({ url }: { url: string }) {
  mockView(String(useLocalPathFromFilePath(url)));
  return null;
}

test("the copy of one file never passes for another's, however late it comes", async () => {
  await render(<Shown url="plan" />);
  await screen.rerender(<Shown url="photo" />);
  // The second fetch settles first. By then the first belongs to an effect that was cleaned up, so
  // its late path is ignored.
  await act(async () => mockFetches[1]?.resolve('file://photo'));
  await act(async () => mockFetches[0]?.resolve('file://plan'));
  expect(mockView).toHaveBeenLastCalledWith('file://photo');
  // Back at the plan, the hook still holds the photo's copy, whose source doesn't match, so there
  // is no path until a new fetch ends.
  await screen.rerender(<Shown url="plan" />);
  expect(mockView).toHaveBeenLastCalledWith('undefined');
});

test('a file that could not be fetched is fetched again by a tap, then opens or says why not', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  await render(<DocumentLoader downloadUrl="plan" filename="plan.pdf" trackingSource="conversation" />);
  const tap = () => fireEvent.press(screen.getByLabelText('openDocument'));
  // Nobody has tapped yet, so this failure raises no alert.
  await act(async () => mockFetches[0]?.reject(new Error('No network')));
  expect(mockDispatch).not.toHaveBeenCalled();
  // The tap raises the attempt from 0 to 1, so the old failure no longer counts and entry 1 is
  // fetched.
  await tap();
  await act(async () => mockFetches[1]?.reject(new Error('No network')));
  expect(mockDispatch.mock.calls).toMatchObject([[{ payload: { title: 'couldNotDownloadDocument' } }]]);
  mockDispatch.mockClear();
  await tap();
  expect(mockView).not.toHaveBeenCalled();
  // The tap before is still waiting, so the file opens without another one.
  await act(async () => mockFetches[2]?.resolve('file://plan'));
  expect(mockView.mock.calls).toEqual([['file://plan']]);
  // The path is there now: the next tap goes straight to the viewer, and its refusal becomes the
  // alert.
  mockView.mockRejectedValueOnce(new Error('No app for it'));
  await tap();
  expect(mockView).toHaveBeenCalledTimes(2);
  expect(mockDispatch.mock.calls).toMatchObject([[{ payload: { title: 'errorTitle', message: 'No app for it' } }]]);
});

test('a file that comes once its reader is elsewhere stays closed', async () => {
  let goElsewhere = () => {};
  // Keeps the listener, so that the test can decide when people leave.
  jest.spyOn(navigationService, 'onceElsewhere').mockImplementation((listener) => {
    goElsewhere = listener;
    return () => {};
  });
  await render(<DocumentLoader downloadUrl="plan" filename="plan.pdf" trackingSource="conversation" />);
  await fireEvent.press(screen.getByLabelText('openDocument'));
  await act(async () => goElsewhere());
  // The tap has started another fetch, and only the latest one can still deliver. Its path is
  // kept, but no press waits for it any more.
  await act(async () => mockFetches.at(-1)?.resolve('file://plan'));
  expect(mockView).not.toHaveBeenCalled();
});
