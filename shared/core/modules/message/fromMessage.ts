import type { UnknownAction } from '@reduxjs/toolkit';
import type { Message } from '../../domain/message';
import { MessageDataStateActions } from '../messageData/actions';
import { addUnknownMessages } from './actions';

/** Reads what the back end says of a message, whenever it has just sent it. */
export const fromMessage =
  <Value>(roomId: string, messageId: string, read: (message: Message) => Value) =>
  (action: UnknownAction) => {
    const isNews = MessageDataStateActions.addMessages.match(action) || addUnknownMessages.match(action);
    const message = isNews && action.payload.roomId === roomId && action.payload.messages[messageId];
    return message ? { value: read(message) } : undefined;
  };
