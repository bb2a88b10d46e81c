/*
 * Runs the app's own reducers, sagas and message list against a back end started for these tests.
 * Ann is signed in within the app, whose traffic goes through a network that can be cut, while ben
 * and support call the back end directly. A test opens a room as a screen would, lets somebody
 * write or change something, and reads the rows built from the store until they show it. Store,
 * back end and rooms are shared by the whole run: what one test writes into a room is still there
 * for the next, so the order of the tests counts.
 */
import 'fake-indexeddb/auto';
import { type BackEnd, startBackEnd } from '../../../../testing/backEnd';
import { type Caller, signIn } from '../../../../testing/caller';
import { eventually } from '../../../../testing/eventually';
import { makeDocuments } from '../../../../testing/makeDocuments';
import { type Network, startNetwork } from '../../../../testing/network';
import { nullId } from '../../runtime/helpers';
import { makeMessage } from '../message/testMessages';
import type { MessageSlice } from '../message/types';
import { makeMemberCard } from '../room/testRooms';
import type { RoomSlice } from '../room/types';
import type { UserSlice } from '../user/types';
import type { MessageDataSlice } from './types';

type State = UserSlice & RoomSlice & MessageSlice & MessageDataSlice;

/**
 * The ids run from old-0000 to old-5199. Starting 5000 back means old-0200, which leaves 200 older
 * ones to scroll through.
 */
const HISTORY = 5200;
let backEnd: BackEnd;
let network: Network;
let ben: Caller;
let support: Caller;
let app: ReturnType<typeof startApp>;

/**
 * Reads at once and then every 5 ms. False, 0, an empty string and null all count as "not yet".
 * There is no limit here, so a condition that never comes true ends with the test's own timeout.
 */
async function until<Value>(read: () => Value): Promise<NonNullable<Value>> {
  for (;;) {
    const value = read();
    if (value) return value;
    await new Promise((resolve) => setTimeout(resolve, 5));
  }
}

/** These read the back end's address as they load. */
function startApp() {
  const { identity } = require('platform/identity') as typeof import('platform/identity');
  const { getStore, injectReducer, injectSaga } =
    require('../../runtime/store') as typeof import('../../runtime/store');
  const { messageReducers, messageSagas, selectors } = require('../message') as typeof import('../message');
  const messageData = require('.') as typeof import('.');
  const messageWindow = require('../messageWindow') as typeof import('../messageWindow');
  const { RoomStateActions, seeMessage } = require('../room/actions') as typeof import('../room/actions');
  injectReducer('app', require('../app').appReducers);
  injectReducer('user', require('../user').userReducers);
  injectReducer('room', require('../room').roomReducers);
  injectReducer('roomCard', require('../roomCard').roomCardReducers);
  injectReducer('message', messageReducers);
  injectReducer('messageData', messageData.messageDataReducer);
  injectSaga(messageSagas);
  injectSaga(messageData.messageDataSagas);
  const store = getStore<State>();

  /** As the conversation's screen does. */
  function openRoom(roomId: string) {
    store.dispatch(RoomStateActions.roomJoined({ roomId }));
    store.dispatch(messageData.MessageDataActions.subscribe({ roomId }));
    // Undefined until the list reports a message. getRows reads it at each call, so the rows
    // follow wherever the list has moved its anchor.
    let anchorId: string | undefined;
    const source = messageWindow.createMessageSource(roomId);
    const list = messageWindow.createBidirectional({
      ...source,
      pageSize: messageWindow.MessageLoader.PAGE_SIZE,
      edgeThreshold: 800,
      onAnchorChange(id) {
        anchorId = id;
      },
      // There is no screen to move, so the list is told at once that the scrolling is done.
      scrollToDataId: async () => {},
    });
    // Built anew from the store's present state at each call, which is why a test can simply ask
    // again until something has arrived.
    const getRows = () => {
      const state = store.getState();
      const linkedList = messageData.MessageDataSelectors.selectMessageLinkedList(roomId)(state);
      return messageWindow.buildMessageRows({
        list: linkedList,
        anchor: messageWindow.findAnchor(linkedList, anchorId),
        messages: selectors.selectUnorderedMessages(roomId)(state),
        optimisticMessages: messageData.MessageDataSelectors.selectRoomOptimisticMessages(roomId)(state),
      });
    };
    // Newest first: [0] is the newest message in the rows and at(-1) the oldest.
    const getIds = () => getRows().messagesToDisplay.map(({ id }) => id);
    return {
      ...list,
      fetchKept: source.fetchKept,
      getRows,
      getIds,
      scrollUp() {
        // Position 4000 of 9000 lies well outside the edge threshold of 800, and 0 lies within it,
        // so the two events together make an arrival at the edge. The loops below repeat this for
        // page after page.
        for (const scroll of [4000, 0]) list.onScroll({ contentHeight: 800, scrollHeight: 9000, scroll });
      },
      close: () => store.dispatch(messageData.MessageDataActions.unsubscribe({ roomId })),
    };
  }
  const { Api } = require('../../backend/api') as typeof import('../../backend/api');
  const { UserActions } = require('../user') as typeof import('../user');
  return { Api, identity, store, openRoom, seeMessage, UserActions, ...messageData };
}

