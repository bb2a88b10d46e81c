/*
 * Declares the actions that start and stop following a pool's add-ons, and the one that stores
 * them.
 */
import { createAction } from '@reduxjs/toolkit';
import type { PoolAddons } from './types';

export const PoolAddonsActions = {
  /** Without add-ons, none is switched on. */
  set: createAction<{ poolAddons?: PoolAddons }>('@poolAddons/set'),
  subscribe: createAction<{ poolId: string }>('@poolAddons/subscribe'),
  unsubscribe: createAction<{ poolId: string }>('@poolAddons/unsubscribe'),
};
