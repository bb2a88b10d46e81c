/*
 * Checks the reducer for messages by running lists of actions through it from the initial state,
 * and reads the outcome from the state or through the selectors. All tests use one room. The cases
 * cover how a stored copy meets its unconfirmed message, which version wins, what is counted, how
 * sending goes on, and what reactions and edits change.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import type { Message } from '../../domain/message';
import { addUnknownMessages, MessageStateActions, reactToMessageFailed } from '../message/actions';
import { byId, makeFileMessage, makeLog, makeMessage } from '../message/testMessages';
import {
  deleteOptimisticMessage,
  errorSendingMessage,
  retrySendingMessage,
  successSendingMessage,
} from '../sending/actions';
import { UserActions } from '../user/actions';
import { MessageDataStateActions } from './actions';
import { selectMessagesReceived, selectRoomOptimisticMessages } from './selectors';
import { messageDataReducer } from './state';

const roomId = 'site';
/**
 * By default the messages come like a loaded page, which isn't counted as news.
 */
const add = (messages: readonly Message[], shouldActAsNewMessage = false) =>
  MessageDataStateActions.addMessages({ roomId, messages: byId(...messages), messageDocs: {}, shouldActAsNewMessage });
/**
 * An undefined state and an action that no case handles yield the initial state.
 */
const reduce = (...actions: readonly UnknownAction[]) =>
  actions.reduce(messageDataReducer, messageDataReducer(undefined, { type: 'start' }));
const messagesAfter = (...actions: readonly UnknownAction[]) => reduce(...actions).messages[roomId] ?? {};

/**
 * An unconfirmed message is filed under its optimistic id. The stored copy has an id of its own
 * and points back through optimisticId.
 */
const sending = makeMessage({ id: 'mine', optimisticId: 'mine', sendingStatus: 'sending' });
const stored = makeMessage({ id: 'stored', optimisticId: 'mine' });

test.each([
  ['the stored copy takes the place of an unconfirmed message', [add([sending]), add([stored])], ['stored']],
  ['an unconfirmed message whose copy is here already is not shown', [add([stored]), add([sending])], ['stored']],
  [
    'a copy that was only looked up leaves it in the conversation',
    [add([sending]), addUnknownMessages({ roomId, messages: byId(stored), initialMessageIds: ['stored'] })],
    ['mine', 'stored'],
  ],
  ['nothing is left after the sign-out', [add([stored]), UserActions.userDisconnectedFromFirebase()], []],
])('%s', (_case, actions, ids) => {
  // Keys come in the order in which they were added, so this also checks that mine stays before
  // stored.
  expect(Object.keys(messagesAfter(...actions))).toEqual(ids);
});

test('an older version neither replaces a newer one nor what the user has just changed', () => {
  const at = (minute: number) => new Date(Date.UTC(2026, 0, 1, 10, minute));
  // Both were created at 10:00; the second was changed at 10:05.
  const [old, edited] = [0, 5].map((minute) => makeMessage({ id: 'a', createdAt: at(0), updatedAt: at(minute) }));
  if (!old || !edited) throw new Error();
  // The very same object must remain, not merely an equal one.
  expect(messagesAfter(add([edited]), add([old])).a).toBe(edited);

  const text = [{ type: 'text', content: 'Changed' }] as const;
  const edit = MessageStateActions.editMessageText({ roomId, messageId: 'a', text });
  // An equal updatedAt is enough to count as known, so reading the old version again leaves the
  // user's text alone.
  expect(messagesAfter(add([old]), edit, add([old])).a).toMatchObject({ text });
  // A version that is five minutes newer does replace what the user changed.
  expect(messagesAfter(add([old]), edit, add([edited])).a).toBe(edited);
});

// A log is no user message, so a batch with one in it never counts as sent. An empty batch counts
// as sent, but adds 0.
test.each([
  ['the user sends', [sending], true, { sent: 1, persisted: 0 }],
  ['a page is loaded', [stored, makeLog()], false, { sent: 0, persisted: 0 }],
  ['messages arrive live', [stored, makeLog()], true, { sent: 0, persisted: 2 }],
  ['nothing comes', [], true, { sent: 0, persisted: 0 }],
])('counted when %s', (_case, messages, isLive, expected) => {
  expect(selectMessagesReceived(roomId)({ messageData: reduce(add(messages, isLive)) })).toEqual(expected);
});

