/*
 * Runs the message sagas against a real store with its reducers, while the back end, the documents
 * and the translations are replaced by mocks. Tests dispatch actions, let the sagas settle, and
 * then look at the recorded calls and the state. The store is shared by all tests and only the
 * alert and the mocked answer are reset between them, so messages, selections and the queue carry
 * over, and the order of the tests matters.
 */
import 'fake-indexeddb/auto';
import type { UnknownAction } from '@reduxjs/toolkit';
import { identity } from 'platform/identity';
import { takeEvery } from 'typed-redux-saga';
import { NetworkError } from '../../../backend/errors';
import type { Message } from '../../../domain/message';
import type { Room, UserRoom } from '../../../domain/room';
import { navigationService } from '../../../runtime/navigationService';
import { getStore, injectReducer, injectSaga } from '../../../runtime/store';
import type { AlertSlice } from '../../alert';
import { alertReducers, hideAlert } from '../../alert';
import { updateNetworkState } from '../../app/actions';
import { appReducers } from '../../app/state';
import { MessageDataStateActions } from '../../messageData/actions';
import { messageDataReducer } from '../../messageData/state';
import type { MessageDataSlice } from '../../messageData/types';
import { MiniMediaStateActions } from '../../miniMedia/actions';
import { offlineMessageReducers } from '../../offlineMessage/state';
import type { OfflineMessageSlice } from '../../offlineMessage/types';
import { poolReducers } from '../../pool/state';
import { removeMessageRequest, seeMessage, setRoom } from '../../room/actions';
import { selectRoomUserHistory } from '../../room/selectors';
import { roomReducers } from '../../room/state';
import type { RoomSlice } from '../../room/types';
import { UserActions } from '../../user/actions';
import { userReducers } from '../../user/state';
import * as actions from '../actions';
import { selectMessageSelection } from '../selectors';
import { messageReducers } from '../state';
import { byId, makeFileMessage, makeMessage } from '../testMessages';
import type { MessageSlice } from '../types';
import { messageSagas, removeMessage } from '.';
import { acknowledgeReadingMessageSaga } from './acknowledgement';

type State = AlertSlice & MessageSlice & MessageDataSlice & OfflineMessageSlice & RoomSlice;

/**
 * The prefix "mock" is needed: Jest moves jest.mock above the other code and lets its factories
 * refer only to outside variables that are named so.
 */
const mockCalls: [name: string, payload: object][] = [];
let mockAnswer: (name: string, payload: object) => unknown = () => undefined;
jest.mock('../../../backend/api', () => {
  const call = (name: string) => async (payload: object) => {
    mockCalls.push([name, payload]);
    return mockAnswer(name, payload);
  };
  // Answers to whatever method name is asked for, so a new endpoint needs no entry here. The name
  // ends up in the recorded call.
  return { Api: new Proxy({}, { get: (_, name: string) => call(name) }) };
});
const mockStored: Record<string, Message> = {};
/**
 * Leaves out ids that aren't stored instead of failing, which is how a test makes a message that
 * no longer exists.
 */
const mockRead = jest.fn(async (ids: readonly string[]) =>
  Object.fromEntries(ids.flatMap((id) => (mockStored[id] ? [[id, mockStored[id]]] : []))),
);
// Wrapped in a function so that mockRead is looked up at the call. The factory runs while the
// imports are loaded, before that constant has its value.
jest.mock('../../../backend/documents', () => ({
  Firestore: { getUnknownMessages: (ids: readonly string[]) => mockRead(ids) },
}));
// Texts come back as their keys, so the alerts below are compared with keys.
jest.mock('../../../localisation', () => ({ i18n: { t: (key: string) => key } }));

const store = getStore<State>();
const { dispatch } = store;
/**
 * Twenty turns of the event loop let chains of promises and sagas run out. Timers with a real
 * delay aren't waited for; tests that depend on them wait by themselves.
 */
const settle = async () => {
  for (let turn = 0; turn < 20; turn += 1) await new Promise((resolve) => setImmediate(resolve));
};
const lastMessage = { id: 'last' } as Room['lastMessage'];
const enterRoom = (roomId: string, history?: Partial<UserRoom>) =>
  dispatch(
    setRoom({
      room: { id: roomId, lastMessage } as Room,
      userHistory: history && ({ id: roomId, ...history } as UserRoom),
    }),
  );
