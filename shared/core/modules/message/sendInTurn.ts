import { weakMapMemoize } from '@reduxjs/toolkit';
import { identity } from 'platform/identity';
import { HttpError } from '../../backend/errors';
import { PromiseQueue } from '../../runtime/promiseQueue';

const getQueue = weakMapMemoize((_messageId: string) => new PromiseQueue());

/**
 * Sends the changes of a message one after the other. Two requests that are under way may overtake each other, and the
 * older change would stay. What still waits when the user signs out is not sent: it would be the next user's change.
 */
export function sendInTurn<Answer>(messageId: string, send: () => Promise<Answer>): Promise<Answer> {
  const getUserId = () => identity.currentIdentity()?.uid;
  const userId = getUserId();
  return getQueue(messageId).queue(async () => {
    if (getUserId() !== userId) throw new HttpError(401, 'The user has signed out');
    return send();
  });
}
