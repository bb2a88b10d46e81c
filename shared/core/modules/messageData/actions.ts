import { createAction } from '@reduxjs/toolkit';
import type { MessageDocument } from '../../backend/documents';
import type { Messages } from '../message/order';
import type { MessageLinkedList } from '../messageWindow/linkedList';

/** Put in pairs by whoever shows the conversation. */
export const MessageDataActions = {
  subscribe: createAction<{ roomId: string }>('@messageData/SUBSCRIBE'),
  unsubscribe: createAction<{ roomId: string }>('@messageData/UNSUBSCRIBE'),
};

export const MessageDataStateActions = {
  addMessages: createAction<{
    roomId: string;
    messages: Messages;
    /** The stored documents, by message id. */
    messageDocs: Readonly<Record<string, MessageDocument>>;
    /** False for those that were there before the room was opened. */
    shouldActAsNewMessage: boolean;
    /** The user's own of earlier: nobody has just written them. */
    haveWaited?: boolean;
  }>('@messageData/state/ADD_MESSAGES'),
  /** Puts this in place of all that was loaded of the room. */
  setLinkedList: createAction<{ roomId: string; linkedList?: MessageLinkedList }>('@messageData/state/SET_LINKED_LIST'),
  addLinkedList: createAction<{
    roomId: string;
    /** A part of the room's list. */
    linkedList: MessageLinkedList;
    /** Messages that were in the list and exist no longer. */
    deletedIds?: readonly string[];
  }>('@messageData/state/ADD_LINKED_LIST'),
};