const add = (roomId: string, ...messages: readonly Message[]) =>
  dispatch(
    MessageDataStateActions.addMessages({
      roomId,
      messages: byId(...messages),
      messageDocs: {},
      shouldActAsNewMessage: true,
    }),
  );
/**
 * Forgets earlier calls, settles after each step and returns a snapshot. Calls that arrive later
 * are found in mockCalls only. A payload with a messageId is shortened to that id, to keep the
 * expectations readable.
 */
async function callsOf(...steps: readonly (() => unknown)[]) {
  mockCalls.length = 0;
  for (const step of steps) {
    step();
    await settle();
  }
  return mockCalls.map(([name, payload]) => [name, 'messageId' in payload ? payload.messageId : payload]);
}

beforeAll(async () => {
  // Several tests provoke failures that the sagas log; this keeps them out of the output.
  for (const method of ['error', 'warn', 'assert'] as const) jest.spyOn(console, method).mockImplementation();
  const reducers = {
    alert: alertReducers,
    app: appReducers,
    message: messageReducers,
    messageData: messageDataReducer,
    offlineMessage: offlineMessageReducers,
    pool: poolReducers,
    room: roomReducers,
    user: userReducers,
  };
  for (const [key, reducer] of Object.entries(reducers)) injectReducer(key, reducer);
  injectSaga(messageSagas);
  // messageSagas doesn't bind removeMessage, so the tests about removal need this watcher.
  injectSaga(function* () {
    yield* takeEvery(removeMessageRequest, removeMessage);
  });
  dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid: 'ann', email: null, phoneNumber: null } }));
  await settle();
});
beforeEach(() => {
  mockAnswer = () => undefined;
  dispatch(hideAlert());
});

describe('reading', () => {
  const see = ({ id, roomId, createdAt }: Message) => dispatch(seeMessage({ roomId, messageId: id, createdAt }));
  const told = (...messages: readonly Message[]) => messages.map(({ id }) => ['acknowledgeReading', id]);

  test('is told when a message was seen, not when it arrives, and not message by message', async () => {
    const [first, second, third] = [makeMessage(), makeMessage(), makeMessage()];
    enterRoom('site', { isMarkedUnread: true });
    // The first is told at once. The third and second are seen right after it and wait: the first
    // 400 ms bring no further call, the next 400 ms bring a single one for the third. Seeing the
    // second last doesn't move the reading back.
    const calls = await callsOf(
      () => add('site', first, second, third),
      () => see(first),
      () => see(third),
      () => see(second),
      () => new Promise((resolve) => setTimeout(resolve, 400)),
    );
    await new Promise((resolve) => setTimeout(resolve, 400));
    // The snapshot holds the first call, while mockCalls has gone on collecting during the second
    // wait.
    expect(calls).toEqual(told(first));
    expect(mockCalls).toHaveLength(2);
    expect(mockCalls[1]?.[1]).toMatchObject({ messageId: third.id });
  });

  test('without network is told once there is one, and by nobody else', async () => {
    const [earlier, later] = [makeMessage({ roomId: 'cellar' }), makeMessage({ roomId: 'cellar' })];
    const connect = () => dispatch(updateNetworkState({ isInternetReachable: true, networkType: 'cellular' }));
    const signIn = (uid: string) => {
      dispatch(UserActions.userDisconnectedFromFirebase());
      dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid, email: null, phoneNumber: null } }));
      enterRoom('cellar', {});
    };
    enterRoom('cellar', {});
    mockAnswer = () => {
      throw new NetworkError('offline', { path: '', elapsedDurationMs: 0, cause: undefined });
    };
    see(later);
    await settle();
    mockAnswer = () => undefined;
    // Ben comes online on the same phone and only his own reading is told. Ann's, which failed
    // before, stays back until she has signed in again.
    expect(
      await callsOf(
        () => signIn('ben'),
        connect,
        () => see(earlier),
      ),
    ).toEqual(told(earlier));
    expect(await callsOf(() => signIn('ann'), connect)).toEqual(told(later));
  });

  test('without network is remembered and told after a restart, too', async () => {
    const message = makeMessage({ roomId: 'tunnel' });
    enterRoom('tunnel', {});
    mockAnswer = () => {
      throw new NetworkError('offline', { path: '', elapsedDurationMs: 0, cause: undefined });
    };
    see(message);
    await settle();
    enterRoom('tunnel');
    // The history that arrives says that nothing was read since 1970, yet the reading that
    // couldn't be told still counts in the state.
    enterRoom('tunnel', { lastReadMessageCreatedAt: new Date(0) });
    expect(selectRoomUserHistory('tunnel')(store.getState())).toMatchObject({ lastReadMessageId: message.id });
    await settle();
    mockAnswer = () => undefined;
    // A further acknowledgement saga on the same store plays the restart: it has to find what was
    // left untold by itself, as no message is seen again.
    const restart = () => injectSaga(() => acknowledgeReadingMessageSaga());
    expect(await callsOf(restart)).toEqual(told(message));
    // By now there is nothing left to tell.
    expect(await callsOf(restart)).toEqual([]);
  });

  test('is nothing to tell for somebody who only looks in', async () => {
    // Without a user history for the room, seeing a message causes no call.
    enterRoom('yard');
    expect(await callsOf(() => see(makeMessage({ roomId: 'yard' })))).toEqual([]);
  });
});

