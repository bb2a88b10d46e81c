import { selectNetwork } from '../app/selectors';
import type { AppSlice } from '../app/types';
import { selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import type { OfflineMessage, OfflineMessageSlice } from './types';

export const selectOfflineMessage = ({ offlineMessage }: OfflineMessageSlice) => offlineMessage;

export const selectOfflineMessageByOptimisticId = (id: string) => (state: OfflineMessageSlice) =>
  selectOfflineMessage(state).queue.find(({ optimisticId }) => optimisticId === id);

export const getSendingQueue = (queue: readonly OfflineMessage[]) => queue.filter(({ hasError }) => !hasError);

/** What the signed-in user wrote. The messages of somebody else who uses this phone wait for their author. */
export function selectOwnQueue(state: OfflineMessageSlice & UserSlice) {
  const currentUserId = selectCurrentUserId(state);
  return selectOfflineMessage(state).queue.filter(({ senderId }) => senderId === currentUserId);
}

/** Those that the back end has, and the device perhaps not. */
export function selectOwnAnswered(state: OfflineMessageSlice & UserSlice) {
  const currentUserId = selectCurrentUserId(state);
  return selectOfflineMessage(state).answered.filter(({ senderId }) => senderId === currentUserId);
}

/** Whether files of the signed-in user's wait for the network to get into the directory. */
export const selectIsFillingDirectory = (id: string) => (state: OfflineMessageSlice & UserSlice) =>
  getSendingQueue(selectOwnQueue(state)).some((message) => 'file' in message && message.directoryId === id);

/** Whether a message of the signed-in user's waits in the room for them to send it again or to drop it. */
export const selectHasRefusedMessage = (id: string) => (state: OfflineMessageSlice & UserSlice) =>
  selectOfflineMessage(state).queue.some(
    ({ hasError, roomId, senderId }) => hasError && roomId === id && senderId === selectCurrentUserId(state),
  );

/** What sending goes by. Both queues hold only what the signed-in user wrote. */
export function selectParams(state: OfflineMessageSlice & UserSlice & AppSlice) {
  const queue = selectOwnQueue(state);
  return {
    currentUserId: selectCurrentUserId(state),
    queue,
    sendableQueue: getSendingQueue(queue),
    sentCount: selectOfflineMessage(state).backgroundSessionSentCount,
    network: selectNetwork(state),
  };
}
