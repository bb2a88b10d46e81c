import { parseDate } from '../runtime/helpers/dates';
import { registeredLogger } from './logging';
import type { ServerIds } from './optimisticHelper';
import type { Aggregates, DeclaredOperations, OfflineOperation, PendingOperation } from './types';

export type MutateResults = Readonly<Record<string, unknown>>;

type Evidence = {
  /** What the server sent. */
  aggregates: Aggregates;
  /** Whether a snapshot came since the last answer. Only then does it mean something that an aggregate is missing. */
  isNewSnapshot: boolean;
};

const timeOf = (aggregate: unknown) => (aggregate as { updatedAt?: Date } | undefined)?.updatedAt?.getTime();

/** Whether the first is a later version than the second. Without a time on both, nothing can be said. */
export const isNewer = (aggregate: unknown, other: unknown) =>
  (timeOf(aggregate) ?? Number.NaN) > (timeOf(other) ?? Number.NaN);

function isShown(
  operation: OfflineOperation,
  { task: { name, payload, dependencies } }: PendingOperation,
  result: unknown,
  { aggregates, isNewSnapshot }: Evidence,
  deletedIds: ReadonlySet<string>,
): boolean {
  const isThere = (id: string) => id in aggregates || deletedIds.has(id);
  // An answer without content gives nothing to look for.
  if (result === undefined || result === null) return isNewSnapshot;
  if (operation.type === 'creations') return (result as ServerIds).every((id) => !id || isThere(id));
  if (operation.isDeletion && !isNewSnapshot) return false;
  if (operation.shouldAcknowledge) {
    try {
      return operation.shouldAcknowledge(aggregates, payload, result);
    } catch (error) {
      registeredLogger.current.error('Cannot tell whether the server shows', name, error);
      return isNewSnapshot;
    }
  }
  const { updatedAt } = result as { updatedAt?: unknown };
  if (!updatedAt) return isNewSnapshot;
  const answeredAt = parseDate(updatedAt).getTime();
  return dependencies.some((id) => (timeOf(aggregates[id]) ?? Number.NaN) >= answeredAt);
}

/** Positions, in ascending order, of the answered operations that need not be shown any more. */
export function findAcknowledged(
  operations: DeclaredOperations,
  pending: readonly PendingOperation[],
  results: MutateResults,
  evidence: Evidence,
): number[] {
  const acknowledged = new Set<number>();
  const deletedIds = new Set<string>();
  // From the end, since what was done to an aggregate before its deletion never shows in a snapshot.
  for (const [index, { task }] of [...pending.entries()].reverse()) {
    const operation = operations[task.name];
    if (!operation || !(task.id in results)) continue;
    const isUndone = task.dependencies.length > 0 && task.dependencies.every((id) => deletedIds.has(id));
    const result = results[task.id];
    if (!isUndone && !isShown(operation, { task }, result, evidence, deletedIds)) continue;
    acknowledged.add(index);
    if (operation.isDeletion) for (const id of task.dependencies) deletedIds.add(id);
  }

  /** A deletion that left before the creation would bring the aggregate back. */
  const isStillNeeded = (index: number) => {
    const task = pending[index]?.task;
    if (!task || !operations[task.name]?.isDeletion) return false;
    return pending.some(
      (earlier, position) =>
        position < index &&
        !acknowledged.has(position) &&
        earlier.task.dependencies.some((id) => task.dependencies.includes(id)),
    );
  };
  return [...acknowledged].filter((index) => !isStillNeeded(index)).sort((one, other) => one - other);
}
