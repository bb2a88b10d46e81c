/*
 * Lets a deleted overlay vanish from the built list before the back end has answered. The bundle
 * lays pending operations over the overlays that were received, which stay untouched, so a refused
 * deletion needs no repair of the data.
 */
import { Api } from '../../backend/api';
import type { MapOverlay } from '../../domain/pool';
import { createOperation, createOptimisticReduxBundle, type Operation } from '../../offline/optimisticBundle';
import { MapOverlayStateActions } from './actions';
import type { MapOverlaySlice } from './types';

const remove = createOperation({
  type: 'delete',
  // With `null` as its result, the overlay is left out of the built list.
  optimistic: (_overlay: MapOverlay, _operation: Operation<{ targetId: string }>) => null,
  call: ({ payload: { targetId } }) => Api.deleteMapOverlay({ mapOverlayId: targetId }),
});

/**
 * This selector and the next are defined here because the bundle needs them, while `selectors.ts`
 * imports the bundle: there they would make the imports circular.
 */
export const selectOptimisticState = ({ mapOverlay }: MapOverlaySlice) => mapOverlay.optimistic;

/** As the back end sent them. */
export const selectMapOverlays = ({ mapOverlay }: MapOverlaySlice) => mapOverlay.data.overlays;

export const {
  actions: MapOverlayOptimisticActions,
  operations: MapOverlayOptimisticOperations,
  reducer: MapOverlayOptimisticReducer,
  saga: MapOverlayOptimisticSaga,
  selectors: MapOverlayOptimisticSelector,
  delaySnapshot: MapOverlayDelaySnapshot,
} = createOptimisticReduxBundle(
  'MapOverlay',
  [remove],
  ({ id }: MapOverlay) => id,
  MapOverlayStateActions.set,
  selectOptimisticState,
  selectMapOverlays,
);