/**
 * The content also serves as optimisticId, by which a test can find the message again. What is in
 * "more" comes last and so replaces the defaults, such as the room 'site'.
 */
const write = (content: string, more: object = {}) =>
  ben.call('v69-addTextMessage', {
    roomId: 'site',
    optimisticId: content,
    text: [{ type: 'text', content }],
    ...more,
  });
/**
 * Four digits are enough for all of HISTORY, and let a test read the number back from the end of
 * the id: 7 gives old-0007.
 */
const idOf = (number: number) => `old-${String(number).padStart(4, '0')}`;

beforeAll(async () => {
  for (const method of ['log', 'warn', 'error'] as const) jest.spyOn(console, method).mockImplementation();
  backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'bridge' });
    make.makeUser({ id: 'ann', pools: { bridge: 'standard' } });
    make.makeUser({ id: 'ben', pools: { bridge: 'standard' } });
    make.makeUser({ id: 'support', superRole: 'administrator' });
    make.makeRoom({ id: 'site', poolId: 'bridge', memberIds: ['ann', 'ben'] });
    make.makeRoom({ id: 'new', poolId: 'bridge', memberIds: ['ann', 'ben'] });
    make.makeRoom({ id: 'long', poolId: 'bridge', memberIds: ['ann', 'ben'] });
    make.makeRoom({ id: 'busy', poolId: 'bridge', memberIds: ['ann', 'ben'] });
    make.makeMessages(
      'busy',
      Array.from({ length: 50 }, (_, number) => ({ id: `busy-${number + 100}`, senderId: 'ben' })),
    );
    make.makeRoom({ id: 'shift', poolId: 'bridge', memberIds: ['ann', 'ben'] });
    const shift = Array.from({ length: 130 }, (_, number) => ({ id: `shift-${number + 100}`, senderId: 'ben' }));
    // The second message is shift-101. With ann's reading set there, the 128 from shift-102 to
    // shift-229 are left unread.
    const [, message] = make.makeMessages('shift', shift);
    make.readRoom({ roomId: 'shift', userIds: ['ann'], message });
    make.makeMessages('site', [{ id: 'first', senderId: 'ben' }]);
    make.makeMessages(
      'long',
      Array.from({ length: HISTORY }, (_, number) => ({ id: idOf(number), senderId: 'ben' })),
    );
  });
  for (const userId of ['ann', 'ben', 'support']) await backEnd.createAccount({ userId });
  ben = await signIn(backEnd.url, await backEnd.customToken('ben'));
  support = await signIn(backEnd.url, await backEnd.customToken('support'));
  network = await startNetwork(backEnd.url);
  // Has to be set before startApp(), which loads the modules that read it. It names the network
  // and not the back end itself, or cutting the network would not touch the app.
  process.env.EXPO_PUBLIC_BACK_END = network.url;
  app = startApp();
  // Listens before the sign-in below, so that the change of identity reaches the store. The set-up
  // then waits for userAuth, and no test begins without a user.
  app.identity.onIdentityChange((userAuth) => {
    if (userAuth) app.store.dispatch(app.UserActions.userConnectedToFirebase({ userAuth }));
  });
  await app.identity.signInWithCustomToken(await backEnd.customToken('ann'));
  await until(() => app.store.getState().user.userAuth);
}, 120_000);
afterAll(async () => {
  await network.stop();
  await backEnd.stop();
});

