/*
 * Runs keepUnreadSaga against a made-up home list and looks at which rooms it fetches and which
 * actions it dispatches. The mocks stand in for the back end, the message loader and the device's
 * storage; each asked room lands in mockFetched. A test calls openHome, moves the fake clock on,
 * and hands changed cards to the function it got back. The saga never ends by itself, so its task
 * is cancelled after each test.
 */
import { runSaga, stdChannel } from 'redux-saga';
import type { Message } from '../../domain/message';
import { makeLog } from '../message/testMessages';
import { ModularFolderActions } from '../modularFolder/actions';
import { makeMemberCard } from '../room/testRooms';
import type { MemberRoomCard } from '../roomCard/types';
import { keepUnreadSaga } from './keepUnread';

/**
 * Jest lifts the jest.mock calls above the imports and lets their factories use outer variables
 * only where the names begin with "mock".
 */
const mockFetched: string[] = [];
/**
 * Ids of messages that the device has. It isn't emptied between tests, so a test that adds to it
 * needs room names of its own.
 */
const mockKept = new Set<string>();
const mockMessages = new Map<string, Message>();
jest.mock('platform/storage', () => ({ storage: new (jest.requireActual('../../offline/testStorage').TestStorage)() }));
jest.mock('platform/documents', () => ({ documentDatabase: { untilOthersAreAnswered: async () => true } }));
jest.mock('../../backend/documents', () => ({
  Firestore: {
    fetchUserRoom: async () => {},
    getRooms: async () => [],
    fetchMessage: async (id: string) => ({ snapshot: { id } }),
    fetchKeptMessages: async () => ({ messages: {} }),
  },
}));
jest.mock('./fetchAnsweredMessages', () => ({ fetchAnsweredMessages: async () => ({}) }));
jest.mock('../messageWindow/keptOrder', () => ({
  // A kept message is the end of its own run, so keepUnread finds the newest one on the device and
  // needs no fetch.
  findEndOfRun: async (_: string, id: string) => (mockKept.has(id) ? id : undefined),
  noteWhole() {},
}));
jest.mock('../messageWindow/messageLoader', () => ({
  MessageLoader: {
    async fetchRoomLastMessages(roomId: string) {
      // Noted before the error is thrown, so that failed attempts count as well.
      mockFetched.push(roomId);
      if (roomId === 'broken') throw new Error('refused');
      // With end set, and no user room to tell what was read, nothing older is looked for.
      return { messages: Object.fromEntries(mockMessages), snapshots: {}, end: true };
    },
  },
}));

/**
 * The number gives both the time and the id: a higher one is a newer message, and the same one
 * with another text is a correction.
 */
const makeCard = (roomId: string, number: number, text = '') =>
  makeMemberCard(roomId, {
    unread: true,
    lastEventAt: new Date(number),
    lastMessageInfo: { id: `${roomId} ${number}`, senderId: 'ben', createdAt: new Date(number), type: 'text', text },
  });

/** A phone that shows the home list. The returned function brings a changed line. */
function openHome(...cards: MemberRoomCard[]) {
  let roomCards = Object.fromEntries(cards.map((card) => [card.roomId, card]));
  const channel = stdChannel();
  const getState = () => ({
    app: { isActive: true, network: { isInternetReachable: true } },
    user: { userAuth: { uid: 'ann' } },
    roomCard: { roomCards },
  });
  task = runSaga({ channel, dispatch, getState }, keepUnreadSaga);
  return (card: MemberRoomCard) => {
    // The state has to change before the action goes in, because a saga that the action wakes
    // reads the cards at once.
    roomCards = { ...roomCards, [card.roomId]: card };
    channel.put({ type: 'news' });
  };
}
let task: ReturnType<typeof runSaga>;
const dispatch = jest.fn();

beforeEach(() => {
  // The fake clock also drives performance.now, by which the saga measures its turns.
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  mockFetched.length = 0;
  mockMessages.clear();
  dispatch.mockClear();
});
afterEach(() => task.cancel());

