import type { Tabs } from 'platform/tabs/contract';
import { HttpError } from '../backend/errors';
import { Listeners } from '../runtime/listeners';
import { DoneTasks } from './doneTasks';
import { HeldWork } from './heldWork';
import { type OfflineLogger, registeredLogger, registeredTracking } from './logging';
import { connectTabs, explain } from './otherTabs';
import type { TaskExecutionStopReason, TaskStore } from './taskStore';
import { TasksWithFiles } from './tasksWithFiles';
import type { AnsweredTask, OfflineTask, Once, Payload } from './types';

/**
 * What becomes of a task that failed: dropped with all tasks about the same aggregates, dropped alone, or kept in its place
 * until a later run.
 */
export type FailureStrategy = 'delete-related' | 'skip' | 'halt';

export type TaskRunResult = 'empty' | 'success' | 'timed-out' | 'partial-success';

/** Thrown by an operation that knows itself what its failure means for the queue. */
export class TaskExecutionError extends Error {
  override name = 'TaskExecutionError';
  constructor(
    readonly strategy: FailureStrategy,
    cause?: unknown,
  ) {
    super(cause instanceof Error ? cause.message : undefined, cause === undefined ? undefined : { cause });
  }
}

/** Whoever is signed in on this device. */
export interface SignedInUser {
  /** A start only knows once the sign-in of the last one is restored. */
  readonly restored: Promise<unknown>;
  getId(): string | undefined;
}

interface TaskHandlers {
  handle(payload: Payload, task: OfflineTask, once: Once): Promise<unknown>;
}
export type TaskHandler = TaskHandlers['handle'];

const textOf = (error: unknown, member: 'name' | 'message', fallback: string) => {
  const text = (error as Record<string, unknown> | null | undefined)?.[member];
  return typeof text === 'string' ? text : fallback;
};

/**
 * Runs one stored queue: a task at a time, and beside it one that sends files. A task leaves the queue once it is done or
 * given up, never before.
 */
export class TaskManager {
  /** A task is done; its result may not be known. */
  readonly onTaskSucceeded = new Listeners<[task: OfflineTask, result: unknown]>();
  readonly onTaskAdded = new Listeners<[task: OfflineTask]>();
  readonly onTaskFailed = new Listeners<[task: OfflineTask, error: unknown]>();
  readonly onTaskDelayed = new Listeners<[task: OfflineTask]>();
  readonly onTaskSkipped = new Listeners<[task: OfflineTask, error: unknown]>();
  readonly onReset = new Listeners();
  readonly registry = new Map<string, TaskHandler>();
  shouldStop = false;
  /** Of this process only: a restart tries again whatever ended the last run. */
  lastStopReason?: TaskExecutionStopReason;
  executing?: Promise<TaskRunResult>;
  /** Since the last request was sent, someone had reason to think that it is worth trying. */
  private isAskedAgain = false;
  private readonly doneTasks: DoneTasks;
  private readonly files = new TasksWithFiles();
  /** Ends the pause of a run that has nothing left to do but to wait for files. */
  wakeUp = () => {};
  /** Whether the present run may go on by what is known of the stored queue. */
  private isQueueKnown = false;
  private readonly logger: OfflineLogger;
  /** To be called once the stored queue says the same: a tab that opens meanwhile reads it there. */
  private readonly tellTabs: ReturnType<typeof connectTabs>;

  constructor(
    readonly name: string,
    readonly taskStore: TaskStore,
    readonly handleTaskError: (error: unknown) => FailureStrategy,
    readonly user: SignedInUser,
    private readonly tabs: Tabs,
  ) {
    this.logger = registeredLogger.current.createSubLogger(['SimpleTaskManager', name]);
    this.tellTabs = connectTabs(this, tabs);
    this.doneTasks = new DoneTasks(taskStore, this.tellTabs, this.logger);
  }

  register(taskName: string, handler: TaskHandler, { sendsFiles }: { sendsFiles?: true } = {}): void {
    this.registry.set(taskName, handler);
    if (sendsFiles) this.files.register(taskName);
  }

  async handle(task: OfflineTask): Promise<unknown> {
    return this.registry.get(task.name)?.(task.payload, task, this.rememberSteps(task));
  }

  /** Resolves once the task is stored, or kept in memory on a full device. Tasks are stored in the order of the calls. */
  async enqueue(task: OfflineTask): Promise<void> {
    // Neither a slow listener nor a failing one may come between the task and its queue.
    this.onTaskAdded.trigger(task).catch((error) => this.logger.error('onTaskAdded', error));
    await this.taskStore.append({ ...task, userId: this.user.getId() });
    // Somebody is at work, and what they do mustn't wait for a file that outlasts the background job.
    this.shouldStop = false;
    this.wakeUp();
    this.tellTabs({ outcome: 'added' });
    this.executeAfterAppend().catch(console.error);
  }

  /** Runs the queue, or joins the run in progress. */
  execute(): Promise<TaskRunResult> {
    this.shouldStop = false;
    if (this.executing) this.isAskedAgain = true;
    this.wakeUp();
    return this.start();
  }

