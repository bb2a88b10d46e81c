/*
 * Defines the actions that drive map overlays: requests that the workflows answer, and changes
 * that the reducer applies to the store. An upload starts with a loader meta, and its success or
 * failure action takes that same meta back, so that the loader entry it opened is also the one
 * that ends.
 */
import { createAction } from '@reduxjs/toolkit';
import type { MapOverlay } from '../../domain/pool';
import { LoaderStatus } from '../loader/types';
import { actionUpdateLoaderMetaFailure, actionUpdateLoaderMetaSuccess, createLoaderMeta } from '../loader/utils';

/**
 * Keyed by pool, not by file: two uploads to pool `site` share `add-mapOverlay-site`, whose
 * `loadingCounter` is 2 while both run.
 */
export const generateAddMapOverlayLoaderId = (poolId: string) => `add-mapOverlay-${poolId}`;

export const MapOverlayActions = {
  subscribe: createAction<{ poolId: string }>('@mapOverlay/subscribe'),
  unsubscribe: createAction<{ poolId: string }>('@mapOverlay/unsubscribe'),
  addMapOverlay: createAction('@mapOverlay/addMapOverlay', (payload: { poolId: string; name: string; file: File }) => ({
    payload,
    meta: createLoaderMeta({ id: generateAddMapOverlayLoaderId(payload.poolId), status: LoaderStatus.LOADING }),
  })),
  addMapOverlaySuccess: createAction('@mapOverlay/addMapOverlaySuccess', actionUpdateLoaderMetaSuccess),
  addMapOverlayFailure: createAction('@mapOverlay/addMapOverlayFailure', actionUpdateLoaderMetaFailure),
};

export const MapOverlayStateActions = {
  set: createAction<{ data: readonly MapOverlay[] }>('@mapOverlay/state/set'),
  toggleMapOverlay: createAction<{ poolId: string; overlayId: string }>('@mapOverlay/state/toggleMapOverlay'),
  setEnabledMapOverlays: createAction<{ poolId: string; enabledOverlayIds: readonly string[] }>(
    '@mapOverlay/state/setEnabledMapOverlays',
  ),
};