test('what one writes, the other sees, and the writer learns that it was read', async () => {
  const site = app.openRoom('site');
  await site.startFromId();
  expect(site.getIds()).toEqual(['first']);
  await write('Hello');
  await write('The wall is wet', { answerTo: 'first' });
  await ben.call('v69-reactToMessage', { roomId: 'site', messageId: 'first', emoji: '👀' });
  // What follows closely on a change may come with it or after it.
  await eventually(() =>
    expect(site.getRows().messagesToDisplay).toMatchObject([
      { answerTo: 'first', isReply: true, text: [{ content: 'The wall is wet' }] },
      { text: [{ content: 'Hello' }] },
      { id: 'first', reactions: { ben: { emoji: '👀' } } },
    ]),
  );

  const [newest] = site.getRows().messagesToDisplay;
  if (newest) app.store.dispatch(app.seeMessage({ roomId: 'site', messageId: newest.id, createdAt: newest.createdAt }));
  // The read mark reaches the back end some time after the dispatch, so this asks again until it
  // names the newest message. The await in the condition lets the app go on working in between.
  while ((await backEnd.read('userRooms/site@ann'))?.lastReadMessageId !== newest?.id);

  await support.call('superadmin-definitivelyRemoveMessage', { messageId: newest?.id });
  await until(() => site.getIds().length === 2);
  site.close();
  await write('While she was away');
  const again = app.openRoom('site');
  // The message at which she left is gone.
  await again.startFromId(newest?.id);
  // These are 'first', 'Hello' and the one written while the room was closed. The removed message
  // must not come back.
  await until(() => again.getIds().length === 3);
  again.close();
});

test('a message comes while others go on reacting all the time', async () => {
  const site = app.openRoom('site');
  await site.startFromId();
  const messageId = site.getIds().at(-1);
  let isOver = false;
  // Calls itself after each round, so that one change follows another without a pause. Two
  // different emojis make each call a real change of the message.
  const react = async () => {
    for (const emoji of ['👀', '🎉']) await ben.call('v69-reactToMessage', { roomId: 'site', messageId, emoji });
    if (!isOver) await react();
  };
  const reactions = react();
  await new Promise((resolve) => setTimeout(resolve, 400));
  const count = site.getIds().length;
  await write('Amid the applause');
  await until(() => site.getIds().length > count);
  isOver = true;
  // Waits for the round still under way, so that no reaction from here falls into the next test.
  await reactions;
  site.close();
});

test("the user's own message stays in its row when the back end has stored it", async () => {
  const site = app.openRoom('site');
  await site.startFromId();
  const optimisticId = 'on-its-way';
  const text = [{ type: 'text', content: 'Mine' }] as const;
  // Until the back end has stored it, the message goes by its optimisticId, which therefore stands
  // in for the id as well.
  const own = makeMessage({ id: optimisticId, optimisticId, text, sendingStatus: 'sending' });
  const show = () => {
    const messages = { [optimisticId]: own };
    const payload = { roomId: 'site', messages, messageDocs: {}, shouldActAsNewMessage: false };
    app.store.dispatch(app.MessageDataStateActions.addMessages(payload));
  };
  // Gives false for a message that has no optimisticId, so the position in the array still matches
  // the row.
  const getKeys = () =>
    site.getRows().messagesToDisplay.map((message) => 'optimisticId' in message && message.optimisticId);
  show();
  expect(getKeys()[0]).toBe(optimisticId);
  await app.Api.addTextMessage({ roomId: 'site', optimisticId, text });
  // The local copy leaves the store once the stored message has arrived.
  await until(() => !app.store.getState().messageData.messages.site?.[optimisticId]);
  // As after a restart, when nobody knows yet that it has arrived.
  show();
  // Now the store holds the local copy again beside the stored message. As both carry the same
  // optimisticId they must share one row, still the newest.
  expect(getKeys().filter((key) => key === optimisticId)).toHaveLength(1);
  expect(getKeys()[0]).toBe(optimisticId);
  site.close();
});

test('a room in which nobody has written yet opens, and shows the first message', async () => {
  const room = app.openRoom('new');
  await room.startFromId(nullId);
  // With no messages both ends count as in view, so a loop that scrolls until firstChunkIsInView
  // would end at once here.
  expect(room.getRows()).toEqual({ messagesToDisplay: [], firstChunkIsInView: true, lastChunkIsInView: true });
  await write('First of all', { roomId: 'new' });
  await until(() => room.getIds().length === 1);
  room.close();
});

