import type { KeyValueStorage } from 'platform/storage/contract';

type Payload = {
  readonly roomId?: string;
  readonly optimisticId?: string;
  readonly content?: { readonly optimisticId?: string };
  readonly filenames?: readonly string[];
};

/**
 * What a call meets: it never arrives, nobody answers for a minute or for twenty seconds, its answer gets lost, nobody is
 * signed in, or the back end refuses it.
 */
export type Failure =
  | 'network'
  | 'silence'
  | 'shortSilence'
  | 'outage'
  | 'lostAnswer'
  | 'signedOut'
  | { readonly status?: number; readonly message: string; readonly details?: object };

/** How the app's own code names what went wrong. */
type Errors = { network(): Error; refusal(status: number, message: string, details?: object): Error };

/**
 * For tests: a phone whose storage and files outlive the app's process, and the back end that it reaches. A process may
 * die between any two of the steps that leave a trace outside of it.
 */
export class TestDevice {
  readonly entries = new Map<string, string>();
  /** Sizes in bytes, by path. */
  readonly files = new Map<string, number>();
  readonly calls: { name: string; payload: Payload }[] = [];
  /** Ids of the messages that the back end has, in the order in which they came. */
  readonly delivered: string[] = [];
  /** Each is met once, by the first call that sends this message. */
  readonly failures = new Map<string, Failure>();
  /** Nothing new can be stored. */
  isFull = false;
  /** Ids of conversations that are gone. */
  readonly lostRooms = new Set<string>();
  private process = { stepsLeft: 0 };
  private uploading?: Promise<void>;

  /** Ends the process before. */
  startProcess(steps = Number.POSITIVE_INFINITY): void {
    this.process.stepsLeft = 0;
    this.process = { stepsLeft: steps };
  }

  get isProcessAlive(): boolean {
    return this.process.stepsLeft > 0;
  }

  /** A dead process neither does anything nor hears of anything. */
  private async step<Result>(act: () => Result): Promise<Result> {
    const { process } = this;
    await Promise.resolve();
    if (process.stepsLeft === 0) return new Promise(() => {});
    process.stepsLeft -= 1;
    return act();
  }

  readonly storage: KeyValueStorage = {
    getItem: <Value>(key: string) => this.step(() => this.entries.get(key) as Value | undefined),
    setItem: (key, value) =>
      this.step(() => {
        if (this.isFull) throw new Error('No space left');
        this.entries.set(key, value as string);
      }),
    removeItem: (key) => this.step(() => void this.entries.delete(key)),
  };

  readonly deviceFiles = {
    documentsDirectory: 'file:///documents/',
    cachesDirectory: 'file:///caches/',
    exists: async (path: string) => this.files.has(path),
    stat: async (path: string) => ({ size: this.sizeOf(path), modifiedAt: 0 }),
    delete: (path: string) =>
      this.step(() => {
        this.sizeOf(path);
        this.files.delete(path);
      }),
    move: (from: string, to: string) =>
      this.step(() => {
        this.files.set(to, this.sizeOf(from));
        this.files.delete(from);
      }),
    upload: async (path: string) => {
      await this.uploading;
      await this.step(() => this.sizeOf(path));
    },
    appendToForm: async (_form: FormData, _name: string, { path }: { path: string }) => void this.sizeOf(path),
  };

  /** The files that nothing will ever take off the device. */
  findForgottenFiles(): string[] {
    const leaving = Object(this.entries.get('StagedFiles'));
    return [...this.files.keys()].filter((path) => !(path in leaving));
  }

  /** Returns the function that lets them go on. */
  holdUploads(): () => void {
    let letGo = () => {};
    this.uploading = new Promise((resolve) => {
      letGo = resolve;
    });
    return letGo;
  }

  /** A tenth of the size. */
  readonly images = {
    measure: async () => ({ width: 1600, height: 1200 }),
    resizeToJpeg: (path: string) =>
      this.step(() => {
        const copy = `file:///caches/${this.files.size}.jpg`;
        this.files.set(copy, this.sizeOf(path) / 10);
        return copy;
      }),
  };

  /** Knows a message by its optimistic id, and stores it once. */
  call(name: string, payload: Payload, errors: Errors): Promise<unknown> {
    return this.step(() => {
      this.calls.push({ name, payload });
      if (this.lostRooms.has(payload.roomId ?? '')) throw errors.refusal(404, 'Room not found');
      if (name === 'createFileMessageUploadPath') return { storagePath: 'stored', uploadUrl: 'https://files.example' };
      if (payload.filenames) return payload.filenames.map((storagePath) => ({ storagePath }));
      const id = payload.optimisticId ?? payload.content?.optimisticId ?? '';
      const failure = this.failures.get(id);
      this.failures.delete(id);
      if (failure === 'network') throw errors.network();
      if (failure === 'silence' || failure === 'shortSilence') {
        return new Promise((_, reject) => {
          setTimeout(() => reject(errors.network()), failure === 'silence' ? 60_000 : 20_000);
        });
      }
      if (failure === 'outage') throw errors.refusal(503, '');
      if (failure === 'signedOut') throw errors.refusal(401, 'Unauthenticated');
      if (typeof failure === 'object') throw errors.refusal(failure.status ?? 400, failure.message, failure.details);
      if (!this.delivered.includes(id)) this.delivered.push(id);
      if (failure === 'lostAnswer') throw errors.network();
      return undefined;
    });
  }

  private sizeOf(path: string): number {
    const size = this.files.get(path);
    if (size === undefined) throw new Error(`File does not exist: ${path}`);
    return size;
  }
}
