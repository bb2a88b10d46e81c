import type { KeyValueStorage } from 'platform/storage/contract';
import { tabs as browserTabs, type Tabs } from 'platform/tabs';
import { useEffect, useState } from 'react';
import { Listeners } from '../runtime/listeners';
import { type FailureStrategy, type SignedInUser, TaskManager } from './taskManager';
import { type TaskExecutionStopReason, TaskStore } from './taskStore';
import type { OfflineTask } from './types';

/** Makes the queues that share a storage and a judgement of errors. */
export class TaskManagerUtils {
  readonly onTaskAppended = new Listeners();
  /** A run ended because there was no answer. */
  readonly onTaskDelayed = new Listeners();
  readonly onTaskSucceeded = new Listeners();
  private readonly taskManagers: TaskManager[] = [];

  constructor(
    readonly storage: KeyValueStorage,
    readonly handleTaskError: (error: unknown) => FailureStrategy,
    readonly user: SignedInUser,
    private readonly tabs: Tabs = browserTabs,
  ) {}

  getNamespaceStorageKey(name: string): string {
    return `offline-namespace-${name}`;
  }

  /** Two managers of one name would run the same tasks twice: each feature module creates its own once. */
  create(name: string): TaskManager {
    const taskStore = new TaskStore(this.storage, this.getNamespaceStorageKey(name));
    const taskManager = new TaskManager(name, taskStore, this.handleTaskError, this.user, this.tabs);
    taskManager.onTaskAdded.register(() => this.onTaskAppended.trigger());
    taskManager.onTaskDelayed.register(() => this.onTaskDelayed.trigger());
    taskManager.onTaskSucceeded.register(() => this.onTaskSucceeded.trigger());
    this.taskManagers.push(taskManager);
    return taskManager;
  }

  /** In the order in which they were created. */
  getCreatedTaskManagers(): readonly TaskManager[] {
    return this.taskManagers;
  }
}

type Namespace = { tasks: readonly OfflineTask[]; lastStopReason: TaskExecutionStopReason };
export type TaskManagerDump = { namespaces: Readonly<Record<string, Namespace>> };

/** All queues as they are stored, read anew after each change of one of them. */
export function useDumpNamespacedTaskManager(utils: TaskManagerUtils): TaskManagerDump {
  const [dump, setDump] = useState<TaskManagerDump>({ namespaces: {} });

  useEffect(() => {
    const taskManagers = [...utils.getCreatedTaskManagers()];
    let latest = 0;

    async function refresh() {
      latest += 1;
      const current = latest;
      const namespaces = await Promise.all(
        taskManagers.map(async (taskManager): Promise<[string, Namespace]> => {
          const tasks = await taskManager.getQueue();
          return [taskManager.name, { tasks, lastStopReason: await taskManager.getLastStopReason() }];
        }),
      );
      // A newer refresh may have been faster.
      if (current === latest) setDump({ namespaces: Object.fromEntries(namespaces) });
    }

    const unsubscribers = taskManagers.map(({ taskStore }) => taskStore.onUpdate.register(refresh));
    return () => {
      latest = -1;
      for (const unsubscribe of unsubscribers) unsubscribe();
    };
  }, [utils]);

  return dump;
}
