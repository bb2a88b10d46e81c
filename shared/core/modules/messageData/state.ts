/*
 * Holds the messages of each room, their order, their documents and the counts of what was sent or
 * came live. A message that the user sends is first filed under its optimistic id, then moves
 * between sending, error and optimistic, and leaves when addMessages brings the stored copy.
 * Incoming messages pass isKnown, so that a late page can't undo newer content. Most cases write
 * into Immer drafts; where rooms or lists are large, they read the plain state through original
 * instead. Signing out brings back the initial state.
 */
import { createReducer, type Draft, original } from '@reduxjs/toolkit';
import type { MessageDocument } from '../../backend/documents';
import type { Message, UserMessage } from '../../domain/message';
import { addUnknownMessages, MessageStateActions, reactToMessageFailed } from '../message/actions';
import { MessageHelper } from '../message/messageHelper';
import type { Messages } from '../message/order';
import { setMessageInputPartitions } from '../message/partitions';
import { LinkedListHelpers, type MessageLinkedList } from '../messageWindow/linkedList';
import {
  deleteOptimisticMessage,
  errorSendingMessage,
  retrySendingMessage,
  successSendingMessage,
} from '../sending/actions';
import { UserActions } from '../user/actions';
import { MessageDataStateActions } from './actions';
import type { MessageDataState } from './types';

const { hasGeolocatedAttachment, hasTextCapability, isPersisted, isUserMessage } = MessageHelper;

const initialState: MessageDataState = { messages: {}, linkedLists: {}, messageDocs: {}, messageIO: {} };
const noMessages: Messages = Object.freeze({});
const noList: MessageLinkedList = new Map();

/** Shown by this device until the stored copy arrives. */
const isUnconfirmed = (message: Message): message is UserMessage => isUserMessage(message) && !isPersisted(message);

/**
 * Whether the room holds the message already, or a newer version: a page may have been read before a change that came
 * live. Keeping what is known also keeps what the user has just changed, which the back end may not have heard of yet.
 */
function isKnown(message: Message, room: Messages): boolean {
  // Its id is the optimistic id, which the stored copy carries along. If that copy is here,
  // showing this one would double the message. Otherwise it isn't known, and adding it again
  // replaces the one in the room.
  if (isUnconfirmed(message)) {
    return Object.values(room).some(
      (stored) => isUserMessage(stored) && isPersisted(stored) && stored.optimisticId === message.id,
    );
  }
  const known = room[message.id];
  // Equal times count as known: with 10:05 in the room, versions of 10:00 and 10:05 are both left
  // out, and one of 10:06 gets in.
  return known !== undefined && known.updatedAt >= message.updatedAt;
}

/**
 * Returns the same list where none of the ids is in it. Otherwise it works on a copy, because the
 * list belongs to the state and must not change in place.
 */
function removeFromList(list: MessageLinkedList, ids: readonly string[]): MessageLinkedList {
  if (!ids.some((id) => list.has(id))) return list;
  const rest = new Map(list);
  for (const id of ids) LinkedListHelpers.deleteReference(rest, id);
  return rest;
}

type DraftState = Draft<MessageDataState>;

/**
 * Gives undefined for an unknown room, an unknown id or a log. The callers then leave the state as
 * it is, so an action that comes after its message has gone does no harm.
 */
function findUserMessage(state: DraftState, roomId: string, id: string): Draft<UserMessage> | undefined {
  const message = state.messages[roomId]?.[id];
  return message && isUserMessage(message) ? message : undefined;
}

/** One reaction for each user. Without an emoji, none. */
function react({ reactions }: Draft<UserMessage>, userId: string, emoji: string | undefined): void {
  if (emoji === undefined) delete reactions[userId];
  else reactions[userId] = { emoji, reactedAt: new Date() };
}

