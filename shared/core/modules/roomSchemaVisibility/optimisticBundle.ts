/*
 * Shows or hides a schema for a room before the back end has answered. Each operation pairs a
 * local change of the room's whitelist with the Api call that sends it, and the bundle made of
 * them supplies the actions, reducer, saga and selectors. It reads the received visibilities and
 * its own optimistic state from two separate parts of the slice.
 */
import { Api } from '../../backend/api';
import type { RoomSchemaVisibility } from '../../domain/schema/types';
import { createOperation, createOptimisticReduxBundle, type Operation } from '../../offline/optimisticBundle';
import { RoomSchemaVisibilityStateActions } from './actions';
import type { RoomSchemaVisibilitySlice } from './types';

/** `targetId` is the room's. */
type SchemaChange = { targetId: string; schemaId: string };

const toCall = ({ payload: { targetId, schemaId } }: Operation<SchemaChange>) => ({ roomId: targetId, schemaId });

/** Without a list the room offers everything, and only the back end knows what a list of that would be. */
const changeWhitelist = (
  visibility: RoomSchemaVisibility,
  change: (whitelist: ReadonlySet<string>) => Iterable<string>,
): RoomSchemaVisibility =>
  visibility.whitelist ? { ...visibility, whitelist: new Set(change(visibility.whitelist)) } : visibility;

const show = createOperation({
  type: 'show',
  // The result goes into a Set, so showing a schema that is listed already changes nothing: a, b
  // with b shown stays a, b.
  optimistic: (visibility: RoomSchemaVisibility, { payload }: Operation<SchemaChange>) =>
    changeWhitelist(visibility, (whitelist) => [...whitelist, payload.schemaId]),
  call: (operation) => Api.showSchemaForRoom(toCall(operation)),
});

const hide = createOperation({
  type: 'hide',
  // Hiding the last entry leaves an empty set, which offers nothing, whereas a missing whitelist
  // offers everything.
  optimistic: (visibility: RoomSchemaVisibility, { payload }: Operation<SchemaChange>) =>
    changeWhitelist(visibility, (whitelist) => [...whitelist].filter((schemaId) => schemaId !== payload.schemaId)),
  call: (operation) => Api.hideSchemaForRoom(toCall(operation)),
});

/**
 * This selector and the next stand before the bundle because they are passed to it while the
 * module loads.
 */
export const selectOptimisticState = ({ roomSchemaVisibility }: RoomSchemaVisibilitySlice) =>
  roomSchemaVisibility.optimistic;

/** As the back end sent them. */
export const selectRoomSchemaVisibilities = ({ roomSchemaVisibility }: RoomSchemaVisibilitySlice) =>
  roomSchemaVisibility.data.rooms;

export const {
  actions: RoomSchemaVisibilityOptimisticActions,
  operations: RoomSchemaVisibilityOptimisticOperations,
  reducer: RoomSchemaVisibilityOptimisticReducer,
  saga: RoomSchemaVisibilityOptimisticSaga,
  selectors: RoomSchemaVisibilityOptimisticSelector,
  delaySnapshot: RoomSchemaVisibilityDelaySnapshot,
} = createOptimisticReduxBundle(
  'RoomSchemaVisibility',
  [show, hide],
  ({ roomId }: RoomSchemaVisibility) => roomId,
  RoomSchemaVisibilityStateActions.set,
  selectOptimisticState,
  selectRoomSchemaVisibilities,
);
