import { createAction } from '@reduxjs/toolkit';
import type { DocumentSnapshot } from 'platform/documents/contract';
import type { Message } from '../../domain/message';

export const MessageDataStateActions = {
  addMessages: createAction<{
    roomId: string;
    messages: Readonly<Record<string, Message>>;
    /** The stored documents, by message id. */
    messageDocs: Readonly<Record<string, DocumentSnapshot>>;
    /** False for those that were there before the room was opened. */
    shouldActAsNewMessage: boolean;
  }>('@messageData/state/ADD_MESSAGES'),
};
