/** What is switched on for a pool beyond what every pool has. */
export type PoolAddons = { readonly planning: boolean };

/** Those of the pool that was followed last. */
export type PoolAddonsState = { poolAddons: PoolAddons };

export const POOL_ADDONS_REDUCER_NAME = 'poolAddons';

/** The part of the store's state that this domain's selectors read. */
export type PoolAddonsSlice = { [POOL_ADDONS_REDUCER_NAME]: PoolAddonsState };
