/*
 * Holds the overlays received for the current pool and the ids switched on, next to the state of
 * pending operations. Entering a pool or signing out resets the first two, even if the pool is the
 * one already entered. Each delivery replaces all overlays but leaves the choices alone.
 */
import { combineReducers, createReducer } from '@reduxjs/toolkit';
import { PoolStateActions } from '../pool/actions';
import { UserActions } from '../user/actions';
import { MapOverlayStateActions } from './actions';
import { MapOverlayOptimisticReducer } from './optimisticBundle';
import type { MapOverlayData } from './types';

const initialState: MapOverlayData = { overlays: {}, selectedOverlays: {} };

const dataReducer = createReducer(initialState, (builder) => {
  builder
    .addCase(PoolStateActions.setPoolLocation, () => initialState)
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState)
    .addCase(MapOverlayStateActions.set, (state, { payload }) => ({
      ...state,
      overlays: Object.fromEntries(payload.data.map((overlay) => [overlay.id, overlay])),
    }))
    .addCase(MapOverlayStateActions.toggleMapOverlay, ({ selectedOverlays }, { payload: { poolId, overlayId } }) => {
      // Immer turns these assignments to the draft into a new state. Toggling `edge` in `['roads',
      // 'pipes']` appends it, and toggling `pipes` then leaves `['roads', 'edge']`.
      const enabled = selectedOverlays[poolId] ?? [];
      selectedOverlays[poolId] = enabled.includes(overlayId)
        ? enabled.filter((id) => id !== overlayId)
        : [...enabled, overlayId];
    })
    .addCase(MapOverlayStateActions.setEnabledMapOverlays, ({ selectedOverlays }, { payload }) => {
      selectedOverlays[payload.poolId] = [...payload.enabledOverlayIds];
    });
});

export const mapOverlayReducers = combineReducers({ data: dataReducer, optimistic: MapOverlayOptimisticReducer });
