import {
  createAction,
  createSelector,
  type PayloadActionCreator,
  type UnknownAction,
  weakMapMemoize,
} from '@reduxjs/toolkit';
import { createEngineWorkflow } from './engineWorkflow';
import {
  type OfflineFeatureState,
  type OfflineSlice,
  type OfflineState,
  type offlineActions,
  SETTER_PREFIX,
} from './offlineState';
import { OptimisticHelper } from './optimisticHelper';
import { createOptimisticView } from './optimisticView';
import { ReduxBundleHelper } from './reduxBundleHelper';
import type { TaskManager } from './taskManager';
import type { Aggregates, DeclaredOperations, OfflineOperation, Payload } from './types';

/**
 * Offline editing, seen from the store.
 *
 * An edit is written down twice when it is made. Its task goes to the feature's stored queue and stays there until the
 * back end has answered; the pending operation goes to the store and stays there until the server's own aggregates show
 * the change. What people see is always computed: the aggregates as received, with the pending operations laid over them
 * in order. So an edit shows at once, survives every snapshot that doesn't know it yet, doesn't flicker between answer
 * and snapshot, and is taken back by just leaving the list.
 *
 * A restart empties the store, but neither the queue nor the list of answered tasks that is kept beside it: from both the
 * pending operations are made again, before the first snapshot is let in. What a background run has sent is thus on the
 * screen even where the device only has old snapshots.
 *
 * Aggregates made offline have ids of this device until the back end answers with its own. Within one turn, the rewriting
 * of all tasks becomes the queue's next job and the engine remembers the new ids. Edits made before that turn are
 * rewritten; those made after it, on a screen that still holds the old id, get the new one as they are dispatched.
 *
 * Snapshots and news from the queue are handled one at a time, and each without waiting once the store was read. That is
 * why positions in the list may be looked up first and removed then: all that can happen in between is a new operation
 * at its end.
 */

type Selector<State, Value> = (state: State & OfflineSlice) => Value;

/** What the engine builds a feature's bundle on. */
export type Foundation<Operations extends DeclaredOperations> = {
  featureName: string;
  operations: Operations;
  taskManager: TaskManager;
  /** Gives nothing until there is a store. */
  getState(): unknown;
  selectMutateResults(state: OfflineSlice): OfflineState['results'];
  selectFeature(state: OfflineSlice): OfflineFeatureState;
  selectIdCorrespondance(state: OfflineSlice): OfflineState['idCorrespondance'];
  actions: typeof offlineActions;
};

export type BundleOptions<State, Aggregate> = {
  /** The feature's aggregates as its slice holds them, without pending changes. */
  selectRawAggregate(state: State): Readonly<Aggregates<Aggregate>>;
};

type SignatureOf<Operation extends OfflineOperation> = NonNullable<Operation['signature']>;

/** What all the operations of a feature need together. */
type DependenciesOf<Operations extends DeclaredOperations> = {
  [Name in keyof Operations]: SignatureOf<Operations[Name]>['takeDependencies'];
}[keyof Operations] extends (dependencies: infer Dependencies) => void
  ? Dependencies
  : never;

type CreateDependencies<State, Aggregate, Dependencies> = (
  getState: () => State & OfflineSlice,
  select: (id: string) => Selector<State, Aggregate | undefined>,
  selectAll: Selector<State, Readonly<Aggregates<Aggregate>>>,
) => Dependencies;

/** May be left out where no operation depends on anything. */
export type DependenciesFactory<State, Aggregate, Operations extends DeclaredOperations> =
  unknown extends DependenciesOf<Operations>
    ? [createDependencies?: CreateDependencies<State, Aggregate, unknown>]
    : [createDependencies: CreateDependencies<State, Aggregate, DependenciesOf<Operations>>];

type DispatchedBy<Operation extends OfflineOperation> = SignatureOf<Operation>['dispatched'];
type PayloadOf<Operation extends OfflineOperation> = DispatchedBy<Operation> & SignatureOf<Operation>['allocated'];

