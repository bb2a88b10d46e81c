/*
 * Keeps the edits that are to be laid over stored entities, and the times at which the back end
 * answered them. An edit gets its id when it is added; linking and removal refer to it by that id,
 * so two equal edits stay apart. Signing out drops everything.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';
import { UserActions } from '../../modules/user/actions';
import { uuid } from '../../runtime/device';
import type { Operation, OptimisticState, PendingOperation } from './types';

const initialState: OptimisticState = { operations: [], answers: {} };

export type OptimisticActions = ReturnType<typeof createOptimisticReducer>['actions'];

export function createOptimisticReducer(name: string) {
  const actions = {
    addOperation: createAction(`@optimistic${name}/addOperation`, (operation: Operation) => ({
      payload: { ...operation, id: uuid() } satisfies PendingOperation,
    })),
    /** The back end has done it, and wrote this time to what it changed. */
    linkOperation: createAction<{ id: string; updatedAt: Date }>(`@optimistic${name}/linkOperation`),
    removeOperation: createAction<{ id: string }>(`@optimistic${name}/removeOperation`),
    removeOperations: createAction<{ ids: readonly string[] }>(`@optimistic${name}/removeOperations`),
  };

  // Clears both parts together, so that no answer outlives its operation. It returns a new state
  // and leaves the draft untouched, as Immer allows only one of the two.
  const remove = ({ operations, answers }: OptimisticState, ids: readonly string[]): OptimisticState => ({
    operations: operations.filter(({ id }) => !ids.includes(id)),
    answers: Object.fromEntries(Object.entries(answers).filter(([id]) => !ids.includes(id))),
  });

  const reducer = createReducer(initialState, (builder) => {
    builder
      .addCase(actions.addOperation, ({ operations }, { payload }) => {
        // The order of adding is the order in which edits are laid over an entity.
        operations.push(payload);
      })
      .addCase(actions.linkOperation, ({ operations, answers }, { payload: { id, updatedAt } }) => {
        // An answer may come after its operation has gone, for instance through a sign-out, and
        // would then stay behind without an owner.
        if (operations.some((operation) => operation.id === id)) answers[id] = updatedAt;
      })
      .addCase(actions.removeOperation, (state, { payload }) => remove(state, [payload.id]))
      .addCase(actions.removeOperations, (state, { payload }) => remove(state, payload.ids))
      .addCase(UserActions.userDisconnectedFromFirebase, () => initialState);
  });
  return { actions, reducer };
}
