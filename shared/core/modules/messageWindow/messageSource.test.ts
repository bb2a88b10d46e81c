import { injectReducer } from '../../runtime/store';
import { messageDataReducer } from '../messageData/state';
import { createMessageSource } from './messageSource';

const stored = { id: 'kept' };
jest.mock('platform/identity', () => ({ identity: { onIdentityChange() {}, currentIdentity() {} } }));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));
jest.mock('../../backend/documents', () => ({
  Firestore: { fetchMessage: async (id: string) => (id === stored.id ? { snapshot: stored } : undefined) },
}));
jest.mock('./messageLoader', () => ({
  MessageLoader: {
    fetchBefore: async (_roomId: string, cursor: object) => ({ messages: {}, snapshots: {}, end: cursor !== stored }),
  },
}));

test('a room never seems to begin at a message from which nothing more could be read', async () => {
  injectReducer('user', () => ({}));
  injectReducer('messageData', messageDataReducer);
  jest.spyOn(console, 'warn').mockImplementation();
  const { fetchBeforeId } = createMessageSource('site');
  await expect(fetchBeforeId('kept', 30)).resolves.toEqual({ items: [], end: false });
  await expect(fetchBeforeId('gone', 30)).rejects.toThrow('gone');
});
