/*
 * Checks which cursor the message source reads on from when the store holds no document for a
 * message. The loader and the back end are mocked, so the results show what the source asked of
 * them and what it made of their answers. The reducers are injected before each test and give the
 * room `site` a last read message.
 */
import { injectReducer } from '../../runtime/store';
import { makeMessage } from '../message/testMessages';
import { messageDataReducer } from '../messageData/state';
import { createMessageSource } from './messageSource';

const stored = { id: 'kept' };
jest.mock('platform/identity', () => ({ identity: { onIdentityChange() {}, currentIdentity() {} } }));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));
jest.mock('../../backend/documents', () => ({
  Firestore: { fetchMessage: async (id: string) => (id === stored.id ? { snapshot: stored } : undefined) },
}));
const mockFetchAround = jest.fn();
jest.mock('./messageLoader', () => ({
  MessageLoader: {
    fetchMessagesAround: (...request: unknown[]) => mockFetchAround(...request),
    // False only for the very snapshot that `fetchMessage` gives out: had no cursor been found,
    // the end would come out as true.
    fetchBefore: async (_roomId: string, cursor: object) => ({ messages: {}, snapshots: {}, end: cursor !== stored }),
  },
}));

const readAt = new Date('2026-05-04T08:00:00Z');
const userRoom = { lastReadMessageId: 'read', lastReadMessageCreatedAt: readAt };

beforeEach(() => {
  injectReducer('user', () => ({}));
  injectReducer('room', () => ({ data: { roomUserHistoryEntities: { entities: { site: userRoom } } } }));
  injectReducer('messageData', messageDataReducer);
});

test('a room never seems to begin at a message from which nothing more could be read', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const { fetchBeforeId } = createMessageSource('site');
  await expect(fetchBeforeId('kept', 30)).resolves.toEqual({ items: [], end: false });
  await expect(fetchBeforeId('gone', 30)).rejects.toThrow('gone');
});

test('where the user had stopped reading, the conversation is read without waiting for that message', async () => {
  // Its time is rounded, so that it comes after its own place.
  const read = makeMessage({ id: 'read', createdAt: readAt });
  // `read` is also among the later messages, so the source has to filter it out or it would appear
  // twice.
  const pages = { item: read, before: {}, after: { read }, beforeEnd: true, afterEnd: false };
  mockFetchAround.mockResolvedValue({ ...pages, beforeSnapshots: {}, afterSnapshots: {}, doc: {} });
  const { fetchAroundId } = createMessageSource('site');
  await expect(fetchAroundId('read', 30)).resolves.toMatchObject({ before: [], item: read, after: [] });
  // The last argument is the known place, taken from the room's history instead of a fetched
  // snapshot.
  expect(mockFetchAround.mock.lastCall?.at(-1)).toEqual({ id: 'read', createdAt: readAt });
});
