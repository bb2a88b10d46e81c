/** Payloads are plain data; dates are the only other thing that survives the queue. */
export type Payload = object;

/** Aggregates of one feature, by id. */
export type Aggregates<Aggregate = unknown> = Record<string, Aggregate>;

/** Something that the back end must still be told. */
export type OfflineTask = {
  /** Random, and the same on every run: most calls send it as their request id. */
  id: string;
  /** Name of the operation. */
  name: string;
  payload: Payload;
  /** Ids of the aggregates that the operation is about. */
  dependencies: string[];
  /** Their fields that it's about, if not the whole of them. */
  fields?: string[];
  /** Who did it. Only their sign-in may send it. */
  userId?: string;
  /** What finished steps of a task in several steps gave; see `Once`. */
  answers?: Readonly<Record<string, unknown>>;
  /** The ids that it gave on this device, once the payload has the server's. Another tab may still go by them. */
  givenIds?: string[];
};

/** A task that is done, kept until the server's aggregates show it. */
export type AnsweredTask = OfflineTask & { result?: unknown; answeredAt: number };

/**
 * Runs a step of a task unless an earlier run of the same task got through it; its answer is kept with the task.
 * For tasks of several calls, of which only the last ones failed.
 */
export type Once = <Answer>(step: string, run: () => Promise<Answer>) => Promise<Answer>;

/** How one kind of edit works. Written with a builder; the parameters are methods so that any payload fits. */
export interface OfflineOperation<Dispatched = Payload, Allocated = unknown, Dependencies = unknown> {
  /** "creations" make whole aggregates, "custom" does anything else to them. */
  readonly type: 'custom' | 'creations';
  /** Deletions are shown done by what a snapshot lacks. */
  readonly isDeletion?: true;
  /** How many ids to allocate: as `ids` of the payload for creations, as `allocatedIds` for what a custom one creates. */
  creates?(payload: Payload): number;
  /** Fields that the payload gets once, when the operation is dispatched. */
  augment?(payload: Payload, dependencies: unknown): object;
  /** Makes the change in place, on a working copy of all aggregates. */
  expected(aggregates: Aggregates, payload: Payload): unknown;
  /** Tells the back end. What it resolves to is the task's result. */
  mutate(payload: Payload, task: OfflineTask, once: Once): Promise<unknown>;
  /** Rewrites the id in place, wherever the payload holds it. */
  replaceId(payload: Payload, oldId: string, newId: string): unknown;
  gatherIds(payload: Payload): string[];
  /** Names the fields that alone matter to the order of edits. Without this, or where it gives nothing, all of them do. */
  gatherFields?(payload: Payload): string[] | undefined;
  /** It may take long, so only what has to come after it waits for it. */
  readonly sendsFiles?: true;
  /**
   * Whether the server's aggregates show it done. Without this, an update time from the result on does. What was received
   * once and is missing now, somebody else has deleted.
   */
  shouldAcknowledge?(
    aggregates: Aggregates,
    payload: Payload,
    result: unknown,
    receivedIds: ReadonlySet<string>,
  ): boolean;

  /** Only types: what callers dispatch, the ids it gains, and what `augment` needs. */
  readonly signature?: {
    dispatched: Dispatched;
    allocated: Allocated;
    takeDependencies(this: void, dependencies: Dependencies): void;
  };
}

export type DeclaredOperations = Readonly<Record<string, OfflineOperation>>;

/** An operation that the server's aggregates don't show yet. */
export type PendingOperation = { task: OfflineTask };
