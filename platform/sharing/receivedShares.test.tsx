/** Runs on the phone's form of the module, as all tests with this ending do. */
import type { ReceivedShares } from './contract';

type Payload = { value: string; mimeType?: string };
/**
 * Jest lifts the mocks above these declarations and lets their factories use outer variables only
 * if the names begin with "mock".
 */
const mockPayloads: Payload[] = [];
jest.mock('expo-sharing', () => ({
  // A copy, because take() clears the payloads right after reading them: splice would empty the
  // very list it still works on.
  getSharedPayloads: () => [...mockPayloads],
  clearSharedPayloads: () => mockPayloads.splice(0),
}));
jest.mock('expo-crypto', () => ({
  CryptoDigestAlgorithm: {},
  // The text stands for its own digest, so equal shares still compare as equal.
  digestStringAsync: async (_: unknown, text: string) => text,
}));
/**
 * Lives outside the modules that startApp resets, so a settled share is still known at the next
 * start, as on a phone.
 */
const mockStorage = new Map<string, unknown>();
jest.mock('../storage', () => ({
  storage: {
    getItem: async (key: string) => mockStorage.get(key),
    setItem: async (key: string, value: unknown) => void mockStorage.set(key, value),
  },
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

function startApp(): ReceivedShares {
  // A fresh module registry stands for a new process: the module's memory of having started and of
  // its latest share is gone.
  jest.resetModules();
  return require('./receivedShares').receivedShares;
}

test('each share is handed out once, with files that are gone', async () => {
  const receivedShares = startApp();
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

test('what opened the app comes again with it until it is dealt with, or shared anew', async () => {
  const shareLink = () => void mockPayloads.push({ value: 'https://plans.example' });
  const link = [{ text: 'https://plans.example' }];
  shareLink();
  expect(await startApp().take()).toEqual(link);
  shareLink();
  const app = startApp();
  expect(await app.take()).toEqual(link);
  await app.settle();
  shareLink();
  const nextApp = startApp();
  // The same link was settled in the previous run, so this start drops it. Only a start's first
  // take() compares, which is why the same link shared once more below is handed out.
  expect(await nextApp.take()).toEqual([]);
  shareLink();
  expect(await nextApp.take()).toEqual(link);
});
