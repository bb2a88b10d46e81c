/*
 * Collects the ids that the given messages answer, drops those already at hand and fetches the
 * others in chunks side by side. One failing chunk fails the whole call.
 */
import { Firestore } from '../../backend/documents';
import type { Message } from '../../domain/message';
import { toChunks } from '../../runtime/helpers';
import { trackSinceAppStarted } from '../../runtime/startTracking';
import { getStore } from '../../runtime/store';
import { MessageHelper } from '../message/messageHelper';
import type { Messages } from '../message/order';
import { selectMessageDataForRoom } from './selectors';
import type { MessageDataSlice } from './types';

/** The messages that these answer, as far as they are neither among them nor in the store. */
export async function fetchAnsweredMessages(
  currentUserId: string,
  roomId: string,
  messages: readonly Message[],
  fromCache: boolean,
): Promise<Messages> {
  const known = new Set(Object.keys(selectMessageDataForRoom(roomId)(getStore<MessageDataSlice>().getState())));
  for (const { id } of messages) known.add(id);
  // The empty array makes flatMap leave out messages that answer nothing.
  const answeredIds = messages.flatMap((message) => (MessageHelper.isUserMessage(message) && message.answerTo) || []);
  // Several messages may answer the same one, which is then fetched once. If nothing is missing,
  // no request is made and the result is an empty record.
  const missingIds = [...new Set(answeredIds)].filter((id) => !known.has(id));
  const found = await Promise.all(
    toChunks(missingIds).map((ids) => Firestore.getUnknownMessages(ids, roomId, currentUserId, fromCache)),
  );
  trackSinceAppStarted('performances_first_message_fetch');
  return Object.assign({}, ...found);
}