describe('what the user changes shows at once and goes back when the back end refuses', () => {
  const place = { coords: { latitude: 1, longitude: 2 } };
  const refuse = () => {
    throw new Error('refused');
  };
  const photo = makeFileMessage('image', { id: 'photo', reactions: { ann: { emoji: '👍', reactedAt: new Date(0) } } });
  const reference = { roomId: 'site', messageId: 'photo' };

  // Ann already has 👍 on the photo. The same emoji therefore takes it back, with no reactToMessage
  // before it because the back end is known to have it; another emoji replaces it with one call.
  test.each<[UnknownAction, string, string]>([
    [actions.reactToMessage({ ...reference, emoji: '👍' }), 'unreactToMessage', 'errorServer'],
    [actions.reactToMessage({ ...reference, emoji: '🎉' }), 'reactToMessage', 'errorServer'],
    [
      actions.MessageActions.updateAttachmentGeolocation({ ...reference, geolocation: place }),
      'updateMessageAttachmentGeolocation',
      'updateGeolocationFailed',
    ],
  ])('%j', async (action, name, title) => {
    const read = () => {
      const message = store.getState().messageData.messages.site?.photo;
      return message?.type === 'image' && [message.reactions.ann?.emoji, message.attachment?.geolocation];
    };
    dispatch(UserActions.userDisconnectedFromFirebase());
    dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid: 'ann', email: null, phoneNumber: null } }));
    add('site', photo);
    const before = read();
    mockAnswer = refuse;
    const calls = await callsOf(() => {
      dispatch(action);
      // Checked within the step, straight after the dispatch, so no answer can have come yet: the
      // change has to be visible by then.
      expect(read()).not.toEqual(before);
    });
    expect(calls).toEqual([[name, 'photo']]);
    expect(read()).toEqual(before);
    expect(store.getState().alert).toMatchObject({ type: 'error', title });
  });

  test('but not behind what has come in the meantime', async () => {
    const reactions = { ben: { emoji: '👀', reactedAt: new Date(0) } };
    const newer = makeFileMessage('image', { ...photo, reactions, updatedAt: new Date(photo.updatedAt.getTime() + 1) });
    // The newer message arrives while the request is under way, and then the request is refused.
    // Going back blindly would give Ann her 👍 again, although the newer message has only Ben's
    // reaction.
    mockAnswer = () => {
      add('site', newer);
      refuse();
    };
    add('site', photo);
    await callsOf(() => dispatch(actions.reactToMessage({ ...reference, emoji: '👍' })));
    expect(store.getState().messageData.messages.site?.photo).toEqual(newer);
  });

  test('is sent in the order in which it was done', async () => {
    const answers: (() => void)[] = [];
    // Keeps each request open until the test resolves it, so the test decides when the next one
    // may leave.
    mockAnswer = () => new Promise<void>((resolve) => answers.push(resolve));
    const react = () => dispatch(actions.reactToMessage({ ...reference, emoji: '🎉' }));
    // The second tap takes the emoji back, but its request waits for the first answer, so only one
    // call is seen.
    expect(await callsOf(react, react)).toEqual([['reactToMessage', 'photo']]);
    // The third tap joins the queue, and answering the first request releases the second. By then
    // 🎉 is known to have arrived, so unreactToMessage goes out alone.
    expect(await callsOf(react, () => answers[0]?.())).toEqual([['unreactToMessage', 'photo']]);
    // The next user of the phone has not reacted to anything.
    const identityOfBen = jest.spyOn(identity, 'currentIdentity').mockReturnValue({ uid: 'ben' } as never);
    expect(await callsOf(() => answers[1]?.())).toEqual([]);
    identityOfBen.mockRestore();
  });

  test('an emoji that is taken back before it has arrived leaves none behind, not even the one before it', async () => {
    let stored: string | undefined = '👍';
    let isLost = true;
    mockAnswer = (name, payload) => {
      if (isLost) throw new NetworkError('lost', { path: '', elapsedDurationMs: 0, cause: undefined });
      const { emoji } = payload as { emoji: string };
      // Behaves like a back end that holds one emoji per user and takes back only the one it has.
      if (name === 'reactToMessage') stored = emoji;
      else if (stored === emoji) stored = undefined;
    };
    dispatch(UserActions.userDisconnectedFromFirebase());
    dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid: 'ann', email: null, phoneNumber: null } }));
    add('site', photo);
    const react = () => dispatch(actions.reactToMessage({ ...reference, emoji: '🎉' }));
    await callsOf(react);
    isLost = false;
    // 🎉 never arrived, so it is sent once more before it is taken back: stored goes from 👍 to 🎉 to
    // undefined. Taking back 🎉 alone would have left 👍 in place.
    await callsOf(react);
    await new Promise((resolve) => setTimeout(resolve, 1_500));
    expect(stored).toBeUndefined();
  });

  test('a removal that did not succeed is told', async () => {
    // The request itself succeeds here; it is the answer's success flag that has to be turned into
    // a failure.
    mockAnswer = () => ({ data: { success: false, message: 'too old' } });
    await callsOf(() => dispatch(removeMessageRequest({ messageId: 'photo' })));
    expect(store.getState().alert).toMatchObject({ title: 'errorRemovingMessage' });
  });

  test('whoever cannot remove a message for want of a network is told so', async () => {
    const setOnline = (isInternetReachable: boolean) =>
      dispatch(updateNetworkState({ isInternetReachable, networkType: '4g' }));
    setOnline(false);
    expect(await callsOf(() => dispatch(removeMessageRequest({ messageId: 'photo' })))).toEqual([]);
    // Goes back online before the alert is checked, since the tests that follow use the same
    // store.
    setOnline(true);
    const told = { title: 'errorRemovingMessage', message: 'offlineDefaultMessage' };
    expect(store.getState().alert).toMatchObject(told);
  });
});

