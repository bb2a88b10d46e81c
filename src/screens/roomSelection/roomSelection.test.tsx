/*
 * Tests the way from received items to a room, with files, pictures, alerts and navigation
 * replaced by mocks. The first table checks the flow and element types alone. The others go
 * through share, which renders the real screen, presses a room and reads from the dispatched
 * actions and mockNavigate what was sent, reported and opened.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import { configureStore } from '@reduxjs/toolkit';
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ReceivedItem } from 'platform/sharing/contract';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { showError } from 'shared/core/modules/alert';
import { addFilesSenderBucket } from 'shared/core/modules/fileBucket';
import { sendFileMessage } from 'shared/core/modules/sending';
import { roomSelectionScreens, SharedDetailsHelpers } from '.';

/**
 * The paths that exist on the pretended disk. Jest lifts the mock factories above the imports and
 * accepts outer variables there if their names begin with mock.
 */
const mockFiles = new Set<string>();
const mockNavigate = jest.fn();
const mockRoute: { params?: unknown } = {};
jest.mock('platform/files', () => ({
  files: {
    documentsDirectory: 'file://documents/',
    cachesDirectory: 'file://caches/',
    async copy(from: string, to: string) {
      // Comes before the check for existence, so this file fails for lack of space although share
      // has registered it.
      if (from.endsWith('huge.mp4')) throw new Error('write failed: ENOSPC (No space left on device)');
      if (!mockFiles.has(from)) throw new Error('File does not exist');
      mockFiles.add(to);
    },
    // A size of 7 therefore means that the path was registered or copied, and 0 that it was not.
    stat: async (path: string) => ({ size: mockFiles.has(path) ? 7 : 0 }),
  },
}));
jest.mock('platform/images', () => ({
  images: {
    async measure(path: string) {
      if (path.endsWith('broken.jpg')) throw new Error('Not a picture');
      return { width: path.endsWith('large.jpg') ? 1601 : 1600, height: 900 };
    },
  },
}));
jest.mock('platform/alerts', () => ({
  alerts: { show: ({ buttons }: { buttons: { onPress: () => void }[] }) => buttons[0]?.onPress() },
}));
/** A hasty finger. */
const mockRoom = ({ handleSubmit }: { handleSubmit: (roomId: string) => void }) => (
  <Text onPress={() => [1, 2].map(() => handleSubmit('yard'))}>Yard</Text>
);
// The arrow puts off reading mockRoom until the component is drawn. The factory may run during the
// imports, when the constant has no value yet. The same goes for mockNavigate below.
jest.mock('shared/components/forward', () => ({ RoomSelection: (props: never) => mockRoom(props) }));
jest.mock('src/navigation', () => ({
  navigationService: { getCurrentState: () => undefined, navigate: (...values: unknown[]) => mockNavigate(...values) },
  useIsInFront: () => () => true,
  useRouteService: () => ({ getParams: () => mockRoute.params }),
}));

const file = (name: string, contentType: string): ReceivedItem => ({ path: `/shared/${name}`, name, contentType });
const photo = file('photo.jpg', 'image/jpeg');
const large = file('large.jpg', 'image/jpeg');
const film = file('film.mp4', 'video/mp4');
const plan = file('plan.pdf', 'application/pdf');
const voice = file('voice.m4a', 'audio/mp4');
const broken = file('broken.jpg', 'image/jpeg');
const link = { text: 'https://plans.example' };

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'error').mockImplementation();
  mockNavigate.mockClear();
  mockFiles.clear();
});

