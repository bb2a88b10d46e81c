/*
 * Declares the actions that start and end a subscription for one pool.
 */
import { createAction } from '@reduxjs/toolkit';

export const PoolMemberActions = {
  subscribe: createAction<{ poolId: string }>('@poolMember/SUBSCRIBE'),
  unsubscribe: createAction<{ poolId: string }>('@poolMember/UNSUBSCRIBE'),
};
