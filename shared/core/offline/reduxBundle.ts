import { type Reducer, type UnknownAction, weakMapMemoize } from '@reduxjs/toolkit';
import type { Saga } from 'redux-saga';
import type { OfflineFeature } from './declareOfflineFeature';
import { type BundleOptions, createReduxBundle, type DependenciesFactory } from './engine';
import {
  createOfflineReducer,
  initialOfflineState,
  OFFLINE_REDUCER_KEY,
  type OfflineFeatureState,
  type OfflineSlice,
  offlineActions,
} from './offlineState';
import type { DeclaredOperations } from './types';

type InjectSaga = (workflow: Saga<[]>) => void;

/** A feature's own slice may be read before the bundle is injected. */
const selectOfflineState = (state: Partial<OfflineSlice>) => state[OFFLINE_REDUCER_KEY] ?? initialOfflineState;

const noOperations: OfflineFeatureState = { operations: [] };

/** The store's side of all offline features. Features may be created before there is a store, and after. */
export class OfflineReduxBundle {
  readonly actions = offlineActions;
  private readonly operationsByFeature: Record<string, DeclaredOperations> = {};
  private readonly waitingSagas: Saga<[]>[] = [];
  private getState: () => unknown = () => undefined;
  private injectSaga?: InjectSaga;

  /** `errorAction` says that work was dropped; `resetAction` makes the store forget it, while the queues stay. */
  constructor(
    private readonly errorAction: (error: unknown) => UnknownAction,
    private readonly resetAction: { readonly type: string },
  ) {}

  inject(
    getState: () => unknown,
    injectReducer: (key: string, reducer: Reducer) => void,
    injectSaga: InjectSaga,
  ): void {
    this.getState = getState;
    this.registerSagaInjector(injectSaga);
    const getOperations = (feature: string) => this.operationsByFeature[feature] ?? {};
    injectReducer(OFFLINE_REDUCER_KEY, createOfflineReducer(getOperations, this.resetAction.type));
  }

  create<Operations extends DeclaredOperations, State, Aggregate>(
    { name, userDeclaredOperations, taskManager }: OfflineFeature<Operations>,
    options: BundleOptions<State, Aggregate>,
    ...createDependencies: DependenciesFactory<State, Aggregate, Operations>
  ) {
    this.registerFeatureOperations(name, userDeclaredOperations);
    const { workflow, ...bundle } = createReduxBundle({
      featureName: name,
      operations: userDeclaredOperations,
      taskManager,
      getState: () => this.getState(),
      selectMutateResults: this.selectMutateResults,
      selectFeature: this.createSelectorForFeature(name),
      selectIdCorrespondance: this.selectIdCorrespondance,
      actions: this.actions,
    })(options, this.errorAction, this.resetAction, ...createDependencies);
    this.addSaga(workflow);
    return bundle;
  }

  registerFeatureOperations(feature: string, operations: DeclaredOperations): void {
    this.operationsByFeature[feature] = operations;
  }

  readonly selectIdCorrespondance = (state: OfflineSlice) => selectOfflineState(state).idCorrespondance;

  readonly selectMutateResults = (state: OfflineSlice) => selectOfflineState(state).results;

  /** Whether the back end has yet to hear of something. */
  readonly selectIsWaiting = (state: Partial<OfflineSlice>): boolean => {
    const { features, results } = selectOfflineState(state);
    return Object.values(features).some(({ operations }) => operations.some(({ task }) => !(task.id in results)));
  };

  readonly createSelectorForFeature = weakMapMemoize(
    (feature: string) => (state: OfflineSlice) => selectOfflineState(state).features[feature] ?? noOperations,
  );

  /** The server's id for one that was given on this device; any other id as it is. */
  readonly selectCorrespondingId = weakMapMemoize(
    (id: string) => (state: OfflineSlice) => this.selectIdCorrespondance(state)[id] ?? id,
  );

  addSaga(workflow: Saga<[]>): void {
    this.waitingSagas.push(workflow);
    this.bootUnbootedSagas();
  }

  registerSagaInjector(injectSaga: InjectSaga): void {
    this.injectSaga = injectSaga;
    this.bootUnbootedSagas();
  }

  /** The one created last starts first. */
  bootUnbootedSagas(): void {
    while (this.injectSaga) {
      const workflow = this.waitingSagas.pop();
      if (!workflow) return;
      this.injectSaga(workflow);
    }
  }
}
