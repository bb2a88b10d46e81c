import { weakMapMemoize } from '@reduxjs/toolkit';
import { PromiseQueue } from '../../offline/promiseQueue';

const getQueue = weakMapMemoize((_messageId: string) => new PromiseQueue());

/**
 * Sends the changes of a message one after the other. Two requests that are under way may overtake each other, and the
 * older change would stay.
 */
export const sendInTurn = <Answer>(messageId: string, send: () => Promise<Answer>): Promise<Answer> =>
  getQueue(messageId).queue(send);