export const messageDataReducer = createReducer(initialState, (builder) => {
  builder
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState)

    .addCase(MessageDataStateActions.setLinkedList, (state, { payload: { roomId, linkedList } }) => {
      // Without a list the entry goes away, and the selector then returns its empty one.
      if (linkedList) state.linkedLists[roomId] = linkedList as Draft<MessageLinkedList>;
      else delete state.linkedLists[roomId];
    })

    .addCase(MessageDataStateActions.addLinkedList, (state, { payload: { roomId, linkedList, deletedIds = [] } }) => {
      // The plain Map from before this action, so that the helpers don't work through a draft.
      const stored = original(state)?.linkedLists[roomId] ?? noList;
      // Deleted messages have to leave before the new part is joined on.
      const list = LinkedListHelpers.insert(removeFromList(stored, deletedIds), linkedList);
      if (__DEV__) {
        LinkedListHelpers.checkSanity(list);
        LinkedListHelpers.checkBrokenLinks(list);
      }
      state.linkedLists[roomId] = list as Draft<MessageLinkedList>;
    })

    .addCase(MessageDataStateActions.addMessages, (state, { payload }) => {
      const { roomId, messageDocs, shouldActAsNewMessage, haveWaited = false } = payload;
      const messages = Object.values(payload.messages);
      // The room as it was before this action. Comparing with plain objects spares making a draft
      // of each message that is looked at.
      const known = original(state)?.messages[roomId] ?? noMessages;
      state.messages[roomId] ??= {};
      const room = state.messages[roomId];
      for (const message of messages) {
        const document = messageDocs[message.id];
        // The document is replaced even where the message itself is already known.
        if (document) state.messageDocs[message.id] = document as Draft<MessageDocument>;
        if (!isKnown(message, known)) room[message.id] = message as Draft<Message>;
        // Done also when the stored copy was known before, so that no unconfirmed twin stays
        // behind.
        if (isUserMessage(message) && isPersisted(message) && message.optimisticId) delete room[message.optimisticId];
      }

      // A new object for each room, since the counts are added to in place.
      const io = state.messageIO[roomId] ?? { sent: 0, persisted: 0 };
      // One message on its way adds 1 to sent, or nothing if haveWaited is set. A single stored
      // message or log in the batch turns it into the other case: then the whole length goes to
      // persisted, but only if it acts as new.
      if (messages.every(isUnconfirmed)) io.sent += haveWaited ? 0 : messages.length;
      else if (shouldActAsNewMessage) io.persisted += messages.length;
      state.messageIO[roomId] = io;
    })

    .addCase(addUnknownMessages, (state, { payload: { roomId, messages } }) => {
      // Unlike addMessages, this neither removes the unconfirmed message nor touches the counts:
      // what was only looked up may lie outside the part of the conversation that is shown.
      const known = original(state)?.messages[roomId] ?? noMessages;
      state.messages[roomId] ??= {};
      const room = state.messages[roomId];
      for (const message of Object.values(messages)) {
        if (!isKnown(message, known)) room[message.id] = message as Draft<Message>;
      }
    })

    .addCase(errorSendingMessage, (state, { payload: { roomId, optimisticId } }) => {
      const message = findUserMessage(state, roomId, optimisticId);
      if (message) message.sendingStatus = 'error';
    })
    .addCase(retrySendingMessage, (state, { payload: { roomId, optimisticId } }) => {
      const message = findUserMessage(state, roomId, optimisticId);
      // Needed before a later success is accepted, since that one passes over any other status.
      if (message) message.sendingStatus = 'sending';
    })
    .addCase(deleteOptimisticMessage, (state, { payload: { roomId, optimisticId } }) => {
      // Does nothing if the room or the message isn't there.
      delete state.messages[roomId]?.[optimisticId];
    })
    .addCase(successSendingMessage, (draft, { payload: { roomId, optimisticId } }) => {
      // Hundreds may come in a row, and each would make a draft of a room with thousands of messages.
      const state = original(draft) as MessageDataState;
      const room = state.messages[roomId];
      const message = room?.[optimisticId];
      // After an error, or once accepted, a success changes nothing. Returning undefined with an
      // untouched draft keeps the same state object.
      if (!message || !isUserMessage(message) || message.sendingStatus !== 'sending') return undefined;
      // The time becomes that of acceptance, by which the accepted messages are then sorted.
      const sent: UserMessage = { ...message, sendingStatus: 'optimistic', createdAt: new Date() };
      // Writing to an existing key keeps its place, so messages accepted in the same millisecond
      // stay in the order in which they were added. The draft itself must stay untouched, as Immer
      // refuses a changed draft together with a returned state.
      const changedRoom = Object.freeze({ ...room, [optimisticId]: sent });
      // What is frozen isn't looked through for drafts.
      return Object.freeze({ ...state, messages: { ...state.messages, [roomId]: changedRoom } });
    })

    .addCase(reactToMessageFailed, (state, { payload: { roomId, messageId, userId, lastEmoji } }) => {
      const message = findUserMessage(state, roomId, messageId);
      // Without lastEmoji there was no reaction before, so the refused one is removed.
      if (message) react(message, userId, lastEmoji);
    })
    .addCase(MessageStateActions.reactToMessageOptimistic, (state, { payload }) => {
      const { roomId, messageId, userId, emoji } = payload;
      const message = findUserMessage(state, roomId, messageId);
      if (!message) return;
      // With 👍 in place, 👍 again removes it, while 🎉 replaces it.
      react(message, userId, message.reactions[userId]?.emoji === emoji ? undefined : emoji);
    })
    .addCase(MessageStateActions.setAttachmentGeolocation, (state, { payload: { roomId, messageId, geolocation } }) => {
      const message = state.messages[roomId]?.[messageId];
      // A message of another kind, or one whose attachment is missing, stays as it is.
      if (!hasGeolocatedAttachment(message) || !message.attachment) return;
      message.attachment.geolocation = geolocation;
    })
    .addCase(MessageStateActions.editMessageText, (state, { payload: { roomId, messageId, text } }) => {
      const message = state.messages[roomId]?.[messageId];
      if (!hasTextCapability(message)) return;
      // The result isn't used, so the helper has to write the text into the draft it is given.
      setMessageInputPartitions(message, text);
    });
});
