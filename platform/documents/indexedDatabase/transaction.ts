/*
 * Queues what is asked of the stores as steps, and runs them in order between the file's `begin`
 * and its `commit` or `rollBack`. A store's `put`, `get`, `getAll`, `delete` and cursors touch the
 * table within a step, through `ask`, which hands back the request before there is an answer. A
 * step sets the result and then calls `onsuccess`, whose handler may ask again and so lengthen the
 * queue that `run` is walking.
 */
import { Cursor } from './cursor';
import type { DatabaseFile } from './databaseFile';
import { type Key, type KeyPath, KeyRange } from './keys';
import { type Ask, Request } from './request';
import type { Table } from './table';

/** The longest time for which nothing else happens in the app. */
const TURN_MS = 12;

/** A store, or one of its indexes. */
class ObjectStore {
  constructor(
    private readonly ask: Ask,
    private readonly table: Table,
    private readonly indexNumber?: number,
  ) {}

  get name(): string {
    return this.table.shape.name;
  }
  /**
   * The position among the store's indexes is also the number in the table's column: the second
   * index is read from `i1`.
   */
  index = (name: string) =>
    new ObjectStore(
      this.ask,
      this.table,
      this.table.shape.indexes.findIndex((index) => index.name === name),
    );
  createIndex = (name: string, path: KeyPath) => this.table.addIndex(name, path);

  put = (value: unknown, key?: Key) => this.ask(() => this.table.put(value, key));
  get = (key: Key) => this.ask(() => this.table.get(key));
  /**
   * Mapping the rows makes a new array, so the caller doesn't hold the one that the table
   * remembers and changes in place.
   */
  getAll = (range?: KeyRange, limit?: number) =>
    this.ask(() => this.table.read({ index: this.indexNumber, range, limit }).map(([, value]) => value));
  delete = (keyOrRange: Key | KeyRange) => this.ask(() => this.table.delete(keyOrRange));
  clear = () => this.delete(new KeyRange());

  openCursor = (range?: KeyRange, direction = 'next') => {
    const request = new Request<Cursor | null>();
    const cursor = new Cursor(this.table, this.indexNumber, range, direction === 'prev', this.ask, request);
    return this.ask(() => cursor.step(), request);
  };
  /**
   * Has to stand below `openCursor`, as fields are set in the order in which they are written.
   */
  openKeyCursor = this.openCursor;
}

/** Goes on for as long as its answers lead to further questions. */
export class Transaction {
  error: unknown = null;
  oncomplete?: () => void;
  onabort?: () => void;
  private readonly steps: (() => void)[] = [];
  private isOver = false;

  constructor(private readonly file: DatabaseFile) {}

  objectStore(name: string): ObjectStore {
    const table = this.file.tables.get(name);
    if (!table) throw new Error(`There is no store ${name}.`);
    return new ObjectStore(this.ask, table);
  }

  ask: Ask = (run, request = new Request()) => {
    if (this.isOver) throw new Error('The transaction is over.');
    // What fails, as on a full phone, fails the transaction alone: of a request's error the library doesn't recover.
    this.steps.push(() => {
      request.result = run();
      request.onsuccess?.({ target: request });
    });
    return request;
  };

  /**
   * Takes effect before the next step: the one that is running ends, but nothing is committed.
   */
  abort(): void {
    this.isOver = true;
  }

  /**
   * The loop also reaches steps that are added while it runs: if the only step's handler asks
   * twice, it goes round three times. With steps that end after 5, 9 and 13 ms, it pauses after
   * the third. `finish` still belongs to the transaction, so an error in it rolls everything back.
   */
  async run(finish = () => {}): Promise<void> {
    let isStored = false;
    try {
      this.file.begin();
      let start = performance.now();
      for (const takeStep of this.steps) {
        if (this.isOver) break;
        takeStep();
        if (performance.now() - start < TURN_MS) continue;
        await new Promise((resolve) => setTimeout(resolve, 0));
        start = performance.now();
      }
      if (!this.isOver) {
        finish();
        this.file.commit();
        isStored = true;
      }
    } catch (error) {
      this.error = error;
    }
    // Set before the handlers are called, so that asking from within them throws instead of adding
    // a step that nobody would take.
    this.isOver = true;
    if (isStored) return this.oncomplete?.();
    this.file.rollBack(this.error);
    this.onabort?.();
  }
}
