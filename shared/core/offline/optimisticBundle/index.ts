import { createOptimisticSelectors } from './selectors';
import { createOptimisticReducer } from './state';
import type { Dated, Entities, Operation, OperationDeclaration, OptimisticState, OptimisticWorkspace } from './types';
import { createOptimisticSaga } from './workflow';

export type { Operation, OptimisticState } from './types';

/** An edit of the entity that `targetId` names. */
export const createOperation = <Entity extends Dated, Type extends string, Payload extends { targetId: string }>(
  declaration: OperationDeclaration<Entity, Type, Payload>,
) => declaration;

/** An edit that is offered to all entities; it gives those back unchanged that it isn't about. */
export const createOperationOnMultiple = <Entity extends Dated, Type extends string, Payload extends object>(
  declaration: OperationDeclaration<Entity, Type, Payload>,
) => declaration;

type PayloadOf<Declaration> = Declaration extends {
  optimistic(entity: never, operation: Operation<infer Payload>): unknown;
}
  ? Payload
  : never;

type OperationCreators<Declaration extends { type: string }> = {
  readonly [Type in Declaration['type']]: {
    create(payload: PayloadOf<Extract<Declaration, { type: Type }>>): Operation;
  };
};

/**
 * Edits of a live collection that are sent at once and not kept for later: an edit shows while the back end is asked,
 * stays until a snapshot contains it, and is taken back when the back end refuses.
 */
export function createOptimisticReduxBundle<
  State,
  Entity extends Dated,
  Declaration extends OperationDeclaration<Entity>,
>(
  name: string,
  declarations: readonly Declaration[],
  getId: (entity: Entity) => string,
  snapshotAction: { readonly type: string },
  selectOptimisticState: (state: State) => OptimisticState,
  selectStored: (state: State) => Entities<Entity>,
) {
  const workspace: OptimisticWorkspace<Entity> = {
    name,
    declarations: new Map(declarations.map((declaration) => [declaration.type, declaration])),
    getId,
  };
  const { actions, reducer } = createOptimisticReducer(name);
  return {
    actions,
    reducer,
    selectors: createOptimisticSelectors(workspace, selectOptimisticState, selectStored),
    ...createOptimisticSaga(workspace, { actions, snapshotAction, selectOptimisticState, selectStored }),
    operations: Object.fromEntries(
      declarations.map(({ type }) => [type, { create: (payload: object): Operation => ({ type, payload }) }]),
    ) as unknown as OperationCreators<Declaration>,
  };
}
