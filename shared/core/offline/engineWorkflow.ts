import type { UnknownAction } from '@reduxjs/toolkit';
import { buffers, channel } from 'redux-saga';
import { call, put, select, take, takeEvery } from 'typed-redux-saga';
import { BatchActions } from '../runtime/batching';
import { uuid } from '../runtime/device';
import { findAcknowledged, isNewer } from './acknowledgement';
import { registeredLogger } from './logging';
import type { OfflineFeatureState, OfflineSlice, OfflineState, offlineActions } from './offlineState';
import { OptimisticHelper } from './optimisticHelper';
import { ReduxBundleHelper } from './reduxBundleHelper';
import type { TaskManager } from './taskManager';
import type { Aggregates, AnsweredTask, DeclaredOperations, OfflineTask, Payload } from './types';

type Ports = {
  featureName: string;
  operations: DeclaredOperations;
  taskManager: TaskManager;
  selectMutateResults(state: OfflineSlice): OfflineState['results'];
  selectFeature(state: OfflineSlice): OfflineFeatureState;
  selectReceived(state: unknown): Aggregates;
  selectShown(state: unknown): Aggregates;
  actions: typeof offlineActions;
  StateActions: {
    receive: { readonly type: string };
    confirmMissing: { readonly type: string };
    set(payload: { aggregates: Aggregates; operationIndexes?: readonly number[] }): UnknownAction;
  };
  errorAction(error: unknown): UnknownAction;
  resetType: string;
  dependencies: unknown;
};

/** What has happened to the feature outside the store. */
type News =
  | { kind: 'received'; aggregates: Aggregates }
  | { kind: 'missing'; ids: readonly string[] }
  | { kind: 'answered' }
  | { kind: 'skipped' | 'failed'; task: OfflineTask; error: unknown }
  | { kind: 'cleared' };

type OperationAction = { type: string; payload: Payload };

/** What the store has to know of a task that is done. */
type Answer = { task: OfflineTask; changes: UnknownAction[] };

/**
 * A queue that has waited for a day gets hundreds of answers in a row, and to note one takes the store as long as the next
 * call. So the first is noted at once, and those that follow it closely are noted together.
 */
const GATHERING_MS = 100;

/** What a snapshot says, less what is known better. */
function siftSnapshot(snapshot: Aggregates, received: Aggregates, shown: Aggregates): Aggregates {
  const sifted: Aggregates = {};
  for (const [id, aggregate] of Object.entries(snapshot)) {
    const known = received[id];
    // Who fills up a part of the aggregates with the others takes those from the screen, pending changes included.
    const isOwnView = aggregate === shown[id];
    // Queries that overlap may deliver out of step.
    const best = isOwnView || isNewer(known, aggregate) ? known : aggregate;
    if (best) sifted[id] = best;
  }
  return sifted;
}

