/*
 * Reads the pool domain's part of the state. What concerns the current pool goes from its location
 * to its id and from there to the pool read under that id, so it is undefined while either is
 * absent. Selectors that take a pool id are memoized by it: the same id gives the same selector
 * function, which keeps inner caches and comparisons by reference working between calls.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { maybeId } from '../../runtime/sagaHelpers';
import { rainbowColors } from './colors';
import type { PoolSlice } from './types';

const DEFAULT_CURRENCY = 'EUR';

export const selectPoolState = ({ pool }: PoolSlice) => pool;
export const selectPools = ({ pool }: PoolSlice) => pool.pools;
export const selectOnePool = maybeId((poolId) => (state: PoolSlice) => selectPools(state)[poolId]);
export const selectUnreadPools = ({ pool }: PoolSlice) => pool.unreadPools;
export const selectFetchedPoolOnce = ({ pool }: PoolSlice) => pool.fetchedOnce;

export const selectCurrentPoolLocation = ({ pool }: PoolSlice) => pool.currentLocation;
export const selectPoolLocations = ({ pool }: PoolSlice) => pool.locations;
export { selectPoolLocations as selectPoolsLocation };
export const selectPoolLocation = weakMapMemoize(
  (poolId: string) => (state: PoolSlice) => selectPoolLocations(state)?.find((location) => location.poolId === poolId),
);
/**
 * Gives 0 both for no locations and for locations that aren't known yet.
 */
export const selectUserPoolCount = (state: PoolSlice) => selectPoolLocations(state)?.length ?? 0;

/** Nothing before the pool itself has arrived. */
export const selectCurrentPool = (state: PoolSlice) => selectOnePool(selectCurrentPoolLocation(state)?.poolId)(state);
/**
 * Comes from the pool and not from the location, so it is undefined until that pool has been read,
 * even if the location is set.
 */
export const selectCurrentPoolId = (state: PoolSlice) => selectCurrentPool(state)?.id;
export const selectCurrentPoolName = (state: PoolSlice) => selectCurrentPool(state)?.name;
export const selectCurrentPoolLanguage = (state: PoolSlice) => selectCurrentPool(state)?.poolLanguage;
export const selectCurrentPoolCompanyId = (state: PoolSlice) => selectCurrentPool(state)?.companyId;

/** Whether something waits in another workspace than the current one. */
export const selectHasUnreadPool = createSelector(
  [selectCurrentPoolLocation, selectUnreadPools],
  (current, unreadPools) =>
    Object.entries(unreadPools).some(([poolId, unreadCount]) => poolId !== current?.poolId && unreadCount > 0),
);

/**
 * The default also stands in while the pool hasn't been read, so a caller can't tell the two cases
 * apart.
 */
export const selectPoolCurrencyCode = weakMapMemoize(
  (poolId: string) => (state: PoolSlice) => selectOnePool(poolId)(state)?.currencyCode ?? DEFAULT_CURRENCY,
);

/**
 * Builds one `createSelector` for an id, so its result object stays the same until the pool or the
 * locations change.
 */
export const selectPoolAndColor = weakMapMemoize((poolId: string) =>
  createSelector([selectOnePool(poolId), selectPoolLocations], (pool, locations = []) => {
    // -1 for a pool that hasn't been read or isn't among the locations, and the next line turns
    // that into the first colour.
    const place = pool ? locations.findIndex((location) => location.poolId === poolId) : -1;
    // The seventh location has place 6, and 6 % 5 is 1, so it gets '#27AA5E' like the second.
    return { pool, color: rainbowColors[Math.max(place, 0) % rainbowColors.length] ?? rainbowColors[0] };
  }),
);
