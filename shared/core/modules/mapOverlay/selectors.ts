/*
 * Answers which overlays a pool has and which of them maps draw. Lists come in two kinds, one as
 * received and one with pending deletions applied, both made by the same factory. Selectors are
 * kept by pool id, so that components asking for the same pool share one cached result.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import type { MapOverlay } from '../../domain/pool';
import { getEmptyArray } from '../../runtime/helpers';
import { maybeId } from '../../runtime/sagaHelpers';
import { selectCurrentPoolId } from '../pool/selectors';
import type { PoolSlice } from '../pool/types';
import { MapOverlayOptimisticSelector, selectMapOverlays } from './optimisticBundle';
import type { MapOverlaySlice } from './types';

export { selectMapOverlays, selectOptimisticState } from './optimisticBundle';

export const selectState = ({ mapOverlay }: MapOverlaySlice) => mapOverlay.data;

export const selectMapOverlay = maybeId((id) => (state: MapOverlaySlice) => selectMapOverlays(state)[id]);

/**
 * The outer memo returns the same selector for the same pool id, and that selector filters again
 * only when the overlays change. Without the outer memo, each call would build a new selector with
 * an empty cache and return a new array.
 */
const createSelectorByPoolId = (selectOverlays: (state: MapOverlaySlice) => Readonly<Record<string, MapOverlay>>) =>
  weakMapMemoize((poolId?: string) =>
    createSelector([selectOverlays], (overlays): readonly MapOverlay[] =>
      poolId ? Object.values(overlays).filter((overlay) => overlay.poolId === poolId) : getEmptyArray(),
    ),
  );

export const selectMapOverlaysByPoolId = createSelectorByPoolId(selectMapOverlays);

/** Without those that are being deleted. */
export const selectMapOverlaysByPoolIdOptimictic = createSelectorByPoolId(MapOverlayOptimisticSelector.selectAllBuilt);

export const selectEnabledMapOverlayIds = weakMapMemoize(
  (poolId?: string) =>
    (state: MapOverlaySlice): readonly string[] =>
      (poolId && selectState(state).selectedOverlays[poolId]) || getEmptyArray(),
);

/**
 * Filters the overlays rather than looking up the ids, which keeps the order of the overlays and
 * skips ids that have none: with pipes, edge, roads received and `['roads', 'pipes']` enabled, the
 * result is pipes, roads.
 */
export const selectEnabledMapOverlays = weakMapMemoize((poolId?: string) =>
  createSelector(
    [selectMapOverlaysByPoolId(poolId), selectEnabledMapOverlayIds(poolId)],
    (overlays, enabledIds): readonly MapOverlay[] => overlays.filter(({ id }) => enabledIds.includes(id)),
  ),
);

export const selectCurrentPoolHasMapOverlays = (state: MapOverlaySlice & PoolSlice): boolean =>
  selectMapOverlaysByPoolId(selectCurrentPoolId(state))(state).length > 0;