  /** Ends the run in progress before its next task, unless another one is added. */
  async stop(): Promise<true> {
    this.shouldStop = true;
    this.isAskedAgain = false;
    return true;
  }

  async reset(): Promise<void> {
    this.isQueueKnown = false;
    await this.taskStore.delete(() => true);
    await this.onReset.trigger();
  }

  getQueue(): Promise<OfflineTask[]> {
    return this.taskStore.loadAll();
  }

  /** What the screen of whoever is signed in must show on top of the server's aggregates. */
  async getOwnWork(): Promise<{ answered: AnsweredTask[]; queued: OfflineTask[] }> {
    await this.user.restored;
    await this.doneTasks.store();
    // Asked in this order, so that a task that is answered in between is in both lists rather than in none.
    const [queued, answered] = await Promise.all([this.getQueue(), this.doneTasks.loadAnswered()]);
    if (!this.user.getId()) return { answered: [], queued: [] };
    return {
      answered: answered.filter((task) => this.isOwn(task)),
      queued: queued.filter((task) => this.isOwn(task)),
    };
  }

  /** Done work that the server's aggregates show needs no keeping. */
  forgetAnswered(taskIds: ReadonlySet<string | undefined>): Promise<void> {
    return this.doneTasks.forgetAnswered(taskIds);
  }

  getLastStopReason(): Promise<TaskExecutionStopReason> {
    return this.taskStore.getLastStopReason();
  }

  edit(edit: (task: OfflineTask) => void): Promise<void> {
    return this.taskStore.edit(edit);
  }

  async setLastStopReason(reason: TaskExecutionStopReason): Promise<void> {
    this.lastStopReason = reason;
    await this.taskStore.setLastStopReason(reason);
  }

  private isOwn({ userId }: OfflineTask): boolean {
    return userId === undefined || userId === this.user.getId();
  }

  private async executeAfterAppend(): Promise<void> {
    // A run that is just ending may have looked for its next task before this one was there.
    await this.executing?.catch(() => {});
    if (this.lastStopReason !== 'halt') await this.start();
  }

  private start(): Promise<TaskRunResult> {
    if (!this.executing) {
      this.shouldStop = false;
      this.executing = this.run();
    }
    return this.executing;
  }

  private async run(): Promise<TaskRunResult> {
    try {
      for (;;) {
        // Two tabs that send the same at once take its files from each other.
        const result = await this.tabs.takeTurn(this.taskStore.storageKey, () =>
          this.executeWithoutDeduplication().finally(() => this.doneTasks.store()),
        );
        const isLeftInMiddle = result === 'partial-success' || result === 'timed-out';
        // The network may have come back while the last request was still failing, and nothing would say so again.
        if (!isLeftInMiddle || !this.isAskedAgain) return result;
        this.isAskedAgain = false;
      }
    } finally {
      this.executing = undefined;
    }
  }

  private async executeWithoutDeduplication(): Promise<TaskRunResult> {
    this.track('starting');
    await this.user.restored;
    this.isQueueKnown = false;
    this.files.stuck = undefined;
    let isEmpty = true;
    let isHalted = false;
    for (;;) {
      // Before the queue is read: whoever calls in between is heard.
      const isCalled = new Promise<void>((resolve) => {
        this.wakeUp = resolve;
      });
      if (this.isAskedAgain) isHalted = false;
      const isSignedIn = this.user.getId() !== undefined;
      const task: OfflineTask | undefined = isHalted ? undefined : await this.findNext();
      if (task && isSignedIn && !this.shouldStop) {
        isEmpty = false;
        isHalted = !(await this.send(task));
        continue;
      }
      const isCutShort = task !== undefined && this.shouldStop;
      // Whoever has the app open needn't wait for the next job. Elsewhere the phone lets no time pass until then.
      if (isCutShort) await this.tell(this.onTaskDelayed.trigger(task));
      if (this.files.underWay) {
        // It may take minutes.
        await this.doneTasks.tryToStore();
        await Promise.race([this.files.underWay?.ended, isCalled]);
        continue;
      }
      if (isCutShort) return this.finish('timed-out', 'timeout');
      if (task || isHalted) {
        await this.setLastStopReason('halt');
        return 'partial-success';
      }
      if (this.files.stuck) return this.finishWithout(this.files.stuck);
      if (this.files.allowAnotherTry()) continue;
      return isEmpty ? this.finish('empty') : this.finish('success', 'finished');
    }
  }

  /** The first task that may be sent now. */
  private async findNext(): Promise<OfflineTask | undefined> {
    const known = this.isQueueKnown ? this.taskStore.takeKnown(this.createTurnTest()) : undefined;
    this.isQueueKnown = true;
    return known ?? this.taskStore.take(this.createTurnTest());
  }

