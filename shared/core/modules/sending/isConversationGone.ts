import { Api } from '../../backend/api';
import { HttpError } from '../../backend/errors';
import { untilReached } from '../../backend/untilReached';
import { i18n } from '../../localisation';
import type { AlertText } from '../alert/types';

const isMissing = (error: unknown): boolean => error instanceof HttpError && error.status === 404;

/** Whether there is no such conversation any more, or none that is open to the user. */
export const isConversationMissing = (roomId: string): Promise<boolean> =>
  untilReached(() => Api.createFileMessageUploadPath({ roomId, filename: 'file' })).then(() => false, isMissing);

/**
 * Whether something was refused because there is no conversation any more, from which nobody can send it again. What is
 * missing may also be a record, the message that was forwarded, or a file that the storage has lost since it was uploaded.
 */
export async function isConversationGone(roomId: string, refusal: unknown): Promise<boolean> {
  return isMissing(refusal) && isConversationMissing(roomId);
}

/** Names the conversation that is gone, unless nobody knows its name any more. */
export function describeGone(roomTitle: string | undefined): AlertText & { title: string } {
  const reason = i18n.t('conversationNotAccessible');
  return roomTitle ? { title: roomTitle, message: reason } : { title: reason };
}