test('5,000 messages back, the conversation goes on without a gap up to its beginning, and from its end', async () => {
  const room = app.openRoom('long');
  // Meant for ids made by idOf. The last four characters of another id need not be a number, so
  // the numbers are read before anything new is written here.
  const getNumbers = () => room.getIds().map((id) => Number(id.slice(-4)));
  // Each number must be one less than the one before it, as in 230, 229, 228. An empty list would
  // pass too, which is why the ends are compared as well.
  const isWithoutGap = () => getNumbers().every((number, at, all) => at === 0 || number === (all[at - 1] ?? 0) - 1);
  const start = HISTORY - 5000;
  await room.startFromId(idOf(start));
  // Start is 200, so the rows reach from 170 to 230: thirty messages on either side of it.
  expect([getNumbers().at(-1), getNumbers()[0]]).toEqual([start - 30, start + 30]);
  while (!room.getRows().firstChunkIsInView) {
    room.scrollUp();
    await new Promise((resolve) => setTimeout(resolve, 5));
  }
  // The older pages were added down to 0, while the newer end stayed at 230.
  expect([getNumbers()[0], getNumbers().at(-1), isWithoutGap()]).toEqual([start + 30, 0, true]);

  // Without an id the list starts at the newest message, 5199. If rows from the earlier stretch of
  // 230 to 0 were shown along with these, the check for gaps would fail.
  await room.startFromId();
  expect([getNumbers()[0], isWithoutGap()]).toEqual([HISTORY - 1, true]);
  await write('The newest', { roomId: 'long' });
  // The test doesn't know the new message's id beforehand, and recognises it by its not beginning
  // with 'old'.
  await until(() => room.getRows().messagesToDisplay[0]?.senderId === 'ben' && !room.getIds()[0]?.startsWith('old'));
  room.close();
});

test('what comes right before the network goes is there without it', async () => {
  const { Firestore } = require('../../backend/documents') as typeof import('../../backend/documents');
  const { startOver } = require('platform/documents/session') as typeof import('platform/documents/session');
  const room = app.openRoom('busy');
  await room.startFromId();
  const texts = ['One', 'Two', 'Three'];
  // Searching the JSON works for a record as well as for an array. The result follows the order of
  // texts, not that of the messages, so it tells which are there and not how they are sorted.
  const findTexts = (messages: object) => texts.filter((text) => JSON.stringify(messages).includes(`"${text}"`));
  for (const text of texts) await write(text, { roomId: 'busy' });
  // The network may only be cut once all three are kept on the device, or the test would depend on
  // which came first.
  await eventually(async () => {
    const { messages } = await Firestore.fetchKeptMessages('busy', 3, 'ann');
    expect(findTexts(messages)).toEqual(texts);
  });
  // Until restore() nothing can come from the back end, so the rows have to do with what the app
  // already holds.
  network.cut();
  await startOver();
  await eventually(() => expect(findTexts(room.getRows().messagesToDisplay)).toEqual(texts));
  // The tests that follow use the same network.
  network.restore();
  room.close();
});

test('of many messages in a minute, those that the phone happens to have are never shown as neighbours', async () => {
  const { Firestore } = require('../../backend/documents') as typeof import('../../backend/documents');
  // Fetched singly and before the room is opened, so the device can hold this message without
  // those around it.
  await Firestore.fetchMessage('busy-103', 'ann');
  const room = app.openRoom('busy');
  const seen = new Set<string>();
  // Looks at the rows after every change of the store, not just at the end, since a wrong
  // neighbour might show for only a moment. As the newest come first, the id before busy-103 is
  // the next newer one. Were busy-103 itself on top, the string 'undefined' would be noted and the
  // test would fail.
  const stop = app.store.subscribe(() => {
    const ids = room.getIds();
    if (ids.includes('busy-103')) seen.add(String(ids[ids.indexOf('busy-103') - 1]));
  });
  await room.startFromId();
  while (!room.getRows().firstChunkIsInView) {
    room.scrollUp();
    await new Promise((resolve) => setTimeout(resolve, 5));
  }
  expect([...seen]).toEqual(['busy-104']);
  stop();
  room.close();
});