  /** Tells, of one queued task after the other, whether it may be sent now. */
  private createTurnTest(): (task: OfflineTask) => boolean {
    const isSignedIn = this.user.getId() !== undefined;
    const held = new HeldWork();
    return (task) => {
      // Other people's tasks wait for them, and for nobody else.
      if (isSignedIn && !this.isOwn(task)) return false;
      // What comes after files goes by the ids that they got, which may only just be written into it.
      const isUnderWay = task.id === this.files.underWay?.taskId;
      if (!isUnderWay && this.doneTasks.isLeaving(task.id)) return false;
      const isHeld = this.files.mustWait(task) || held.concerns(task);
      if (isHeld) held.add(task);
      return !isHeld;
    };
  }

  private async finish(state: TaskRunResult, reason?: TaskExecutionStopReason): Promise<TaskRunResult> {
    if (reason) await this.setLastStopReason(reason);
    // Nothing waits for whoever is signed in, so what halted an earlier run was somebody else's.
    else this.lastStopReason = undefined;
    this.track('finished', { state });
    return state;
  }

  /** All but files got through: what is done next may leave at once. */
  private async finishWithout(stuck: OfflineTask): Promise<TaskRunResult> {
    await this.setLastStopReason('halt');
    this.lastStopReason = undefined;
    await this.tell(this.onTaskDelayed.trigger(stuck));
    return 'partial-success';
  }

  /** False if the others have to wait, too. */
  private async send(task: OfflineTask): Promise<boolean> {
    if (this.files.includes(task)) {
      this.files.begin(task, this.performBeside(task));
      return true;
    }
    const isOver = await this.perform(task);
    if (!isOver) await this.tell(this.onTaskDelayed.trigger(task));
    return isOver;
  }

  private performBeside(task: OfflineTask): Promise<boolean> {
    return this.perform(task).catch((error) => {
      this.logger.error('Cannot note what became of files', error);
      return false;
    });
  }

  /** False if the task is still to be done. */
  private async perform(task: OfflineTask): Promise<boolean> {
    let result: unknown;
    this.isAskedAgain = false;
    try {
      result = await this.handle(task);
    } catch (error) {
      return this.giveUp(task, error);
    }
    // From here on the work is done: no failure of ours may make it look undone.
    this.doneTasks.add(task, result);
    await this.tell(this.onTaskSucceeded.trigger(task, result));
    this.doneTasks.storeAtIntervals();
    return true;
  }

  private async giveUp(task: OfflineTask, error: unknown): Promise<boolean> {
    const strategy = this.chooseStrategy(task, error);
    this.report(task, error, strategy);
    switch (strategy) {
      case 'delete-related':
        await this.tell(this.onTaskFailed.trigger(task, error));
        await this.taskStore.delete(
          ({ id, dependencies }) => id === task.id || dependencies.some((one) => task.dependencies.includes(one)),
        );
        this.tellTabs({ outcome: 'failed', task, explanation: explain(error) });
        return true;
      case 'skip':
        await this.tell(this.onTaskSkipped.trigger(task, error));
        await this.taskStore.delete(({ id }) => id === task.id);
        this.tellTabs({ outcome: 'skipped', task, explanation: explain(error) });
        return true;
      case 'halt':
        return false;
      default:
        // Kept, since nothing says that it may be dropped.
        this.logger.error('Unknown strategy ', strategy);
        return false;
    }
  }

  private chooseStrategy(task: OfflineTask, error: unknown): FailureStrategy {
    // Signed out meanwhile: the back end refused a stranger, not the task.
    if (!this.isOwn(task)) return 'halt';
    return error instanceof TaskExecutionError ? error.strategy : this.handleTaskError(error);
  }

  private async tell(told: Promise<unknown>): Promise<void> {
    await told.catch((error) => this.logger.error('Cannot tell what became of a task', error));
  }

  private rememberSteps(task: OfflineTask): Once {
    return async <Answer>(step: string, run: () => Promise<Answer>) => {
      if (task.answers && step in task.answers) return task.answers[step] as Answer;
      const answer = await run();
      task.answers = { ...task.answers, [step]: answer };
      await this.edit((queued) => {
        if (queued.id === task.id) queued.answers = task.answers;
      }).catch((error) => this.logger.error('Cannot keep the answer of a step', error));
      // The next step would be done in the name of whoever has signed in meanwhile.
      if (!this.isOwn(task)) throw new HttpError(401, 'The author has signed out');
      return answer;
    };
  }

  private report(task: OfflineTask, error: unknown, failureStrategy: FailureStrategy): void {
    const errorName = textOf(error, 'name', 'no name');
    const errorMessage = textOf(error, 'message', 'no details');
    const errorAsString = String(error);
    this.logger.warn(
      `Task error, Name(${task.name}) Strategy(${failureStrategy}) ErrorName(${errorName}) ErrorMessage(${errorMessage}) Error(${errorAsString})`,
    );
    this.track('task error', { taskName: task.name, failureStrategy, errorName, errorMessage, errorAsString });
  }

  private track(event: string, data?: Readonly<Record<string, unknown>>): void {
    const log = `ExecuteWithoutDeduplication: ${event}`;
    registeredTracking.current({ feature: this.name, level: 'info', log, ...(data && { data }) });
  }
}
