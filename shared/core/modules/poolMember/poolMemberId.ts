/** A membership is named after its pool and its user. */
export const PoolMemberIdHelper = {
  create: (poolId: string, userId: string): string => `${poolId}@${userId}`,

  split(id: string): { poolId: string; userId: string } {
    const [poolId = '', userId = 'UserId split error'] = id.split('@');
    return { poolId, userId };
  },
};