test('neither a conversation that is never quiet nor one that fails keeps the others from their turn', async () => {
  const receive = openHome(makeCard('loud', 3), makeCard('broken', 2), makeCard('quiet', 1));
  // 76 changes, 800 ms apart, take 60.8 seconds. After its turn a room waits at least 5000 ms for
  // the next, so loud gets at most one fetch for about six changes.
  for (let number = 4; number < 80; number += 1) {
    await jest.advanceTimersByTimeAsync(800);
    receive(makeCard('loud', number));
  }
  // No room has had a turn yet, so the latest event goes first. After that, loud and broken have a
  // time noted and quiet comes before them.
  expect(mockFetched.slice(0, 3)).toEqual(['loud', 'broken', 'quiet']);
  expect(mockFetched.filter((roomId) => roomId === 'loud').length).toBeLessThan(12);
});

test('what broke off is fetched again, though the newest message has come', async () => {
  openHome(makeCard('broken', 1));
  await jest.advanceTimersByTimeAsync(5000);
  expect(mockFetched).toEqual(['broken']);
  // Now the newest message counts as kept. Only the note in storage, left by the attempt that
  // failed, still leads to a fetch.
  mockKept.add('broken 1');
  await jest.advanceTimersByTimeAsync(40_000);
  expect(mockFetched).toEqual(['broken', 'broken']);
});

test('what the device has is fetched again only when its author corrects it or takes it back', async () => {
  mockKept.add('site 1').add('site 2');
  const receive = openHome(makeCard('site', 2, 'At 8'));
  await jest.advanceTimersByTimeAsync(20_000);
  expect(mockFetched).toEqual([]);
  // The id stays the same and is kept, but the text differs from what was noted at the last turn,
  // so the shortcut is passed over.
  receive(makeCard('site', 2, 'At 9'));
  await jest.advanceTimersByTimeAsync(20_000);
  expect(mockFetched).toEqual(['site']);
  // The newest message was taken back, and the one before it is the newest again. It is fetched
  // although the device has it.
  receive(makeCard('site', 1));
  await jest.advanceTimersByTimeAsync(20_000);
  expect(mockFetched).toEqual(['site', 'site']);
});

test('a record that somebody makes after the newest message is brought along, too', async () => {
  const card = makeCard('pier', 1);
  const receive = openHome(card);
  await jest.advanceTimersByTimeAsync(5000);
  mockMessages.set('leak', makeLog({ event: { folderId: 'leak' } }));
  // Only the time of the last event moves, while the last message stays the same.
  receive({ ...card, lastEventAt: new Date(2) });
  await jest.advanceTimersByTimeAsync(20_000);
  expect(dispatch).toHaveBeenCalledWith(ModularFolderActions.keepAtHand({ roomId: 'pier', ids: ['leak'] }));
});

test('the records that a conversation tells of stay live until it tells of others, or nobody is signed in', async () => {
  const records = (...ids: string[]) => ({ roomId: 'pier', ids });
  const { keepAtHand, stopKeepingAtHand } = ModularFolderActions;
  mockMessages.set('crack', makeLog({ event: { folderId: 'crack' } }));
  const receive = openHome(makeCard('pier', 1));
  await jest.advanceTimersByTimeAsync(5000);
  mockMessages.set('leak', makeLog({ event: { folderId: 'leak' } }));
  receive(makeCard('pier', 2));
  await jest.advanceTimersByTimeAsync(20_000);
  task.cancel();
  // The new task starts before the former one is cancelled, so crack is kept at hand throughout.
  // The last stop comes from cancelling the whole saga.
  expect(dispatch.mock.calls.flat()).toEqual([
    keepAtHand(records('crack')),
    keepAtHand(records('crack', 'leak')),
    stopKeepingAtHand(records('crack')),
    stopKeepingAtHand(records('crack', 'leak')),
  ]);
});