type OperationActions<Operations extends DeclaredOperations> = {
  readonly [Name in keyof Operations]: PayloadActionCreator<
    PayloadOf<Operations[Name]>,
    string,
    (payload: DispatchedBy<Operations[Name]>) => { payload: PayloadOf<Operations[Name]> }
  >;
};

/** Allocates ids as the action is made, so that a screen can open what it creates at once. */
function createOperationActions<Operations extends DeclaredOperations>(featureName: string, operations: Operations) {
  const prefix = ReduxBundleHelper.getActionPrefix(featureName);
  return Object.fromEntries(
    Object.entries(operations).map(([name, operation]) => [
      name,
      createAction(`${prefix}${name}`, (payload: Payload) => ({
        payload: { ...payload, ...OptimisticHelper.allocateIds(operation, payload) },
      })),
    ]),
  ) as unknown as OperationActions<Operations>;
}

function createStateActions<Aggregate>(feature: string) {
  type Snapshot = Readonly<Aggregates<Aggregate>>;
  return {
    /** What the server sent. */
    receive: createAction<Snapshot>(`${feature}/state/receive`),
    /** These are not on the server: a snapshot alone can't say that, since it may cover a part of what there is. */
    confirmMissing: createAction<{ ids: readonly string[] }>(`${feature}/state/confirm-missing`),
    /** What the feature's slice is to hold. In the same turn the operations leave that it shows done. */
    set: createAction(
      `${SETTER_PREFIX}${feature}`,
      (payload: { aggregates: Snapshot; operationIndexes?: readonly number[] }) => ({
        payload: { feature, operationIndexes: [], ...payload },
      }),
    ),
  };
}

/** One feature's side of the store: what to dispatch, what to read, and the workflow between them. */
export const createReduxBundle =
  <Operations extends DeclaredOperations>(foundation: Foundation<Operations>) =>
  <State, Aggregate>(
    { selectRawAggregate }: BundleOptions<State, Aggregate>,
    errorAction: (error: unknown) => UnknownAction,
    resetAction: { readonly type: string },
    ...[createDependencies]: DependenciesFactory<State, Aggregate, Operations>
  ) => {
    const { featureName, operations, selectFeature, selectIdCorrespondance } = foundation;
    type Shown = Readonly<Aggregates<Aggregate>>;

    const selectPending = (state: OfflineSlice) => selectFeature(state).operations;
    const lay = createOptimisticView(operations);
    const selectAll: Selector<State, Shown> = createSelector(
      [selectRawAggregate, selectPending],
      (received, pending) => lay(received, pending) as Shown,
    );
    const select = weakMapMemoize(
      (id: string): Selector<State, Aggregate | undefined> =>
        (state) =>
          selectAll(state)[selectIdCorrespondance(state)[id] ?? id],
    );
    const selectAllArray = createSelector([selectAll], (shown) => Object.values(shown));
    const selectDetails = createSelector([selectAll, selectRawAggregate, selectPending], (state, received, pending) => {
      const created: Aggregates<Aggregate> = {};
      for (const { task } of pending) {
        const operation = operations[task.name];
        if (operation?.type !== 'creations') continue;
        for (const id of OptimisticHelper.getAllocatedIds(operation, task.payload)) {
          const aggregate = state[id];
          if (aggregate && !(id in received)) created[id] = aggregate;
        }
      }
      return { state, created: created as Shown };
    });

    const getState = foundation.getState as () => State & OfflineSlice;
    const StateActions = createStateActions<Aggregate>(featureName);
    const workflow = createEngineWorkflow({
      ...foundation,
      selectReceived: selectRawAggregate,
      selectShown: selectAll,
      StateActions,
      errorAction,
      resetType: resetAction.type,
      dependencies: createDependencies?.(getState, select, selectAll),
    });

    return {
      workflow,
      Actions: createOperationActions(featureName, operations),
      Selectors: {
        /** An id that was given on this device goes on working after the server has given its own. */
        select,
        selectAll,
        selectAllArray,
        /** `created` has those that the server's aggregates don't hold yet. */
        selectDetails,
      },
      StateActions,
    };
  };