// One item that is neither image nor video is enough for the document flow. The broken picture
// gets there because measuring it throws and it is parsed as a document.
test.each<[string, ReceivedItem[], string | undefined, string[]]>([
  ['nothing', [], undefined, []],
  ['words and a link', [{ text: 'Look' }, link], 'text', ['text', 'text']],
  ['photos and a film', [photo, film], 'media', ['image', 'video']],
  ['a photo and a plan', [photo, plan], 'document', ['image', 'document']],
  ['a recording', [voice], 'document', ['audio']],
  ['a picture that cannot be drawn', [broken], 'document', ['document']],
])('%s: how it is sent', async (_, items, flow, types) => {
  const details = await SharedDetailsHelpers.fromRawExternalElements(items);
  expect(details?.flow).toBe(flow);
  expect((details?.elements ?? []).map(({ type }) => type)).toEqual(types);
});

/** Shares these with the yard. Gives the names of the files that go there, and of those that people miss. */
async function share(items: readonly ReceivedItem[], gone: readonly ReceivedItem[] = []) {
  for (const item of items) if ('path' in item && !gone.includes(item)) mockFiles.add(`file://${item.path}`);
  mockRoute.params = await SharedDetailsHelpers.fromRawExternalElements(items);
  const log: UnknownAction[] = [];
  const store = configureStore({
    // The reducer serves as a recorder: it sees each dispatched action and leaves the state alone.
    // Redux's own start action lands in the log too, which the match filters below pass over.
    reducer(state: object = {}, action: UnknownAction) {
      log.push(action);
      return state;
    },
  });
  const { Component } = roomSelectionScreens.RoomSelection;
  await render(
    <Provider store={store}>
      <Component />
    </Provider>,
  );
  // One press calls handleSubmit twice in a row, before any new render could disable the button.
  await fireEvent.press(screen.getByText('Yard'));
  const previewed = log.filter(addFilesSenderBucket.match).flatMap(({ payload }) => payload.files);
  const sent = log.filter(sendFileMessage.match).map(({ payload }) => payload.file);
  // Media end up in the bucket and documents in messages, so one of the two lists is empty in each
  // flow.
  return { files: [...previewed, ...sent], missing: log.filter(showError.match).map(({ payload }) => payload.message) };
}

test.each<[string, ReceivedItem[], ReceivedItem[], string[], string | undefined]>([
  ['photos are looked at first', [photo, large], [], ['photo.jpg', 'large.jpg'], 'ShareMediaSender'],
  ['documents leave at once', [plan, photo], [], ['plan.pdf', 'photo.jpg'], 'ConversationMessenger'],
  ['a photo that is gone costs the others nothing', [photo, film], [photo], ['film.mp4'], 'ShareMediaSender'],
  ['without any file people stay where they are', [plan], [plan], [], undefined],
])('%s', async (_, items, gone, names, screenName) => {
  const { files, missing } = await share(items, gone);
  expect(files.map(({ filename }) => filename)).toEqual(names);
  // The path shows that the copy is used and not the shared original; the size shows that the copy
  // exists.
  for (const { path, size } of files) expect([path, size]).toEqual([expect.stringMatching(/^file:\/\/documents/), 7]);
  // Works with one missing file per case: the names of several would arrive joined in a single
  // message.
  expect(new Set(missing)).toEqual(new Set(gone.map((item) => 'name' in item && item.name)));
  // Compares the whole list of calls, so a second tap that got through would show as a second
  // navigation.
  expect(mockNavigate.mock.calls.map(([name]) => name)).toEqual(screenName ? [screenName] : []);
});

test('a full phone is told from a file that is gone', async () => {
  const { files, missing } = await share([photo, file('huge.mp4', 'video/mp4')]);
  expect(files).toHaveLength(1);
  // One failure for lack of space is reported instead of the file names, while the photo is still
  // sent.
  expect(missing).toEqual(['noSpaceLeft']);
});

test('words begin a message, which waits for its author', async () => {
  await share([{ text: 'Look' }, link]);
  // Asks for a matching call and not for their number: texts skip the guard against double taps,
  // which belongs to the copying of files.
  expect(mockNavigate).toHaveBeenCalledWith('ConversationMessenger', {
    roomId: 'yard',
    defaultInput: [{ type: 'text', content: 'Look\nhttps://plans.example' }],
  });
});