test('messages asked for by their ids are read ten at a time, and not again while they are on their way', async () => {
  const messages = Array.from({ length: 12 }, (_, index) => makeMessage({ id: `wanted-${index}` }));
  // The first message isn't stored, so twelve ids are asked for and eleven messages found.
  Object.assign(mockStored, byId(...messages.slice(1)));
  const messageIds = messages.map(({ id }) => id);
  dispatch(actions.setReplyingSourceMessage('site', 'any'));
  mockRead.mockClear();
  dispatch(actions.fetchUnknownMessages({ roomId: 'site', messageIds }));
  dispatch(actions.fetchUnknownMessages({ roomId: 'site', messageIds }));
  await settle();
  // Two requests for the same twelve ids lead to one read of ten and one of two. The second
  // request finds them all marked as loading.
  expect(mockRead.mock.calls.map(([ids]) => ids.length)).toEqual([10, 2]);
  expect(store.getState().messageData.messages.site).toMatchObject(byId(...messages.slice(1)));
  // The id that brought no message must not stay marked as loading either.
  expect(store.getState().message.rooms.site?.loadingStates).toEqual({});
});

describe('forwarding', () => {
  const [older, newer, unloaded] = [makeMessage(), makeMessage(), makeMessage()];
  const forward = async (messages: readonly Message[]) => {
    const messageIds = messages.map(({ id }) => id);
    const selection = { selectionType: 'forward', selectionSource: 'photoGallery', selectState: true } as const;
    // Clears what an earlier test left selected, or it would be forwarded along.
    dispatch(actions.deselectMessage({ roomId: 'site', all: true }));
    dispatch(actions.toggleSelectMessages({ roomId: 'site', messageIds, ...selection }));
    dispatch(actions.forwardMessageSelection({ roomId: 'site', destRoomId: 'yard', preserveCaptions: true }));
    await settle();
    return selectMessageSelection('site')(store.getState());
  };

  test('takes the selected messages in the order in which they were written, also those that have to be read', async () => {
    const navigate = jest.spyOn(navigationService, 'afterForwardingMessageTo').mockImplementation();
    add('site', older, newer);
    mockStored[unloaded.id] = unloaded;
    // Selected in the order unloaded, newer, older, and queued as older, newer, unloaded. Only the
    // first of these has to be read from the mocked documents.
    expect(await forward([unloaded, newer, older])).toEqual({ selectionType: 'forward', selection: {} });
    const { queue } = store.getState().offlineMessage;
    expect(queue.map((message) => message.type === 'forwarded' && message.initialMessage.id)).toEqual(
      [older, newer, unloaded].map(({ id }) => id),
    );
    expect(queue[0]).toMatchObject({ roomId: 'yard', initialRoomId: 'site', senderId: 'ann' });
    expect(navigate).toHaveBeenCalledWith('yard');
  });

  test('what is selected follows the conversation: waiting messages leave, and colleagues remove theirs', () => {
    const waiting = makeMessage({ id: 'phone-1', optimisticId: 'phone-1', sendingStatus: 'optimistic' });
    const [kept, removed, erased] = [makeMessage(), makeMessage(), makeMessage()];
    const messageIds = [waiting, kept, removed, erased].map(({ id }) => id);
    const selection = { selectionType: 'forward', selectionSource: 'conversation', selectState: true } as const;
    const selected = () => selectMessageSelection('site')(store.getState());
    const remove = (message: typeof kept) => add('site', { ...message, deletedAt: new Date(), updatedAt: new Date() });
    dispatch(actions.toggleSelectMessages({ roomId: 'site', messageIds, ...selection }));
    // The sent message carries the optimistic id of the waiting one, so its id takes the place of
    // phone-1 in the selection.
    add('site', makeMessage({ id: 'sent', optimisticId: 'phone-1' }));
    remove(removed);
    const deletedIds = [erased.id];
    // Erased messages are named only by their id here, while removed ones come back with
    // deletedAt. Both have to leave the selection.
    dispatch(MessageDataStateActions.addLinkedList({ roomId: 'site', linkedList: new Map(), deletedIds }));
    expect(Object.keys(selected().selection).sort()).toEqual([kept.id, 'sent'].sort());
    remove(kept);
    remove(makeMessage({ id: 'sent' }));
    expect(selected()).toEqual({ selectionType: 'forward', selection: {} });
  });

  test('what is selected in a gallery leaves with its photo, also where the conversation was never read', () => {
    const photo = (messageId: string) => ({ messageId, type: 'image', createdAt: new Date() }) as never;
    const arrive = (medias: never[]) => dispatch(MiniMediaStateActions.set({ roomId: 'site', medias }));
    const select = (selectionSource: 'photoGallery' | 'conversation') => {
      const messageIds = ['wall', 'roof'];
      const selection = { selectionType: 'notDefined', selectionSource, selectState: true } as const;
      dispatch(actions.toggleSelectMessages({ roomId: 'site', messageIds, ...selection }));
    };
    const selected = () => Object.keys(selectMessageSelection('site')(store.getState()).selection);
    select('photoGallery');
    // The gallery now holds only the wall, so the roof is no longer selected.
    arrive([photo('wall')]);
    expect(selected()).toEqual(['wall']);
    select('conversation');
    // An empty gallery takes nothing away from a selection that was made in the conversation.
    arrive([]);
    expect(selected()).toEqual(['wall', 'roof']);
  });

  test('is all or nothing, and can be tried again', async () => {
    const { length } = store.getState().offlineMessage.queue;
    // The message "gone" is neither in the store nor among the documents. One message is found for
    // two ids, so the older one isn't queued either and both stay selected.
    const { selection, selectionType, status } = await forward([older, makeMessage({ id: 'gone' })]);
    expect(Object.keys(selection)).toEqual([older.id, 'gone']);
    // Else the gallery would no longer say what can be done with them.
    expect([selectionType, status]).toEqual(['notDefined', undefined]);
    expect(store.getState().offlineMessage.queue).toHaveLength(length);
    expect(store.getState().alert).toMatchObject({ title: 'forwardMessagesError' });
  });
});
