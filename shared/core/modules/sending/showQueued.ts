/*
 * Turns messages waiting to be sent into optimistic ones and puts them into the message data of
 * their rooms. One saga does this for a single message carried by an action, then updates the
 * progress bar and tracks the event. The other runs in an endless loop and does it for a user's
 * whole backlog each time the signed-in user changes. Both go through the same helper, which
 * yields nothing for a message that can't be prepared.
 */
import { put, select } from 'typed-redux-saga';
import type { UserMessage } from '../../domain/message';
import { trackEvent } from '../../runtime/analytics';
import { waitFor } from '../../runtime/sagaHelpers';
import { MessageDataStateActions } from '../messageData/actions';
import { addOfflineMessage } from '../offlineMessage/actions';
import { selectOfflineMessageByOptimisticId, selectOwnAnswered, selectParams } from '../offlineMessage/selectors';
import type { OfflineMessage } from '../offlineMessage/types';
import { selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { updateProgressBar } from './backgroundEngine';
import { createOptimisticMessage } from './optimisticMessage';

function prepareOptimisticMessage(message: OfflineMessage): UserMessage | undefined {
  // A throw here would otherwise end the endless loop of rehydration, so one broken message is
  // logged and passed over while the rest still appear.
  try {
    return createOptimisticMessage(message);
  } catch (error) {
    console.error('error preparing optimistic message', error);
    return undefined;
  }
}

/** Puts the message into its room. Returns what the room shows of it. */
function* showMessage(queued: OfflineMessage, { haveWaited = true, isAnswered = false } = {}) {
  const prepared = prepareOptimisticMessage(queued);
  if (!prepared) return undefined;
  const message: UserMessage = isAnswered ? { ...prepared, sendingStatus: 'optimistic' } : prepared;
  const { id, roomId } = message;
  yield* put(
    MessageDataStateActions.addMessages({
      roomId,
      messages: { [id]: message },
      messageDocs: {},
      shouldActAsNewMessage: false,
      haveWaited,
    }),
  );
  return message;
}

export function* addOptimisticMessageSaga({ type, payload }: ReturnType<typeof addOfflineMessage>) {
  // A file may be ready only when somebody else has signed in.
  if ((yield* select(selectCurrentUserId)) !== payload.senderId) return;
  // The stored entry takes precedence over the payload, which serves only when the store has none
  // under this optimistic id.
  const message = yield* showMessage(
    (yield* select(selectOfflineMessageByOptimisticId(payload.optimisticId))) ?? payload,
    { haveWaited: type !== addOfflineMessage.type },
  );
  if (!message) return;
  const { queue, sentCount } = yield* select(selectParams);
  // With 2 sent and 3 in the queue, this gives 3 of 5.
  updateProgressBar({ value: sentCount + 1, max: queue.length + sentCount }, message.type);
  trackEvent({
    eventName: 'Send Message Add Queue',
    room_id: message.roomId,
    request_id: message.id,
    message_type: message.type,
    queue_length: queue.length,
  });
}

/** The store forgets all messages when somebody signs out. Whoever signs in finds their own waiting ones again. */
export function* rehydrateOfflineMessagesSaga() {
  for (;;) {
    const userId = yield* waitFor(selectCurrentUserId);
    for (const message of yield* select(selectOwnAnswered)) yield* showMessage(message, { isAnswered: true });
    const { queue } = yield* select(selectParams);
    for (const message of queue) yield* showMessage(message);
    // Signing out also changes the id, so the same user signing in again gets a fresh pass.
    yield* waitFor((state: UserSlice) => selectCurrentUserId(state) !== userId);
  }
}
