import { PromiseQueue } from '../runtime/promiseQueue';
import type { OfflineLogger } from './logging';
import type { Success } from './otherTabs';
import { TaskStore } from './taskStore';
import type { AnsweredTask, OfflineTask } from './types';

/**
 * How long done work is kept for the screen. The server's aggregates show it as soon as there is a network; what they
 * still don't show after a weekend in the basement was undone by others.
 */
const ANSWERED_LIMIT_MS = 72 * 3_600_000;

/**
 * Queues are read and written whole. With hundreds of tasks that takes as long as sending one, so what is done is written
 * down at intervals. A process that dies in between sends those tasks again, under the ids that the back end knows.
 */
const STORING_INTERVAL_MS = 250;

/**
 * Moves tasks that are done from the stored queue to a list beside it. A background run leaves nothing in the store: without
 * that list, what it sent would be missing on the next screen.
 */
export class DoneTasks {
  /** The stored queue still has them. */
  private readonly leaving = new Map<string, Success>();
  private answersToStore: AnsweredTask[] = [];
  private readonly answeredStore: TaskStore<AnsweredTask>;
  private readonly storing = new PromiseQueue();
  private storedAt = Number.NEGATIVE_INFINITY;

  constructor(
    private readonly taskStore: TaskStore,
    private readonly tellTabs: (success: Success) => void,
    private readonly logger: OfflineLogger,
  ) {
    this.answeredStore = new TaskStore(taskStore.storage, `${taskStore.storageKey}-answered`);
  }

  add(task: OfflineTask, result: unknown): void {
    this.leaving.set(task.id, { outcome: 'succeeded', task, result });
    this.answersToStore.push({ ...task, result, answeredAt: Date.now() });
  }

  isLeaving(taskId: string): boolean {
    return this.leaving.has(taskId);
  }

  /** The next task doesn't wait for the storage. */
  storeAtIntervals(): void {
    if (performance.now() - this.storedAt < STORING_INTERVAL_MS) return;
    this.storedAt = Number.POSITIVE_INFINITY;
    void this.tryToStore().then(() => {
      this.storedAt = performance.now();
    });
  }

  /** What can't be written down now is at the next time, or as the run ends. */
  tryToStore(): Promise<void> {
    return this.store().catch((error) => this.logger.error('Cannot write down what was done', error));
  }

  /** Writes down what was done since the last time, unless somebody else is still doing so: then after them. */
  store(): Promise<void> {
    return this.storing.queue(() => this.storeNew());
  }

  /** All that the screen may still have to show. */
  async loadAnswered(): Promise<AnsweredTask[]> {
    const isOutdated = ({ answeredAt }: AnsweredTask) => answeredAt < Date.now() - ANSWERED_LIMIT_MS;
    const answered = await this.answeredStore.loadAll();
    if (answered.some(isOutdated)) await this.answeredStore.delete(isOutdated);
    return answered.filter((task) => !isOutdated(task));
  }

  async forgetAnswered(taskIds: ReadonlySet<string | undefined>): Promise<void> {
    this.answersToStore = this.answersToStore.filter(({ id }) => !taskIds.has(id));
    await this.answeredStore.delete(({ id }) => taskIds.has(id));
  }

  private async storeNew(): Promise<void> {
    if (this.leaving.size === 0) return;
    const leaving = new Map(this.leaving);
    const answers = this.answersToStore;
    this.answersToStore = [];
    // In this order: a task that neither of the two has would be missing on the screen.
    await Promise.all(answers.map((answer) => this.answeredStore.append(answer))).catch((error) =>
      this.logger.error('Cannot keep answers', error),
    );
    await this.taskStore.delete(({ id }) => leaving.has(id));
    for (const [id, success] of leaving) {
      this.leaving.delete(id);
      this.tellTabs(success);
    }
    this.storedAt = performance.now();
  }
}
