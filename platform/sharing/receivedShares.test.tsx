/** Runs on the phone's form of the module, as all tests with this ending do. */
import { receivedShares } from './receivedShares';

type Payload = { value: string; mimeType?: string };
const mockPayloads: Payload[] = [];
jest.mock('expo-sharing', () => ({
  getSharedPayloads: () => [...mockPayloads],
  clearSharedPayloads: () => mockPayloads.splice(0),
}));
jest.mock('expo-file-system', () => ({
  File: function File(uri: string) {
    return { uri, name: uri.split('/').at(-1) };
  },
  Directory: function Directory() {
    return { exists: false };
  },
  Paths: {},
}));
jest.mock('../internal/copyWithName', () => ({
  async copyWithName({ uri }: { uri: string }) {
    if (uri.endsWith('gone')) throw new Error('No such file');
    return { uri: 'file:///received/wall.jpg', name: 'wall.jpg' };
  },
}));

test('each share is handed out once, with files that are gone', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  mockPayloads.push(
    { value: 'content://photos/7', mimeType: 'image/*' },
    { value: 'content://photos/gone', mimeType: 'image/png' },
    { value: 'https://plans.example', mimeType: 'text/plain' },
  );
  expect(await Promise.all([receivedShares.take(), receivedShares.take()])).toEqual([
    [
      { path: 'file:///received/wall.jpg', name: 'wall.jpg', contentType: 'image/jpeg' },
      { path: 'content://photos/gone', name: 'gone', contentType: 'image/png' },
      { text: 'https://plans.example' },
    ],
    [],
  ]);
});
