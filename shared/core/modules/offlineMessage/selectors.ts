import { selectNetwork } from '../app/selectors';
import type { AppSlice } from '../app/types';
import { selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import type { OfflineMessage, OfflineMessageSlice } from './types';

export const selectOfflineMessage = ({ offlineMessage }: OfflineMessageSlice) => offlineMessage;

export const selectOfflineMessageByOptimisticId = (id: string) => (state: OfflineMessageSlice) =>
  selectOfflineMessage(state).queue.find(({ optimisticId }) => optimisticId === id);

export const getSendingQueue = (queue: readonly OfflineMessage[]) => queue.filter(({ hasError }) => !hasError);

/**
 * What sending goes by. Both queues hold only what the signed-in user wrote: the messages of somebody else who uses
 * this phone wait for their author.
 */
export function selectParams(state: OfflineMessageSlice & UserSlice & AppSlice) {
  const currentUserId = selectCurrentUserId(state);
  const { queue: wholeQueue, backgroundSessionSentCount } = selectOfflineMessage(state);
  const queue = wholeQueue.filter(({ senderId }) => senderId === currentUserId);
  return {
    currentUserId,
    queue,
    sendableQueue: getSendingQueue(queue),
    sentCount: backgroundSessionSentCount,
    network: selectNetwork(state),
  };
}
