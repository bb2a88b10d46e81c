/*
 * Checks which unread files are chosen and how the saga works through them. Database and image
 * loading are replaced, so that a test decides how each address is answered and sees what was
 * asked for. The saga runs without a store, on a channel into which the test puts actions, and
 * with fake timers for its pauses.
 */
import { type Channel, channel, runSaga, stdChannel } from 'redux-saga';
import type { UserRoom } from '../../domain/room';
import { byId, makeFileMessage } from '../message/testMessages';
import { MessageDataActions } from './actions';
import { type FoundFile, findUnreadFiles, keepFilesSaga } from './keepFiles';

/**
 * Jest moves the mock factories above the imports and lets them use outer variables only if their
 * names begin with "mock".
 */
const mockAsked: { address: string; signal: AbortSignal }[] = [];
/**
 * An address without an entry here succeeds at once.
 */
const mockAnswers = new Map<string, () => Promise<void>>();
jest.mock('platform/documents', () => ({ documentDatabase: { untilOthersAreAnswered: async () => true } }));
jest.mock('platform/images', () => ({
  images: {
    fetchAhead(address: string, signal: AbortSignal) {
      mockAsked.push({ address, signal });
      return mockAnswers.get(address)?.();
    },
  },
}));

const makePhoto = (name: string, downloadUrl = `https://storage.googleapis.com/zelfor/${name}.jpg`) => {
  const { attachment, ...message } = makeFileMessage('image', { id: name });
  if (!attachment) throw new Error('A photo has a file');
  return { ...message, attachment: { ...attachment, original: { filename: name, downloadUrl } } };
};
const nameOf = ({ address }: { address: string }) => /(\w+)\.jpg/.exec(decodeURIComponent(address))?.[1];

test('of the unread photos and voice messages those are found that come first, and none whose original would be fetched', () => {
  const read = makePhoto('read');
  const deleted = { ...makePhoto('deleted'), deletedAt: new Date() };
  const elsewhere = makePhoto('elsewhere', 'https://example.org/elsewhere.jpg');
  const voice = makeFileMessage('audio');
  const unread = Array.from({ length: 30 }, (_, number) => makePhoto(`new${number}`));
  const userRoom = { lastReadMessageCreatedAt: read.createdAt } as UserRoom;
  const [first, ...found] = findUnreadFiles(byId(read, deleted, elsewhere, voice, ...unread), userRoom);
  expect(first).toMatchObject({ address: voice.attachment?.original.downloadUrl, isVoice: true });
  // Twenty in all: the voice message and the first 19 of the 30 photos.
  expect(found.map(nameOf)).toEqual(unread.slice(0, 19).map(({ id }) => id));
});

test('photos come one by one and once, and make way for whoever opens a conversation', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  const silence = () => new Promise<void>(() => {});
  const refusal = () => Promise.reject(new Error('gone'));
  mockAnswers.set('slow', silence).set('gone', refusal);
  const news = stdChannel();
  const getState = () => ({ app: { isActive: true, network: { isInternetReachable: true } } });
  const found: Channel<FoundFile> = channel();
  const task = runSaga({ channel: news, dispatch: () => {}, getState }, keepFilesSaga, found);
  for (const address of ['slow', 'gone', 'pier', 'pier']) found.put({ address, failures: 0 });
  const readAsked = () => mockAsked.splice(0).map(({ address }) => address);

  await jest.advanceTimersByTimeAsync(1000);
  const [first] = mockAsked;
  expect(first?.signal.aborted).toBe(false);
  news.put(MessageDataActions.subscribe({ roomId: 'site' }));
  expect(first?.signal.aborted).toBe(true);
  // The pause of 30 s began after 1 s, so at 30 s it has one more second to run and nothing else
  // has been asked for.
  await jest.advanceTimersByTimeAsync(29_000);
  expect(readAsked()).toEqual(['slow']);

  mockAnswers.delete('slow');
  await jest.advanceTimersByTimeAsync(300_000);
  // 'slow' went back behind the others when the conversation opened. 'gone' is refused, and tried
  // three more times after 'slow'. The second 'pier' is passed over, as the first was kept.
  expect(readAsked()).toEqual(['gone', 'pier', 'slow', 'gone', 'gone', 'gone']);
  task.cancel();
});
