import type { OfflineTask } from './types';

/**
 * Files take long, and a large one on a bad network many tries. So one task that sends some is under way beside all others,
 * and only what is about the same waits for it.
 */
export class TasksWithFiles {
  underWay?: { taskId: string; ended: Promise<void> };
  /** Has not got through in the present run. */
  stuck?: OfflineTask;
  /** Ids of those that have not got through: the next try is for others. */
  private readonly postponed = new Set<string>();
  private readonly names = new Set<string>();

  register(taskName: string): void {
    this.names.add(taskName);
  }

  includes({ name }: OfflineTask): boolean {
    return this.names.has(name);
  }

  /** `sending` tells whether the task is over. */
  begin(task: OfflineTask, sending: Promise<boolean>): void {
    const ended = sending.then((isOver) => {
      this.underWay = undefined;
      if (isOver) return;
      this.stuck = task;
      this.postponed.add(task.id);
    });
    this.underWay = { taskId: task.id, ended };
  }

  mustWait(task: OfflineTask): boolean {
    const isOneTooMany = this.underWay !== undefined || this.stuck !== undefined;
    return this.includes(task) && (isOneTooMany || this.postponed.has(task.id));
  }

  /** False if there is none for whom another try is left. */
  allowAnotherTry(): boolean {
    const isAnyLeft = this.postponed.size > 0;
    this.postponed.clear();
    return isAnyLeft;
  }
}
