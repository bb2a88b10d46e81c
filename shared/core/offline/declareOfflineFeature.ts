import { HttpError } from '../backend/errors';
import { parseDate } from '../runtime/helpers/dates';
import type { Builder } from './builders';
import { registeredLogger } from './logging';
import { OptimisticHelper } from './optimisticHelper';
import { isRecord } from './plainData';
import type { TaskHandler, TaskManager } from './taskManager';
import type { DeclaredOperations, OfflineOperation } from './types';

/** One kind of aggregate that can be edited offline. */
export type OfflineFeature<Operations extends DeclaredOperations = DeclaredOperations> = {
  readonly name: string;
  readonly userDeclaredOperations: Operations;
  readonly taskManager: TaskManager;
};

type Builders = Readonly<Record<string, Builder>>;

type OperationsOf<Declared extends Builders> = {
  readonly [Name in keyof Declared]: ReturnType<Declared[Name]['getOperation']>;
};

/**
 * A request that the back end has served before is done: only its answer was lost. The back end may repeat that answer
 * with the refusal, in the form in which it travels.
 */
function readRepeatedAnswer({ details }: HttpError): unknown {
  const answer = details?.result;
  return isRecord(answer) && answer.updatedAt ? { ...answer, updatedAt: parseDate(answer.updatedAt) } : answer;
}

const createHandler =
  (operation: OfflineOperation, serverIds: ReadonlyMap<string, string>): TaskHandler =>
  async (payload, task, once) => {
    let answer: unknown;
    try {
      answer = await operation.mutate(OptimisticHelper.replaceIds(operation, payload, serverIds), task, once);
    } catch (error) {
      if (!HttpError.isRequestAlreadyMade(error)) throw error;
      answer = readRepeatedAnswer(error);
    }
    return operation.type === 'creations' ? OptimisticHelper.readCreatedIds(answer) : answer;
  };

/** Ties the operations of a feature to its queue. That is all a start without interface needs to send them. */
export function DeclareOfflineFeature(name: string) {
  const logger = registeredLogger.current.createSubLogger(['Root']);

  return <Declared extends Builders>(
    builders: Declared,
    taskManager: TaskManager,
  ): OfflineFeature<OperationsOf<Declared>> => {
    const operations: DeclaredOperations = Object.fromEntries(
      Object.entries(builders).map(([operationName, builder]) => [operationName, builder.getOperation()]),
    );
    /** Another tab may queue an edit under an id of this device that the back end has just replaced. */
    const knownServerIds = new Map<string, string>();
    for (const [operationName, operation] of Object.entries(operations)) {
      taskManager.register(operationName, createHandler(operation, knownServerIds), operation);
    }

    taskManager.onTaskSucceeded.register(async (task, result) => {
      const creation = operations[task.name];
      if (!creation) return;
      const serverIds = OptimisticHelper.getServerIds(name, creation, task, result);
      if (serverIds.length === 0) return;
      const allocatedIds = OptimisticHelper.getGivenIds(creation, task);
      const pairs = OptimisticHelper.pairIds(allocatedIds, serverIds);
      for (const [id, serverId] of pairs) knownServerIds.set(id, serverId);

      await taskManager.edit((queued) => {
        const operation = operations[queued.name];
        if (!operation) return;
        if (serverIds.length < allocatedIds.length) logger.error('Optimistically created more ids than persisted');
        // It stays queued until its answer is written down, and whoever ends before that leaves it to another tab.
        if (queued.id === task.id) queued.givenIds = [...allocatedIds];
        queued.payload = OptimisticHelper.replaceIds(operation, queued.payload, pairs);
        Object.assign(queued, OptimisticHelper.describeTarget(operation, queued.payload));
      });
    });

    taskManager.onTaskSkipped.register(async (task) => {
      if (operations[task.name]?.type !== 'creations') return;
      await taskManager.taskStore.delete(OptimisticHelper.createOrphanTest(operations, task));
    });

    return { name, userDeclaredOperations: operations as OperationsOf<Declared>, taskManager };
  };
}