test('where one had stopped reading at a message that is gone for good, the conversation opens beside it', async () => {
  const goneId = idOf(3000);
  const room = app.openRoom('long');
  // Read before the removal, as the document is gone afterwards and seeMessage needs its time.
  const createdAt = (await backEnd.read(`messages-projection-2n/${goneId}`))?.createdAt as Date;
  app.store.dispatch(app.seeMessage({ roomId: 'long', messageId: goneId, createdAt }));
  await support.call('superadmin-definitivelyRemoveMessage', { messageId: goneId });
  await room.startFromId(goneId);
  // Thirty newer ones, 3001 to 3030, and 31 older ones, 2999 down to 2969: 61 rows, as many as
  // around a message that exists, with one more older message in place of the missing one.
  expect([room.getIds()[0], room.getIds().at(-1)]).toEqual([idOf(3030), idOf(2969)]);
  room.close();
});

test('what was changed in the middle of a room while it was closed is there when it opens again', async () => {
  const read = async () => {
    const room = app.openRoom('long');
    await room.startFromId(idOf(2500));
    // Ten newer than the start, and so well within the thirty loaded on that side.
    const message = room.getRows().messagesToDisplay.find(({ id }) => id === idOf(2510));
    room.close();
    // Gives what follows on closing a moment to run before the room is changed or opened again.
    await new Promise((resolve) => setTimeout(resolve, 10));
    return message;
  };
  expect(await read()).not.toHaveProperty('deletedAt', expect.any(Date));
  const path = `messages-projection-2n/${idOf(2510)}`;
  // Written straight into the back end while the room is closed, so the app can learn of it only
  // by opening the room again.
  await backEnd.write(path, { ...(await backEnd.read(path)), deletedAt: new Date(), updatedAt: new Date() });
  expect(await read()).toHaveProperty('deletedAt', expect.any(Date));
});

test('what comes while one reads far back follows without a gap, should the network go', async () => {
  const room = app.openRoom('long');
  await room.startFromId(idOf(2000));
  const texts = ['Monday', 'Tuesday', 'Wednesday'];
  for (const text of texts) await write(text, { roomId: 'long' });
  await eventually(async () => {
    // fetchKept returns runs of messages, the newest run last, and within a run the oldest come
    // first, contrary to the rows. If one of the three were cut off from the others by a gap, they
    // would not end the same run.
    const newest = (await room.fetchKept()).at(-1)?.slice(-3);
    expect(newest).toMatchObject(texts.map((optimisticId) => ({ optimisticId })));
  });
  room.close();
});

test('all that a shift has written comes onto the phone, also where a colleague has read it there before', async () => {
  const { noteWhole } = require('../messageWindow/keptOrder') as typeof import('../messageWindow/keptOrder');
  const { RoomCardStateActions } = require('../roomCard/actions') as typeof import('../roomCard/actions');
  const ids = Array.from({ length: 130 }, (_, number) => `shift-${number + 100}`);
  // One millisecond apart, so that the order by time is also the order of the ids.
  const made = ids.map((id, number) => makeMessage({ id, createdAt: new Date(1e12 + number) }));
  // Notes the order of all 130 as known on this phone, as the colleague's reading would have left
  // it.
  noteWhole('shift', Object.fromEntries(made.map((message) => [message.id, message])));
  const lastMessageInfo = { id: 'shift-229', senderId: 'ben', createdAt: new Date(), type: 'text', text: '' } as const;
  const roomCard = makeMemberCard('shift', { unread: true, lastMessageInfo });
  app.store.dispatch(RoomCardStateActions.setRoomCard({ roomId: 'shift', roomCard }));
  // Closed again without startFromId, so the list never asks for a page. The messages have to come
  // although nobody is reading the room.
  const room = app.openRoom('shift');
  room.close();
  await eventually(async () => {
    // It only comes while nobody waits for anything else.
    await new Promise((resolve) => setTimeout(resolve, 500));
    // The default covers the time when nothing is kept yet: the comparison then fails and is tried
    // again. In the end all 130 must lie in one run.
    const [run = []] = await room.fetchKept();
    expect(run.map(({ id }) => id)).toEqual(ids);
  }, 10_000);
});
