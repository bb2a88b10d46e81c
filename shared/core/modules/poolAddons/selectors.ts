/*
 * Reads the add-ons from their slice of the store's state.
 */
import type { PoolAddonsSlice } from './types';

const select = ({ poolAddons }: PoolAddonsSlice) => poolAddons.poolAddons;

export const PoolAddonsSelectors = {
  select,
  selectPlanningEnabled: (state: PoolAddonsSlice) => select(state).planning,
};
