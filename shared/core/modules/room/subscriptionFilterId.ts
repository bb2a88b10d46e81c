/*
 * Builds a plain string key from a pool id and its filters. Label ids keep their order, so ['a',
 * 'b'] and ['b', 'a'] give different keys.
 */
import type { PoolRoomsQuery } from './types';

/** Keeps apart what lists of different filters subscribe to. */
export function computeRoomSubscriptionFilterId({ poolId, filters }: PoolRoomsQuery): string {
  const parts = [`sub-poolId=${poolId}`];
  if (filters) {
    const { visibility, statusId, labelIds, responsibleId, showArchived } = filters;
    parts.push(
      `visibility=${visibility}`,
      `statusId=${statusId}`,
      `labelIds=${labelIds?.join(',')}`,
      `responsibleId=${responsibleId}`,
      `showArchived=${showArchived}`,
    );
  }
  return parts.join(', ');
}
