/*
 * Gives a callback that reads the store when it is called, drops the enabled overlays whose file
 * address is listed and saves the ids that remain.
 */
import { useCallback } from 'react';
import { useStore } from 'react-redux';
import { MapOverlaySelectors, type MapOverlaySlice, MapOverlayStateActions } from 'shared/core/modules/mapOverlay';
import { type PoolSlice, selectCurrentPoolId } from 'shared/core/modules/pool';

/** Takes overlays from the workspace's maps, by the addresses of their files. */
export function useSwitchOff() {
  // Without a subscription to the store, the effect in useOverlayDocuments that depends on this
  // callback doesn't run again.
  const { dispatch, getState } = useStore<MapOverlaySlice & PoolSlice>();
  return useCallback(
    (urls: readonly string[]) => {
      const poolId = selectCurrentPoolId(getState());
      if (!poolId || urls.length === 0) return;
      const left = MapOverlaySelectors.selectEnabledMapOverlays(poolId)(getState()).filter(
        ({ file }) => !urls.includes(file.downloadUrl),
      );
      dispatch(MapOverlayStateActions.setEnabledMapOverlays({ poolId, enabledOverlayIds: left.map(({ id }) => id) }));
    },
    [dispatch, getState],
  );
}
