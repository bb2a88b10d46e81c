import type { KeyValueStorage } from 'platform/storage/contract';
import { Listeners } from '../runtime/listeners';
import { PromiseQueue } from '../runtime/promiseQueue';
import { registeredLogger } from './logging';
import { isRecord } from './plainData';
import { markDates, restoreDates } from './storedDates';
import type { OfflineTask } from './types';

export const taskExecutionStopReasons = ['never-ran', 'halt', 'finished', 'timeout'] as const;

/** Why the last run of a queue ended. */
export type TaskExecutionStopReason = (typeof taskExecutionStopReasons)[number];

/** A queue as it is stored, head first. */
export type TaskStoreModel<Task extends OfflineTask = OfflineTask> = {
  taskExecutionStopReason: TaskExecutionStopReason;
  tasks: Task[];
};

type Change<Task extends OfflineTask> = (model: TaskStoreModel<Task>) => TaskStoreModel<Task>;

/** There may be room again, and the phone may end the app before anything else is done. */
const RETRY_PAUSE_MS = 5_000;

/** One stored queue. It is always read and written whole, and only in turn. */
export class TaskStore<Task extends OfflineTask = OfflineTask> {
  readonly queue = new PromiseQueue();
  /** Told after each change. */
  readonly onUpdate = new Listeners();
  /** As this process has last read or written it. */
  private known?: TaskStoreModel<Task>;
  /**
   * Changes that a full device has not taken. They are laid over what is read, and written with the next one: what somebody
   * does may leave all the same.
   */
  private unwritten: Change<Task>[] = [];
  private retry?: ReturnType<typeof setTimeout>;
  /** Tasks that join the next write. */
  private joining?: { tasks: Task[]; written: Promise<void> };

  constructor(
    readonly storage: KeyValueStorage,
    readonly storageKey: string,
  ) {}

  getNamespace(): Promise<TaskStoreModel<Task>> {
    return this.inTurn(async () => {
      this.known = this.layOver(await this.read());
      return this.known;
    });
  }

  checkTaskStoreModelValidity(value: unknown): value is TaskStoreModel<Task> {
    return (
      isRecord(value) &&
      Array.isArray(value.tasks) &&
      taskExecutionStopReasons.some((reason) => reason === value.taskExecutionStopReason)
    );
  }

  async loadAll(): Promise<Task[]> {
    const { tasks } = await this.getNamespace();
    return restoreDates(tasks);
  }

  /** The first task that is wanted. It stays in the queue. */
  async take(isWanted: (task: Task) => boolean = () => true): Promise<Task | undefined> {
    const { tasks } = await this.getNamespace();
    return restoreDates(tasks.find(isWanted));
  }

  /** As `take`, by what is known of the queue: a run that asked the storage about each task would mostly do that. */
  takeKnown(isWanted: (task: Task) => boolean): Task | undefined {
    return restoreDates(this.known?.tasks.find(isWanted));
  }

  append(task: Task): Promise<void> {
    // Tasks that wait for the same turn are written together, so that a burst costs one write and not one each.
    this.joining ??= this.openWrite();
    this.joining.tasks.push(markDates(task));
    return this.joining.written;
  }

  /** Until what was appended before is stored, or a full device has refused it. */
  untilWritten(): Promise<void> {
    return this.queue.queue(async () => {});
  }

  /** Whether there are tasks that a full device has not taken: they would be lost with the app. */
  hasUnwrittenTasks(): boolean {
    return this.layOver({ taskExecutionStopReason: 'never-ran', tasks: [] }).tasks.length > 0;
  }

  /** Calls the function on every task, which it changes in place. */
  edit(edit: (task: Task) => void): Promise<void> {
    return this.change((model) => {
      const tasks = restoreDates(model.tasks);
      tasks.forEach(edit);
      return { ...model, tasks: markDates(tasks) };
    });
  }

  delete(isObsolete: (task: Task) => boolean): Promise<void> {
    return this.change((model) => ({ ...model, tasks: model.tasks.filter((task) => !isObsolete(task)) }));
  }

  setLastStopReason(taskExecutionStopReason: TaskExecutionStopReason): Promise<void> {
    return this.change((model) => ({ ...model, taskExecutionStopReason }));
  }

  async getLastStopReason(): Promise<TaskExecutionStopReason> {
    return (await this.getNamespace()).taskExecutionStopReason;
  }

  private openWrite() {
    const tasks: Task[] = [];
    const written = this.change((model) => {
      this.joining = undefined;
      return { ...model, tasks: [...model.tasks, ...tasks] };
    }).catch((error) => {
      // No later task may join a write that has failed.
      this.joining = undefined;
      throw error;
    });
    return { tasks, written };
  }

  private async change(change: Change<Task>): Promise<void> {
    await this.inTurn(async () => {
      // Read anew, since others may write it as well.
      const read = await this.read();
      const renew = (stored: unknown) => {
        this.known = change(this.layOver(this.checkTaskStoreModelValidity(stored) ? stored : read));
        return this.known;
      };
      try {
        if (this.storage.changeItem) await this.storage.changeItem(this.storageKey, renew);
        else await this.storage.setItem(this.storageKey, renew(read));
        this.unwritten = [];
      } catch (error) {
        // Where the change itself fails, this does so again.
        renew(read);
        registeredLogger.current.error('Cannot write', this.storageKey, error);
        this.unwritten.push(change);
        clearTimeout(this.retry);
        this.retry = setTimeout(() => this.writeAgain(), RETRY_PAUSE_MS);
      }
    });
    this.onUpdate.trigger().catch(console.error);
  }

  private writeAgain(): void {
    const unchanged: Change<Task> = (model) => model;
    if (this.unwritten.length > 0) this.change(unchanged).catch(console.error);
  }

  private layOver(model: TaskStoreModel<Task>): TaskStoreModel<Task> {
    return this.unwritten.reduce((changed, change) => change(changed), model);
  }

  private inTurn<Result>(job: () => Promise<Result>): Promise<Result> {
    // What comes after this job must not join a write before it.
    this.joining = undefined;
    return this.queue.queue(job);
  }

  private async read(): Promise<TaskStoreModel<Task>> {
    const stored = await this.storage.getItem(this.storageKey);
    if (this.checkTaskStoreModelValidity(stored)) return stored;
    // Someone's work may still be read out of it.
    if (stored !== undefined) await this.storage.setItem(`${this.storageKey}-unreadable-${Date.now()}`, stored);
    registeredLogger.current.warn('Creating pristine TaskStoreModel for ', this.storageKey);
    const pristine: TaskStoreModel<Task> = { taskExecutionStopReason: 'never-ran', tasks: [] };
    await this.storage
      .setItem(this.storageKey, pristine)
      .catch((error) => registeredLogger.current.error('Cannot write', this.storageKey, error));
    return pristine;
  }
}
