export { PoolAddonsActions } from './actions';
export { PoolAddonsSelectors } from './selectors';
export { poolAddonsReducer } from './state';
export type * from './types';
export { useSubscribeToPoolAddons } from './useSubscribeToPoolAddons';
export { poolAddonsSaga } from './workflows';
