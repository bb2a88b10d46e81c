/*
 * Keeps a list of pending operations for each feature, beside the results by task id and the ids
 * that the server gave. An operation leaves by its position, through the delete action or through
 * a setter, or because it depends on an id that is named. When server ids arrive, the payloads of
 * waiting operations are rewritten and their targets described anew. The declared operations and
 * the type of the reset action come from the caller.
 */
import { createAction, createReducer, original, type Reducer, type UnknownAction } from '@reduxjs/toolkit';
import { OptimisticHelper, type ServerIds } from './optimisticHelper';
import type { DeclaredOperations, PendingOperation } from './types';

export const OFFLINE_REDUCER_KEY = '__offline-feature-reducer';

/** Begins the type of every action that stores a feature's aggregates. */
export const SETTER_PREFIX = 'OfflineSetter/';

export type OfflineFeatureState = { operations: PendingOperation[] };

export type OfflineState = {
  features: Record<string, OfflineFeatureState>;
  /** From an id given on this device to the server's. */
  idCorrespondance: Record<string, string>;
  /** By task id. An entry, even without content, says that the back end has answered. */
  results: Record<string, unknown>;
};

/** The part of the store's state that the offline engine reads. */
export type OfflineSlice = { [OFFLINE_REDUCER_KEY]: OfflineState };

/** Positions are in ascending order. */
type Deletion = { feature: string; operationIndexes: readonly number[] };

export const offlineActions = {
  deleteOperations: createAction<Deletion>('offline-feature/delete'),
  seedOperations: createAction<{ feature: string; operations: readonly PendingOperation[] }>(
    'offline-feature/seed-operations',
  ),
  addOperation: createAction<{ feature: string; operation: PendingOperation }>('offline-feature/add-operation'),
  removeDependentOperations: createAction<{ feature: string; dependencies: readonly string[] }>(
    'offline-feature/remove-dependent-operations',
  ),
  setOperationMutateResult: createAction<{ id: string; result: unknown }>(
    'offline-feature/set-operation-mutate-result',
  ),
  /** The ids to replace and what they become, place by place. */
  replaceOperationTargetId: createAction<{ feature: string; ids: ServerIds; by: ServerIds }>(
    'offline-feature/replace-operation-target-id',
  ),
};

export const initialOfflineState: OfflineState = { features: {}, idCorrespondance: {}, results: {} };

/**
 * A setter's payload also names the feature and the positions to delete, so operations leave in
 * the same dispatch that stores the aggregates.
 */
const isSetter = (action: UnknownAction): action is UnknownAction & { payload: Deletion } =>
  typeof action.type === 'string' && action.type.startsWith(SETTER_PREFIX);

export function createOfflineReducer(
  getDeclaredOperations: (feature: string) => DeclaredOperations,
  resetType: string,
): Reducer<OfflineState> {
  // Creates the entry on first use, so no action needs its feature to be registered beforehand.
  const featureOf = (state: OfflineState, feature: string) => {
    state.features[feature] ??= { operations: [] };
    return state.features[feature];
  };

  function deleteOperations(state: OfflineState, { payload }: { payload: Deletion }) {
    const { operations } = featureOf(state, payload.feature);
    // From the back, as each removal shifts what follows: with positions 1 and 3, taking out 1
    // first would move the operation at 3 to 2, and the wrong one would go next.
    for (const index of [...payload.operationIndexes].reverse()) {
      const [removed] = operations.splice(index, 1);
      // A position past the end removes nothing, and then there is no result to drop.
      if (removed) delete state.results[removed.task.id];
    }
  }

  return createReducer(initialOfflineState, (builder) => {
    builder
      .addCase(offlineActions.deleteOperations, deleteOperations)
      .addCase(offlineActions.seedOperations, (state, { payload }) => {
        // Seeding replaces the list, whereas adding appends to it.
        featureOf(state, payload.feature).operations = [...payload.operations];
      })
      .addCase(offlineActions.addOperation, (state, { payload }) => {
        featureOf(state, payload.feature).operations.push(payload.operation);
      })
      .addCase(offlineActions.setOperationMutateResult, (state, { payload }) => {
        state.results[payload.id] = payload.result;
      })
      .addCase(offlineActions.removeDependentOperations, (state, { payload }) => {
        const feature = featureOf(state, payload.feature);
        // One shared id is enough for an operation to go.
        feature.operations = feature.operations.filter(
          ({ task }) => !task.dependencies.some((id) => payload.dependencies.includes(id)),
        );
      })
      .addCase(offlineActions.replaceOperationTargetId, (state, { payload }) => {
        // Looked up at each dispatch, so a feature may be declared after the reducer was created.
        const declared = getDeclaredOperations(payload.feature);
        const { operations } = featureOf(state, payload.feature);
        // This also covers a feature without an entry: its new list is no draft, and `original`
        // below throws for anything else.
        if (!operations.some(({ task }) => task.name in declared)) return;
        const serverIds = OptimisticHelper.pairIds(payload.ids, payload.by);
        Object.assign(state.idCorrespondance, Object.fromEntries(serverIds));
        // The plain payloads are needed here: read through the draft they would be proxies, and
        // the identity check below could not tell that nothing was replaced.
        for (const [index, { task }] of (original(operations) ?? []).entries()) {
          const operation = declared[task.name];
          const replaced = operation && OptimisticHelper.replaceIds(operation, task.payload, serverIds);
          // An operation that is no longer declared, or whose payload has none of the ids, stays
          // as it is.
          if (!replaced || replaced === task.payload) continue;
          // The target has to follow the new payload, or the task would still be filed under the
          // old ids.
          const target = OptimisticHelper.describeTarget(operation, replaced);
          operations[index] = { task: { ...task, payload: replaced, ...target } };
        }
      })
      .addCase(resetType, (state) => {
        state.features = {};
      })
      .addMatcher(isSetter, deleteOperations);
  });
}