test('of the messages on their way, those that failed come first', () => {
  const names = ['waits', 'accepted', 'failed', 'refused', 'dropped'];
  const reference = (optimisticId: string) => ({ roomId, optimisticId });
  // Each name takes another path: failed hears of a success too late, waits fails and is tried
  // again, dropped is deleted, and unknown was never added, so its error changes nothing.
  const state = reduce(
    add(names.map((id) => makeMessage({ id, optimisticId: id, sendingStatus: 'sending' }))),
    successSendingMessage(reference('accepted')),
    errorSendingMessage(reference('failed')),
    successSendingMessage(reference('failed')),
    errorSendingMessage(reference('refused')),
    errorSendingMessage(reference('waits')),
    retrySendingMessage(reference('waits')),
    deleteOptimisticMessage(reference('dropped')),
    errorSendingMessage(reference('unknown')),
  );
  const messages = selectRoomOptimisticMessages(roomId)({ messageData: state });
  // Status decides first: error, then optimistic, then sending. Failed and refused share a status
  // and stay in the order in which they were added.
  expect(messages.map(({ id, sendingStatus }) => [id, sendingStatus])).toEqual([
    ['failed', 'error'],
    ['refused', 'error'],
    ['accepted', 'optimistic'],
    ['waits', 'sending'],
  ]);
});

test('messages that are accepted at one moment stay in the order in which they were written', () => {
  // The clock stands still, so all four get the same createdAt when they are accepted.
  jest.useFakeTimers();
  // Not in alphabetical order, so that sorting by id would be noticed.
  const ids = ['c', 'a', 'd', 'b'];
  const written = ids.map((id) => makeMessage({ id, optimisticId: id, sendingStatus: 'sending' }));
  const state = reduce(add(written), ...ids.map((optimisticId) => successSendingMessage({ roomId, optimisticId })));
  jest.useRealTimers();
  const messages = selectRoomOptimisticMessages(roomId)({ messageData: state });
  expect(messages.map(({ id }) => id)).toEqual(ids);
});

test('a reaction toggles, and comes back when the back end refuses', () => {
  const react = (emoji: string) =>
    MessageStateActions.reactToMessageOptimistic({ roomId, messageId: 'stored', emoji, userId: 'ann' });
  // The reducer restores lastEmoji, the reaction from before the attempt. It doesn't read emoji
  // here.
  const fail = (lastEmoji?: string) =>
    reactToMessageFailed({ roomId, messageId: 'stored', emoji: '👍', userId: 'ann', lastEmoji });
  const reactionAfter = (...actions: readonly UnknownAction[]) => {
    const message = messagesAfter(add([stored]), ...actions).stored;
    // A missing message or one without reactions gives "none", so undefined can only mean that ann
    // has no reaction.
    return message && 'reactions' in message ? message.reactions.ann?.emoji : 'none';
  };
  expect(reactionAfter(react('👍'))).toBe('👍');
  expect(reactionAfter(react('👍'), react('🎉'))).toBe('🎉');
  // The same emoji a second time takes the reaction away.
  expect(reactionAfter(react('👍'), react('👍'))).toBeUndefined();
  expect(reactionAfter(react('👍'), fail())).toBeUndefined();
  // 👍 takes the place of 🎉, and the refusal brings 🎉 back.
  expect(reactionAfter(react('🎉'), react('👍'), fail('🎉'))).toBe('🎉');
});

test('each kind of message has its own words, and only pictures have a place', () => {
  const text = [{ type: 'text', content: 'Changed' }] as const;
  const geolocation = { coords: { latitude: 1, longitude: 2 } };
  const kinds = [makeFileMessage('image'), makeFileMessage('audio'), makeFileMessage('document'), makeLog()];
  // Every kind gets both changes, also those that have to ignore them.
  const changes = kinds.flatMap(({ id }) => [
    MessageStateActions.editMessageText({ roomId, messageId: id, text }),
    MessageStateActions.setAttachmentGeolocation({ roomId, messageId: id, geolocation }),
  ]);
  const [image, audio, document, log] = Object.values(messagesAfter(add(kinds), ...changes));
  expect(image).toMatchObject({ attachment: { caption: text, geolocation } });
  expect(audio).toMatchObject({ attachment: { transcription: text } });
  // The document and the log come out as they went in.
  expect([document, log]).toEqual(kinds.slice(2));
});
