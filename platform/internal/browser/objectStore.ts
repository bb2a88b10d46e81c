/** Kept from the start: a test gives each of its clients a device of its own while it loads them. */
const { indexedDB, IDBKeyRange } = globalThis;

const storeName = 'entries';

/** The outcome of one request. Awaiting it inside a transaction keeps the transaction alive. */
export const outcomeOf = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/** All keys that begin with this text. */
export const keysUnder = (prefix: string) => IDBKeyRange.bound(prefix, `${prefix}\uffff`);

export type ObjectStore = {
  /**
   * Runs one transaction and resolves once its writes are on the disk. Nothing of it stays when `work` rejects.
   * `work` may await requests of the store, and nothing else: the transaction ends while it waits for other things.
   */
  transact<Result>(mode: IDBTransactionMode, work: (store: IDBObjectStore) => Promise<Result>): Promise<Result>;
  /** One change. It stays also when the page closes right after it was asked for. */
  change(ask: (store: IDBObjectStore) => IDBRequest): Promise<void>;
};

/** A database with one store of entries by key, shared by all tabs of the app. */
export function createObjectStore(databaseName: string): ObjectStore {
  let database: Promise<IDBDatabase> | undefined;

  async function open(): Promise<IDBDatabase> {
    const request = indexedDB.open(databaseName, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(storeName);
    const opened = await outcomeOf(request);
    // The browser closes it when the user clears the site's data; a newer version of the app needs it closed.
    opened.onclose = opened.onversionchange = () => {
      opened.close();
      database = undefined;
    };
    return opened;
  }

  async function begin(mode: IDBTransactionMode): Promise<IDBTransaction> {
    database ??= open();
    try {
      return (await database).transaction(storeName, mode, { durability: 'strict' });
    } catch (error) {
      database = undefined;
      throw error;
    }
  }

  const store: ObjectStore = {
    async transact(mode, work) {
      // A connection may turn out closed only when it is used; the next one works.
      const transaction = await begin(mode).catch(() => begin(mode));
      const written = new Promise<void>((resolve, reject) => {
        transaction.oncomplete = () => resolve();
        transaction.onabort = () => reject(transaction.error);
      });
      const worked = work(transaction.objectStore(storeName));
      worked.catch(() => {
        // It has ended already when the failure came from the database.
        if (!transaction.error) transaction.abort();
      });
      const [result] = await Promise.all([worked, written]);
      return result;
    },
    change: (ask) =>
      store.transact('readwrite', async (entries) => {
        const changed = outcomeOf(ask(entries));
        entries.transaction.commit();
        await changed;
      }),
  };
  return store;
}
