/*
 * Reads messages, their order, their documents and the counts of what came out of the messageData
 * slice. Selectors for one room are made by memoized functions: the same room id gives the same
 * selector, so its cache outlasts a render. Where a room has nothing, they return one shared
 * constant, so that the result stays equal by reference and nothing that compares it sees a
 * change.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { shallowEqual } from 'react-redux';
import type { Message, UserMessage } from '../../domain/message';
import { MessageHelper } from '../message/messageHelper';
import type { Messages } from '../message/order';
import type { MessageLinkedList } from '../messageWindow/linkedList';
import type { MessageDataSlice, MessageIO } from './types';

/**
 * Writing a new empty object in the selector instead would give a different result at each call.
 */
const noMessages: Messages = Object.freeze({});
const noList: MessageLinkedList = new Map();
const nothingReceived: MessageIO = Object.freeze({ sent: 0, persisted: 0 });

/** What failed first, then what the back end has accepted. */
const ranks = { error: 3, optimistic: 2, sending: 1, persisted: 0 } as const;

/**
 * Logs aren't user messages, so they never count as unconfirmed.
 */
const isUnconfirmed = (message: Message): message is UserMessage =>
  MessageHelper.isUserMessage(message) && !MessageHelper.isPersisted(message);

export const selectMessageData = ({ messageData }: MessageDataSlice) => messageData;
export const selectAllMessageLinkedLists = ({ messageData }: MessageDataSlice) => messageData.linkedLists;
export const selectAllMessageDocs = ({ messageData }: MessageDataSlice) => messageData.messageDocs;
export const selectAllMessagesIO = ({ messageData }: MessageDataSlice) => messageData.messageIO;

export const selectMessageDataForRoom = weakMapMemoize(
  (roomId: string) =>
    ({ messageData }: MessageDataSlice): Messages =>
      messageData.messages[roomId] ?? noMessages,
);

/**
 * Without a message id the result is undefined, so a caller may ask before it knows which message
 * it wants.
 */
export const selectMessageInRoom = weakMapMemoize(
  (roomId: string, messageId?: string) =>
    (state: MessageDataSlice): Message | undefined =>
      messageId === undefined ? undefined : selectMessageDataForRoom(roomId)(state)[messageId],
);

/** The user's own messages that the back end hasn't stored yet. Those accepted at one moment stay as they were written. */
export const selectRoomOptimisticMessages = weakMapMemoize((roomId: string) =>
  createSelector(
    [selectMessageDataForRoom(roomId)],
    (messages): readonly UserMessage[] =>
      Object.values(messages)
        .filter(isUnconfirmed)
        .sort(
          (a, b) => ranks[b.sendingStatus] - ranks[a.sendingStatus] || a.createdAt.getTime() - b.createdAt.getTime(),
        ),
    // Most changes concern other messages.
    { memoizeOptions: { resultEqualityCheck: shallowEqual } },
  ),
);

export const selectMessageLinkedList = weakMapMemoize(
  (roomId: string) => (state: MessageDataSlice) => selectAllMessageLinkedLists(state)[roomId] ?? noList,
);

/**
 * The counts only grow until the sign-out, so a reader learns of news by comparing them with an
 * earlier value.
 */
export const selectMessagesReceived = weakMapMemoize(
  (roomId: string) => (state: MessageDataSlice) => selectAllMessagesIO(state)[roomId] ?? nothingReceived,
);
