import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { shallowEqual } from 'react-redux';
import type { Dated, Entities, OptimisticState, OptimisticWorkspace, PendingOperation } from './types';

/**
 * The operations that have yet to be laid over the entity. It contains what was answered with a time up to its own. An
 * operation that names no target is offered to all.
 */
export function findMissing<Entity extends Dated>(
  { getId }: OptimisticWorkspace<Entity>,
  entity: Entity,
  { operations, answers }: OptimisticState,
): PendingOperation[] {
  return operations.filter(({ id, payload }) => {
    const answeredAt = answers[id];
    const isContained = answeredAt !== undefined && answeredAt <= entity.updatedAt;
    return !isContained && (!('targetId' in payload) || payload.targetId === getId(entity));
  });
}

export function applyOperation<Entity extends Dated>(
  { declarations }: OptimisticWorkspace<Entity>,
  entity: Entity,
  operation: PendingOperation,
): Entity | null {
  const declaration = declarations.get(operation.type);
  return declaration ? declaration.optimistic({ ...entity }, operation as never) : entity;
}

export function createOptimisticSelectors<State, Entity extends Dated>(
  workspace: OptimisticWorkspace<Entity>,
  selectOptimisticState: (state: State) => OptimisticState,
  selectStored: (state: State) => Entities<Entity>,
) {
  /** Screens compare what they get: an entity is only built anew when it, or what is laid over it, has changed. */
  const views = new WeakMap<Entity, { missing: readonly PendingOperation[]; built: Entity | null }>();

  function build(entity: Entity, state: OptimisticState): Entity | null {
    const missing = findMissing(workspace, entity, state);
    if (missing.length === 0) return entity;
    const known = views.get(entity);
    if (known && shallowEqual(known.missing, missing)) return known.built;
    const built = missing.reduce<Entity | null>(
      (changed, operation) => changed && applyOperation(workspace, changed, operation),
      entity,
    );
    views.set(entity, { missing, built });
    return built;
  }

  const selectAllBuilt = createSelector([selectStored, selectOptimisticState], (stored, state): Entities<Entity> => {
    if (state.operations.length === 0) return stored;
    const built = Object.values(stored).flatMap((entity) => build(entity, state) ?? []);
    return Object.fromEntries(built.map((entity) => [workspace.getId(entity), entity]));
  });

  return {
    selectBuilt: weakMapMemoize(
      (id: string) =>
        (state: State): Entity | undefined =>
          selectAllBuilt(state)[id],
    ),
    selectAllBuilt,
  };
}
