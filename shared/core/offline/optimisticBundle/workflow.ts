import type { PayloadActionCreator } from '@reduxjs/toolkit';
import { shallowEqual } from 'react-redux';
import { buffers } from 'redux-saga';
import { actionChannel, call, put, select, take, takeEvery } from 'typed-redux-saga';
import { untilAnswered } from '../../backend/untilAnswered';
import { i18n } from '../../localisation';
import { showError } from '../../modules/alert/actions';
import { describeOfflineFailure } from '../../modules/apiCalls/failures';
import { applyOperation, findMissing } from './selectors';
import type { OptimisticActions } from './state';
import type { Dated, Entities, OptimisticState, OptimisticWorkspace, PendingOperation } from './types';

type Ports<State, Entity> = {
  actions: OptimisticActions;
  snapshotAction: { readonly type: string };
  selectOptimisticState(state: State): OptimisticState;
  selectStored(state: State): Entities<Entity>;
};

export function createOptimisticSaga<State, Entity extends Dated>(
  workspace: OptimisticWorkspace<Entity>,
  { actions, snapshotAction, selectOptimisticState, selectStored }: Ports<State, Entity>,
) {
  /** An operation on several entities leaves most of them as they are. */
  const isChanging = (entity: Entity, operation: PendingOperation) =>
    !shallowEqual(applyOperation(workspace, entity, operation), entity);

  /** Forgets the answered operations that the stored entities contain. Those of entities that are gone, too. */
  function* forgetContainedSaga() {
    const state = yield* select(selectOptimisticState);
    if (Object.keys(state.answers).length === 0) return;
    const missing = new Set(
      Object.values(yield* select(selectStored)).flatMap((entity) =>
        findMissing(workspace, entity, state).filter((operation) => isChanging(entity, operation)),
      ),
    );
    const contained = state.operations.filter((operation) => operation.id in state.answers && !missing.has(operation));
    if (contained.length > 0) yield* put(actions.removeOperations({ ids: contained.map(({ id }) => id) }));
  }

  function* sendSaga(operation: PendingOperation) {
    const { id, type } = operation;
    // Whoever signed out meanwhile has taken it along.
    const isPending = (state: State) => selectOptimisticState(state).operations.some((pending) => pending.id === id);
    const declaration = workspace.declarations.get(type);
    if (!declaration || !(yield* select(isPending))) return;
    let updatedAt: Date;
    try {
      ({ updatedAt } = yield* call(() => untilAnswered(() => declaration.call(operation as never))));
    } catch (error) {
      console.error('Cannot', type, 'of', workspace.name, error);
      if (!(yield* select(isPending))) return;
      yield* put(actions.removeOperation({ id }));
      yield* put(showError({ title: i18n.t('serverError'), message: describeOfflineFailure(i18n.t, error) }));
      return;
    }
    yield* put(actions.linkOperation({ id, updatedAt }));
  }

  return {
    *saga() {
      yield* takeEvery([snapshotAction.type, actions.linkOperation.type], forgetContainedSaga);
      // One after the other: of two opposite edits the later one has to win at the back end as well.
      const added = yield* actionChannel(actions.addOperation, buffers.expanding());
      for (;;) yield* sendSaga((yield* take(added)).payload);
    },

    /** Stores a snapshot, be it of a part of the entities with an action of its own. */
    *delaySnapshot<Payload>(createStateAction: PayloadActionCreator<Payload>, payload: Payload) {
      yield* put((createStateAction as (payload: Payload) => { type: string })(payload));
      yield* forgetContainedSaga();
    },
  };
}
