import { DatabaseFile, isFull } from './databaseFile';
import { type KeyPath, KeyRange } from './keys';
import { Request } from './request';
import type { SqliteFiles } from './sqlite';
import { Transaction } from './transaction';

/** Libraries ask for IndexedDB for purposes of their own, and would use more of it. */
const prefix = 'firestore/';

/** What the phone's database says of a file that it can't make sense of, after which it never can. */
const isDamage = (error: unknown) => /disk image is malformed|file is not a database/.test(String(error));

/** A file as the library has opened it. */
class Database {
  /** Other tabs would be told by it. */
  onversionchange?: () => void;
  private upgrade: Transaction | undefined;

  constructor(
    private readonly file: DatabaseFile,
    private readonly discard: () => void,
  ) {}

  /** Lets the library make its stores. */
  async create(version: number, makeStores: (transaction: Transaction) => void): Promise<void> {
    const upgrade = new Transaction(this.file);
    this.upgrade = upgrade;
    upgrade.ask(() => makeStores(upgrade));
    await upgrade.run(() => this.file.saveShape(version));
    if (upgrade.error) throw upgrade.error;
  }
  createObjectStore(name: string, { keyPath }: { keyPath?: KeyPath } = {}) {
    this.file.addStore({ name, path: keyPath, indexes: [] });
    return this.upgrade?.objectStore(name);
  }
  deleteObjectStore = (name: string) => this.file.deleteStore(name);
  get objectStoreNames() {
    return { contains: (name: string) => this.file.tables.has(name) };
  }

  transaction(): Transaction {
    const transaction = new Transaction(this.file);
    // It starts when the library has said what it asks for.
    this.file.last = this.file.last.then(async () => {
      await transaction.run();
      // The library goes on in memory, and the next start has a file again.
      if (isDamage(transaction.error)) this.discard();
    });
    return transaction;
  }
  /** After a failure the library opens it again, and goes on with what is only in memory. */
  close(): void {
    if (!this.file.isInMemory) this.file.close();
  }
}

class OpenRequest extends Request<Database> {
  transaction?: Transaction;
  onupgradeneeded?: (event: { target: OpenRequest; oldVersion: number; newVersion: number }) => void;
}

/**
 * As much of IndexedDB as the document library uses for an app that only reads, over the phone's own database. With it
 * the library keeps documents as it does in a browser.
 */
export function createIndexedDatabase(files: SqliteFiles) {
  /** The file that was opened last under each name. */
  const opened = new Map<string, DatabaseFile>();

  async function tryToUse<Result>(name: string, work: (file: DatabaseFile) => Promise<Result>): Promise<Result> {
    const last = opened.get(name);
    if (last?.isInMemory) return work(last);
    const sqlite = files.open(name);
    try {
      const file = new DatabaseFile(sqlite);
      const result = await work(file);
      opened.set(name, file);
      return result;
    } catch (error) {
      sqlite.closeSync();
      throw error;
    }
  }

  /**
   * A damaged file gives way to an empty one, and so does one that a full phone has no room to empty. All that was in it
   * can be had again.
   */
  async function use<Result>(name: string, work: (file: DatabaseFile) => Promise<Result>): Promise<Result> {
    if (!name.startsWith(prefix)) throw new Error(`${name} can't be kept on a phone.`);
    try {
      return await tryToUse(name, work);
    } catch (error) {
      if (!isDamage(error) && !isFull(error)) throw error;
      files.remove(name);
      return tryToUse(name, work);
    }
  }

  const open = (name: string, version: number, request: OpenRequest) =>
    use(name, async (file) => {
      const database = new Database(file, () => {
        file.close();
        files.remove(name);
      });
      if (file.version === version) return database;
      // Another version of the library has left it. All of it can be had again.
      if (file.version > 0) file.clear();
      await database.create(version, (transaction) => {
        request.result = database;
        request.transaction = transaction;
        request.onupgradeneeded?.({ target: request, oldVersion: 0, newVersion: version });
      });
      return database;
    });

  function clear(name: string): Promise<void> {
    // What is only in memory goes first.
    opened.get(name)?.close();
    return use(name, async (file) => {
      file.clear();
      file.close();
    });
  }

  function answer<Result>(request: Request<Result>, work: () => Promise<Result>) {
    // The library says only then what it listens to.
    Promise.resolve()
      .then(work)
      .then(
        (result) => {
          request.result = result;
          request.onsuccess?.({ target: request });
        },
        (error) => request.fail(error),
      );
    return request;
  }

  return {
    open(name: string, version: number) {
      const request = new OpenRequest();
      return answer(request, () => open(name, version, request));
    },
    deleteDatabase: (name: string) => answer(new Request<void>(), () => clear(name)),
  };
}

export { KeyRange };
