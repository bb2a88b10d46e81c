import { outcomeOf } from '../internal/browser/objectStore';

/** What begins like this is the document library's. */
const DATABASE_PREFIX = 'firestore/';
const MESSAGE_PREFIX = 'firestore_';

const { indexedDB, IDBKeyRange } = globalThis;
const openOnDisk = indexedDB?.open.bind(indexedDB);

let isFull = false;
let memory: Promise<IDBFactory> | undefined;

function noteFailure({ target }: Event): void {
  isFull ||= (target as IDBRequest | IDBTransaction).error?.name === 'QuotaExceededError';
}

async function copyDatabase(name: string, factory: IDBFactory): Promise<void> {
  if (!(await indexedDB.databases()).some((database) => database.name === name)) return;
  const source = await outcomeOf(openOnDisk(name));
  const names = [...source.objectStoreNames];
  const transaction = source.transaction(names);
  const stores = await Promise.all(
    names.map(async (name) => {
      const store = transaction.objectStore(name);
      const indexes = [...store.indexNames].map((index) => store.index(index));
      const [keys, values] = await Promise.all([outcomeOf(store.getAllKeys()), outcomeOf(store.getAll())]);
      return { store, indexes, keys, values };
    }),
  );
  source.close();
  const opening = factory.open(name, source.version);
  opening.onupgradeneeded = () => {
    for (const { store, indexes, keys, values } of stores) {
      const copy = opening.result.createObjectStore(store.name, store);
      for (const index of indexes) copy.createIndex(index.name, index.keyPath, index);
      values.forEach((value, place) => void copy.put(value, store.keyPath === null ? keys[place] : undefined));
    }
  };
  (await outcomeOf(opening)).close();
}

/**
 * By the local storage, tabs tell each other which lists they follow, and one asks for all. They would look for them in the
 * database that they share, where those of this tab no longer are.
 */
function partFromOtherTabs(): void {
  const { setItem } = Storage.prototype;
  Storage.prototype.setItem = function (key, text) {
    if (!(memory && key.startsWith(MESSAGE_PREFIX))) setItem.call(this, key, text);
  };
  // Listens before the library does.
  addEventListener('storage', (event) => {
    if (memory && event.key?.startsWith(MESSAGE_PREFIX)) event.stopImmediatePropagation();
  });
}

async function moveIntoMemory(name: string): Promise<IDBFactory> {
  const fake = await import('fake-indexeddb');
  const factory = new fake.IDBFactory();
  await copyDatabase(name, factory).catch((error) => console.error('Kept documents could not be read.', error));
  Object.assign(globalThis, { IDBKeyRange: fake.IDBKeyRange });
  return factory;
}

async function openInMemory(name: string, version?: number): Promise<IDBOpenDBRequest> {
  memory ??= moveIntoMemory(name);
  try {
    return (await memory).open(name, version);
  } catch (error) {
    // Without network, this part of the app may have yet to come.
    console.error('Documents stay on the full disk.', error);
    memory = undefined;
    return openOnDisk(name, version);
  }
}

function open(name: string, version?: number): IDBOpenDBRequest {
  if (!name.startsWith(DATABASE_PREFIX)) return openOnDisk(name, version);
  if (isFull) {
    // The library says what it listens to right after asking.
    const asked = {} as IDBOpenDBRequest;
    void openInMemory(name, version).then((request) => {
      request.addEventListener('upgradeneeded', () => Object.assign(asked, { transaction: request.transaction }));
      Object.assign(request, asked);
    });
    return asked;
  }
  const request = openOnDisk(name, version);
  const watch = () => {
    // Before the library hears of it, which then opens the database again at once.
    for (const type of ['abort', 'error']) request.result.addEventListener(type, noteFailure, { capture: true });
  };
  request.addEventListener('upgradeneeded', watch);
  request.addEventListener('success', watch);
  request.addEventListener('error', noteFailure);
  return request;
}

/**
 * Without room for what is new, the library would show nothing of it. It opens its database again after each failure, and
 * then finds a copy in memory. That one lasts until the page is left or somebody else signs in: the disk remains as it was,
 * together with how far the library has heard.
 */
export function goOnWhenFull(): void {
  Object.assign(indexedDB, { open });
  partFromOtherTabs();
}

/** What is in memory belongs to the user who had the documents open before. */
export function returnToDisk(): void {
  isFull = false;
  memory = undefined;
  Object.assign(globalThis, { IDBKeyRange });
}