export function createEngineWorkflow(ports: Ports) {
  const { featureName: feature, operations, taskManager, actions, StateActions, errorAction } = ports;
  const operationTypes = Object.keys(operations).map((name) => ReduxBundleHelper.getActionPrefix(feature) + name);
  const news = channel<News>(buffers.expanding());
  /** Ids of this device that the server has replaced since the start. */
  const serverIds = new Map<string, string>();
  /** Every id that an operation of this start has given. */
  const dispatchedIds = new Set<string>();
  /** Every id that a snapshot had since the start, and those that the server is known to have no more. */
  const receivedIds = new Set<string>();
  /** Whose earlier work is among the pending operations. */
  let restoredUserId: string | undefined;
  /** Those that the store doesn't know yet. */
  let answers: Answer[] = [];
  let notedAt = 0;

  /** What the store has to know of an answer. The ids are kept at once, for edits that are dispatched from now on. */
  function noteAnswer(task: OfflineTask, result: unknown): UnknownAction[] {
    const answer = actions.setOperationMutateResult({ id: task.id, result });
    const operation = operations[task.name];
    const by = operation ? OptimisticHelper.getServerIds(feature, operation, task, result) : [];
    if (!operation || by.length === 0) return [answer];
    const ids = OptimisticHelper.getGivenIds(operation, task);
    for (const [id, serverId] of OptimisticHelper.pairIds(ids, by)) serverIds.set(id, serverId);
    return [answer, actions.replaceOperationTargetId({ feature, ids, by })];
  }

  function gatherAnswer(task: OfflineTask, result: unknown): void {
    const changes = noteAnswer(task, result);
    answers.push({ task, changes });
    // With new ids there is no time to lose: what is done from now on is about them.
    const pause = changes.length > 1 ? 0 : notedAt + GATHERING_MS - performance.now();
    if (pause <= 0) news.put({ kind: 'answered' });
    else if (answers.length === 1) setTimeout(() => news.put({ kind: 'answered' }), pause);
  }

  function watchQueue(): void {
    taskManager.onTaskSucceeded.register(gatherAnswer);
    taskManager.onTaskSkipped.register((task, error) => news.put({ kind: 'skipped', task, error }));
    taskManager.onTaskFailed.register((task, error) => news.put({ kind: 'failed', task, error }));
    taskManager.onReset.register(() => news.put({ kind: 'cleared' }));
  }

  function createTask(name: string, dispatched: Payload): OfflineTask {
    const operation = operations[name];
    if (!operation) throw new Error(`${feature} has no operation ${name}`);
    let payload = dispatched;
    // Each dispatch is an operation of its own, also of an action that was dispatched before.
    const isRepeated = OptimisticHelper.getAllocatedIds(operation, payload).some((id) => dispatchedIds.has(id));
    if (isRepeated) payload = { ...payload, ...OptimisticHelper.allocateIds(operation, payload) };
    for (const id of OptimisticHelper.getAllocatedIds(operation, payload)) dispatchedIds.add(id);

    payload = OptimisticHelper.replaceIds(operation, payload, serverIds);
    payload = { ...payload, ...operation.augment?.(payload, ports.dependencies) };
    return { id: uuid(), name, payload, ...OptimisticHelper.describeTarget(operation, payload) };
  }

  function* performSaga({ type, payload }: OperationAction) {
    let task: OfflineTask;
    try {
      task = createTask(ReduxBundleHelper.getOperationNameFromActionType(feature, type) ?? '', payload);
    } catch (error) {
      registeredLogger.current.error('Cannot perform', type, error);
      yield* put(errorAction(error));
      return;
    }
    // The queue first: whatever happens on the way to the screen, the work is safe.
    taskManager.enqueue(task).catch((error) => {
      registeredLogger.current.error('Cannot store', type, error);
      news.put({ kind: 'skipped', task, error });
    });
    yield* put(actions.addOperation({ feature, operation: { task } }));
  }

  /** Makes the operations again that an earlier start, or an earlier sign-in, has left. */
  function* restoreSaga() {
    let work: { answered: AnsweredTask[]; queued: OfflineTask[] };
    try {
      work = yield* call([taskManager, taskManager.getOwnWork]);
    } catch (error) {
      // The next snapshot tries again.
      registeredLogger.current.error('Cannot restore the pending operations of', feature, error);
      return;
    }
    const { operations: pending } = yield* select(ports.selectFeature);
    restoredUserId = taskManager.user.getId();
    const knownIds = new Set(pending.map(({ task }) => task.id));
    // A task whose answer came as the app ended is still queued, and is answered again by the next start.
    const isMissing = ({ id, name }: OfflineTask) => {
      const isNew = name in operations && !knownIds.has(id);
      knownIds.add(id);
      return isNew;
    };
    const answered = work.answered.filter(isMissing);
    const restored = [...answered, ...work.queued.filter(isMissing)];
    if (restored.length === 0) return;
    // Whatever the store has already was done after them.
    const seeds = [...restored.map((task) => ({ task })), ...pending];
    const seeding = actions.seedOperations({ feature, operations: seeds });
    const answers = answered.flatMap((task) => noteAnswer(task, task.result));
    yield* put(BatchActions({ actions: [seeding, ...answers] }));
  }

  /** Takes the operations out of the list whose tasks are meant. */
  function* dropSaga(isMeant: (task: OfflineTask) => boolean) {
    const { operations: pending } = yield* select(ports.selectFeature);
    const operationIndexes = pending.flatMap(({ task }, index) => (isMeant(task) ? [index] : []));
    if (operationIndexes.length > 0) yield* put(actions.deleteOperations({ feature, operationIndexes }));
  }

  /** Takes the operations out of the list that the server's aggregates show. */
  function* acknowledgeSaga(isNewSnapshot: boolean) {
    const operationIndexes = yield* findAcknowledgedSaga(yield* select(ports.selectReceived), isNewSnapshot);
    if (operationIndexes.length > 0) yield* put(actions.deleteOperations({ feature, operationIndexes }));
  }

  function* findAcknowledgedSaga(aggregates: Aggregates, isNewSnapshot: boolean) {
    const { operations: pending } = yield* select(ports.selectFeature);
    const results = yield* select(ports.selectMutateResults);
    const indexes = findAcknowledged(operations, pending, results, { aggregates, receivedIds, isNewSnapshot });
    if (indexes.length > 0) {
      const taskIds = new Set(indexes.map((index) => pending[index]?.task.id));
      taskManager.forgetAnswered(taskIds).catch((error) => registeredLogger.current.error('Cannot forget', error));
    }
    return indexes;
  }

  function* receiveSaga(snapshot: Aggregates) {
    if (restoredUserId !== taskManager.user.getId()) yield* restoreSaga();
    const received = yield* select(ports.selectReceived);
    const aggregates = siftSnapshot(snapshot, received, yield* select(ports.selectShown));
    for (const id of Object.keys(aggregates)) receivedIds.add(id);
    const operationIndexes = yield* findAcknowledgedSaga({ ...received, ...aggregates }, true);
    yield* put(StateActions.set({ aggregates, operationIndexes }));
    // A snapshot may cover a part of what is held, a single room for instance. Only the slice knows what its absences
    // mean, so deletions are looked for once it has the snapshot.
    yield* acknowledgeSaga(true);
  }

  /** Before anything else that happened: a snapshot or a refusal finds the store as the queue has left it. */
  function* noteAnswersSaga() {
    const { operations: pending } = yield* select(ports.selectFeature);
    const pendingIds = new Set(pending.map(({ task }) => task.id));
    const noted = answers.filter(({ task }) => pendingIds.has(task.id));
    answers = [];
    if (noted.length === 0) return;
    notedAt = performance.now();
    yield* put(BatchActions({ actions: noted.flatMap(({ changes }) => changes) }));
    // The snapshot may have been faster than the answers, and no other may come.
    if (yield* areShownSaga(new Set(noted.map(({ task }) => task.id)))) yield* acknowledgeSaga(false);
  }

  /**
   * Whether the answers to these tasks can take operations out of the list. Those answered before were looked at with the
   * same aggregates.
   */
  function* areShownSaga(taskIds: ReadonlySet<string>) {
    const { operations: pending } = yield* select(ports.selectFeature);
    const answered = pending.filter(({ task }) => taskIds.has(task.id));
    if (answered.some(({ task }) => operations[task.name]?.isDeletion)) return true;
    const results = yield* select(ports.selectMutateResults);
    const aggregates = yield* select(ports.selectReceived);
    const evidence = { aggregates, receivedIds, isNewSnapshot: false };
    return findAcknowledged(operations, answered, results, evidence).length > 0;
  }

  function* handleSaga(item: News) {
    switch (item.kind) {
      case 'received':
        return yield* receiveSaga(item.aggregates);
      case 'missing':
        for (const id of item.ids) receivedIds.add(id);
        return yield* acknowledgeSaga(false);
      case 'skipped': {
        const isOrphan = OptimisticHelper.createOrphanTest(operations, item.task);
        yield* dropSaga((task) => task.id === item.task.id || isOrphan(task));
        yield* put(errorAction(item.error));
        return;
      }
      case 'failed':
        yield* put(actions.removeDependentOperations({ feature, dependencies: item.task.dependencies }));
        yield* dropSaga((task) => task.id === item.task.id);
        yield* put(errorAction(item.error));
        return;
      case 'cleared': {
        const results = yield* select(ports.selectMutateResults);
        yield* dropSaga((task) => !(task.id in results));
      }
    }
  }

  return function* offlineFeatureSaga() {
    watchQueue();
    yield* takeEvery(operationTypes, performSaga);
    yield* takeEvery(StateActions.receive.type, ({ payload }: { type: string; payload: Aggregates }) =>
      news.put({ kind: 'received', aggregates: payload }),
    );
    yield* takeEvery(StateActions.confirmMissing.type, ({ payload }: { type: string; payload: { ids: string[] } }) =>
      news.put({ kind: 'missing', ids: payload.ids }),
    );
    yield* takeEvery(ports.resetType, () => {
      restoredUserId = undefined;
    });

    yield* restoreSaga();
    for (;;) {
      const item = yield* take(news);
      try {
        if (answers.length > 0) yield* noteAnswersSaga();
        yield* handleSaga(item);
      } catch (error) {
        registeredLogger.current.error('Cannot handle', item.kind, 'of', feature, error);
      }
    }
  };
}
