import { runSaga, stdChannel } from 'redux-saga';
import { makeMemberCard } from '../room/testRooms';
import { keepUnreadSaga } from './keepUnread';

const mockFetched: string[] = [];
jest.mock('platform/documents', () => ({ documentDatabase: { untilOthersAreAnswered: async () => true } }));
jest.mock('../../backend/documents', () => ({
  Firestore: { fetchUserRoom: async () => {}, getRooms: async () => [] },
}));
jest.mock('./fetchAnsweredMessages', () => ({ fetchAnsweredMessages: async () => ({}) }));
jest.mock('../messageWindow/keptOrder', () => ({ findEndOfRun: async () => undefined, keepOrder: async () => {} }));
jest.mock('../messageWindow/messageLoader', () => ({
  MessageLoader: {
    async fetchRoomLastMessages(roomId: string) {
      mockFetched.push(roomId);
      if (roomId === 'broken') throw new Error('refused');
      return { messages: {}, snapshots: {}, end: true };
    },
  },
}));

test('neither a conversation that is never quiet nor one that fails keeps the others from their turn', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  const startAt = Date.now();
  const message = { senderId: 'ben', createdAt: new Date(), type: 'text', text: '' } as const;
  const makeCard = (roomId: string, number: number) =>
    makeMemberCard(roomId, {
      userId: 'ann',
      unread: true,
      lastEventAt: new Date(startAt + number),
      lastMessageInfo: { ...message, id: `${roomId} ${number}` },
    });
  let roomCards = { loud: makeCard('loud', 3), broken: makeCard('broken', 2), quiet: makeCard('quiet', 1) };
  const channel = stdChannel();
  const getState = () => ({
    app: { isActive: true, network: { isInternetReachable: true } },
    user: { userAuth: { uid: 'ann' } },
    roomCard: { roomCards },
  });
  const task = runSaga({ channel, dispatch: () => {}, getState }, keepUnreadSaga);
  for (let number = 4; number < 80; number += 1) {
    await jest.advanceTimersByTimeAsync(800);
    roomCards = { ...roomCards, loud: makeCard('loud', number) };
    channel.put({ type: 'news' });
  }
  task.cancel();
  expect(mockFetched.slice(0, 3)).toEqual(['loud', 'broken', 'quiet']);
  expect(mockFetched.filter((roomId) => roomId === 'loud').length).toBeLessThan(12);
});
