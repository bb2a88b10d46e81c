import { parseDate } from '../runtime/helpers/dates';
import { registeredLogger } from './logging';
import type { ServerIds } from './optimisticHelper';
import type { Aggregates, DeclaredOperations, OfflineOperation, OfflineTask, PendingOperation } from './types';

export type MutateResults = Readonly<Record<string, unknown>>;

type Evidence = {
  /** What the server sent. */
  aggregates: Aggregates;
  /** Every id that a snapshot had since the start, and those that the server is known to have no more. */
  receivedIds: ReadonlySet<string>;
  /** Whether a snapshot came since the last answer. */
  isNewSnapshot: boolean;
};

const timeOf = (aggregate: unknown) =>
  (aggregate as { updatedAt?: Date } | undefined)?.updatedAt?.getTime() ?? Number.NaN;

/** Whether the first is a later version than the second. Without a time on both, nothing can be said. */
export const isNewer = (aggregate: unknown, other: unknown) => timeOf(aggregate) > timeOf(other);

function isShown(
  { type, isDeletion, shouldAcknowledge }: OfflineOperation,
  { name, payload, dependencies }: OfflineTask,
  result: unknown,
  { aggregates, receivedIds, isNewSnapshot }: Evidence,
  deletedIds: ReadonlySet<string>,
): boolean {
  // An answer without content gives nothing to look for. A deletion needs none.
  if ((result === undefined || result === null) && !isDeletion) return isNewSnapshot;
  if (type === 'creations') {
    // What was received once and is missing now, somebody else has deleted.
    return (result as ServerIds).every((id) => !id || id in aggregates || receivedIds.has(id) || deletedIds.has(id));
  }
  if (shouldAcknowledge) {
    try {
      return shouldAcknowledge(aggregates, payload, result, receivedIds);
    } catch (error) {
      registeredLogger.current.error('Cannot tell whether the server shows', name, error);
      return isNewSnapshot;
    }
  }
  const { updatedAt } = result as { updatedAt?: unknown };
  if (!updatedAt) return isNewSnapshot;
  const answeredAt = parseDate(updatedAt).getTime();
  return dependencies.some((id) => timeOf(aggregates[id]) >= answeredAt);
}

/** Positions, in ascending order, of the answered operations that need not be shown any more. */
export function findAcknowledged(
  operations: DeclaredOperations,
  pending: readonly PendingOperation[],
  results: MutateResults,
  evidence: Evidence,
): number[] {
  const { receivedIds, isNewSnapshot } = evidence;
  const acknowledged = new Set<number>();
  const deletedIds = new Set<string>();
  const findEarlier = (index: number, id: string) =>
    pending.flatMap(({ task }, position) => (position < index && task.dependencies.includes(id) ? [position] : []));

  /**
   * An aggregate may be missing just because nobody has asked for it yet. It counts as gone once it was there, or when
   * it was made on this device and deleted before any snapshot had it.
   */
  const isGone = (index: number, id: string) =>
    receivedIds.has(id) ||
    (isNewSnapshot &&
      findEarlier(index, id).some((at) => operations[pending[at]?.task.name ?? '']?.type === 'creations'));

  // From the end, since what was done to an aggregate before its deletion never shows in a snapshot.
  for (const [index, { task }] of [...pending.entries()].reverse()) {
    const operation = operations[task.name];
    if (!operation || !(task.id in results)) continue;
    const isUndone = task.dependencies.length > 0 && task.dependencies.every((id) => deletedIds.has(id));
    if (!isUndone && !isShown(operation, task, results[task.id], evidence, deletedIds)) continue;
    if (operation.isDeletion) {
      if (!task.dependencies.every((id) => isGone(index, id))) continue;
      for (const id of task.dependencies) deletedIds.add(id);
    }
    acknowledged.add(index);
  }

  /** A deletion that left before the creation would bring the aggregate back. */
  const isStillNeeded = (index: number) => {
    const task = pending[index]?.task;
    if (!task || !operations[task.name]?.isDeletion) return false;
    return task.dependencies.some((id) => findEarlier(index, id).some((earlier) => !acknowledged.has(earlier)));
  };
  return [...acknowledged].filter((index) => !isStillNeeded(index)).sort((one, other) => one - other);
}
