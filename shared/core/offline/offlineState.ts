import {
  createAction,
  createNextState,
  createReducer,
  original,
  type Reducer,
  type UnknownAction,
} from '@reduxjs/toolkit';
import { collectIds } from './plainData';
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
  replaceOperationTargetId: createAction<{
    feature: string;
    ids: readonly (string | null | undefined)[];
    by: readonly (string | null | undefined)[];
  }>('offline-feature/replace-operation-target-id'),
};

const initialState: OfflineState = { features: {}, idCorrespondance: {}, results: {} };

const isSetter = (action: UnknownAction): action is UnknownAction & { payload: Deletion } =>
  typeof action.type === 'string' && action.type.startsWith(SETTER_PREFIX);

/** The operation with every id replaced; the same object when it holds none of them. */
function replaceIds(
  declared: DeclaredOperations,
  pending: PendingOperation,
  serverIds: ReadonlyMap<string, string>,
): PendingOperation {
  const operation = declared[pending.task.name];
  const oldIds = collectIds(pending.task.payload, serverIds);
  if (!operation || oldIds.size === 0) return pending;
  return createNextState(pending, ({ task }) => {
    for (const oldId of oldIds) operation.replaceId(task.payload, oldId, serverIds.get(oldId) ?? oldId);
    task.dependencies = operation.gatherIds(task.payload);
  });
}

export function createOfflineReducer(
  getDeclaredOperations: (feature: string) => DeclaredOperations,
  resetType: string,
): Reducer<OfflineState> {
  const featureOf = (state: OfflineState, feature: string) => {
    state.features[feature] ??= { operations: [] };
    return state.features[feature];
  };

  function deleteOperations(state: OfflineState, { payload }: { payload: Deletion }) {
    const { operations } = featureOf(state, payload.feature);
    for (const index of [...payload.operationIndexes].reverse()) {
      const [removed] = operations.splice(index, 1);
      if (removed) delete state.results[removed.task.id];
    }
  }

  return createReducer(initialState, (builder) => {
    builder
      .addCase(offlineActions.deleteOperations, deleteOperations)
      .addCase(offlineActions.seedOperations, (state, { payload }) => {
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
        feature.operations = feature.operations.filter(
          ({ task }) => !task.dependencies.some((id) => payload.dependencies.includes(id)),
        );
      })
      .addCase(offlineActions.replaceOperationTargetId, (state, { payload }) => {
        const declared = getDeclaredOperations(payload.feature);
        const { operations } = featureOf(state, payload.feature);
        if (!operations.some(({ task }) => task.name in declared)) return;
        const serverIds = new Map<string, string>();
        for (const [index, id] of payload.ids.entries()) {
          const serverId = payload.by[index];
          if (id && serverId) serverIds.set(id, serverId);
        }
        Object.assign(state.idCorrespondance, Object.fromEntries(serverIds));
        const replaced = original(operations)?.map((pending) => replaceIds(declared, pending, serverIds));
        if (replaced) state.features[payload.feature] = { operations: replaced };
      })
      .addCase(resetType, (state) => {
        state.features = {};
      })
      .addMatcher(isSetter, deleteOperations);
  });
}
