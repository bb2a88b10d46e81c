import { createNextState } from '@reduxjs/toolkit';
import { uuid } from '../runtime/device';
import { registeredLogger } from './logging';
import { collectIds, isRecord } from './plainData';
import type { DeclaredOperations, OfflineOperation, OfflineTask, Payload } from './types';

/** In a list of server ids, nothing stands for an id that got lost with an answer. */
export type ServerIds = readonly (string | null | undefined)[];

const isId = (value: unknown) => typeof value === 'string' && value !== '';

const isListOfIds = (value: unknown): value is ServerIds =>
  Array.isArray(value) && value.some(isId) && value.every((id) => isId(id) || id === null || id === undefined);

function warnUnless(isValid: boolean, feature: string, operationName: string): boolean {
  if (!isValid) registeredLogger.current.warn('No ids in the result of', `${feature}/${operationName}`);
  return isValid;
}

/** The ids that an operation gives to what it creates, and what becomes of them. */
export const OptimisticHelper = {
  isValidCreationResult: (feature: string, operationName: string, result: unknown): result is ServerIds =>
    warnUnless(isListOfIds(result), feature, operationName),

  isValidCustomCreationResult: (
    feature: string,
    operationName: string,
    result: unknown,
  ): result is { ids: ServerIds } => warnUnless(isRecord(result) && isListOfIds(result.ids), feature, operationName),

  /** From a list, a single id, or what the back end calls `id`. Nothing when there is no id in it. */
  readCreatedIds(answer: unknown): ServerIds | undefined {
    const ids = Array.isArray(answer) ? answer : [isRecord(answer) ? answer.id : answer];
    return isListOfIds(ids) ? ids : undefined;
  },

  allocateIds({ type, creates }: OfflineOperation, payload: Payload): { ids?: string[]; allocatedIds?: string[] } {
    if (!creates) return {};
    const ids = Array.from({ length: creates(payload) }, uuid);
    return type === 'creations' ? { ids } : { allocatedIds: ids };
  },

  getAllocatedIds({ type }: OfflineOperation, payload: Payload): readonly string[] {
    const { ids, allocatedIds } = payload as { ids?: string[]; allocatedIds?: string[] };
    return (type === 'creations' ? ids : allocatedIds) ?? [];
  },

  /** The ids of this device that the server's are to replace, also when an earlier answer has done so already. */
  getGivenIds: (operation: OfflineOperation, { givenIds, payload }: OfflineTask): readonly string[] =>
    givenIds ?? OptimisticHelper.getAllocatedIds(operation, payload),

  /** The server's ids for those that the task allocated, place by place. Empty when there is nothing to replace. */
  getServerIds(feature: string, operation: OfflineOperation, task: OfflineTask, result: unknown): ServerIds {
    if (!operation.creates) return [];
    if (operation.type === 'creations') {
      return OptimisticHelper.isValidCreationResult(feature, task.name, result) ? result : [];
    }
    return OptimisticHelper.isValidCustomCreationResult(feature, task.name, result) ? result.ids : [];
  },

  /** From an id of this device to the server's; those that got lost are left out. */
  pairIds(ids: ServerIds, by: ServerIds): Map<string, string> {
    const pairs = new Map<string, string>();
    for (const [index, id] of ids.entries()) {
      const serverId = by[index];
      if (id && serverId) pairs.set(id, serverId);
    }
    return pairs;
  },

  /** The payload with the server's ids; the same object when it has none to replace. */
  replaceIds(operation: OfflineOperation, payload: Payload, serverIds: ReadonlyMap<string, string>): Payload {
    // Most payloads hold none, and finding that out is much cheaper than a draft of each.
    const ids = collectIds(payload, serverIds);
    if (ids.size === 0) return payload;
    return createNextState(payload, (draft) => {
      for (const id of ids) operation.replaceId(draft, id, serverIds.get(id) ?? id);
    });
  },

  /** What the task has to know of its payload, to find its place among the others. */
  describeTarget: (operation: OfflineOperation, payload: Payload): Pick<OfflineTask, 'dependencies' | 'fields'> => ({
    dependencies: operation.gatherIds(payload),
    fields: operation.gatherFields?.(payload),
  }),

  /**
   * What a refused creation takes along: tells, of one later task after the other, whether all that it is about will
   * never exist. A task that is also about something else may still do its work there.
   */
  createOrphanTest(operations: DeclaredOperations, refused: OfflineTask): (task: OfflineTask) => boolean {
    const getCreatedIds = ({ name, payload }: OfflineTask) => {
      const operation = operations[name];
      return operation?.type === 'creations' ? OptimisticHelper.getAllocatedIds(operation, payload) : [];
    };
    const lostIds = new Set(getCreatedIds(refused));

    return (task) => {
      const createdIds = getCreatedIds(task);
      const neededIds = task.dependencies.filter((id) => !createdIds.includes(id));
      const isOrphan = neededIds.length > 0 && neededIds.every((id) => lostIds.has(id));
      if (isOrphan) for (const id of createdIds) lostIds.add(id);
      return isOrphan;
    };
  },
};
