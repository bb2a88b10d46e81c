/*
 * Links a source to the path of its temporary file, with one storage entry for each file and one
 * index of last uses for them all. Public methods go through `run`, which loads the index when it
 * is first needed and hands the same map to the queued work. Looking up a known source or storing
 * one refreshes its time, and storing a new one when the index is full first evicts the oldest.
 */
import { files } from 'platform/files';
import { storage } from 'platform/storage';
import type { KeyValueStorage } from 'platform/storage/contract';
import { sha1 } from '../runtime/digests/sha1';
import { PromiseQueue } from '../runtime/promiseQueue';

const GLOBAL_KEY = 'StorageTemporaryFileRegistry.GlobalRegistry';
/**
 * Counts entries in the index, whatever the size of the files.
 */
const MAXIMUM_SIZE = 300;

/** Sources are addresses of any length. */
const getFileKey = (source: string) => `StorageTemporaryFileRegistry.File.${sha1(source)}`;

type StoredFile = { path: string };
type LastUses = Record<string, number>;

/** Remembers which temporary file came from where, and deletes those that nobody has asked for in the longest time. */
export class StorageTemporaryFileRegistry {
  private readonly queue = new PromiseQueue();
  /** In milliseconds since the epoch, by file key. */
  private lastUses?: Map<string, number>;

  constructor(
    private readonly keyValueStorage: KeyValueStorage,
    private readonly deleteFile: (path: string) => Promise<void>,
  ) {}

  get(source: string): Promise<string | undefined> {
    return this.run(async (lastUses) => {
      const key = getFileKey(source);
      // Asking refreshes a source that the index knows, but never adds one: only `set` makes
      // entries.
      const [file] = await Promise.all([
        this.keyValueStorage.getItem<StoredFile>(key),
        lastUses.has(key) && this.markUsed(lastUses, key),
      ]);
      return file?.path;
    });
  }

  set(source: string, path: string): Promise<void> {
    return this.run(async (lastUses) => {
      const key = getFileKey(source);
      // A known source is replaced and needs no room. With 300 entries, a new source evicts one,
      // which leaves 299, and then becomes the 300th.
      while (!lastUses.has(key) && lastUses.size >= MAXIMUM_SIZE) await this.evictOldest(lastUses);
      await Promise.all([this.keyValueStorage.setItem(key, { path }), this.markUsed(lastUses, key)]);
    });
  }

  markDeleted(source: string): Promise<void> {
    return this.run(async (lastUses) => {
      if (lastUses.delete(getFileKey(source))) await this.save(lastUses);
    });
  }

  getSize(): Promise<number> {
    return this.run(async (lastUses) => lastUses.size);
  }

  /** Deletes the files too: this is how a person makes room on the device. */
  clear(): Promise<void> {
    return this.run(async (lastUses) => {
      // The index is emptied last: if an entry can't be read or removed, the index still lists it
      // and clearing can be repeated.
      await Promise.all([...lastUses.keys()].map((key) => this.discard(key)));
      lastUses.clear();
      await this.save(lastUses);
    });
  }

  private run<Result>(work: (lastUses: Map<string, number>) => Promise<Result>): Promise<Result> {
    return this.queue.queue(async () => {
      this.lastUses ??= new Map(Object.entries((await this.keyValueStorage.getItem<LastUses>(GLOBAL_KEY)) ?? {}));
      return work(this.lastUses);
    });
  }

  private save(lastUses: Map<string, number>): Promise<void> {
    return this.keyValueStorage.setItem(GLOBAL_KEY, Object.fromEntries(lastUses));
  }

  private markUsed(lastUses: Map<string, number>, key: string): Promise<void> {
    lastUses.set(key, Date.now());
    return this.save(lastUses);
  }

  private async evictOldest(lastUses: Map<string, number>): Promise<void> {
    // Of the times 500, 200 and 200, the first 200 wins, as the comparison is strict. Without a
    // start value `reduce` throws on an empty map; `set` calls this only when the map is full.
    const [key] = [...lastUses].reduce((oldest, entry) => (entry[1] < oldest[1] ? entry : oldest));
    await this.discard(key);
    // Changes the map only in memory. `set` saves it afterwards through `markUsed`.
    lastUses.delete(key);
  }

  /** A file that is gone already, or that can't be deleted, holds nothing up. */
  private async discard(key: string): Promise<void> {
    // The path must be read before the entry is removed, since the index holds only times.
    const file = await this.keyValueStorage.getItem<StoredFile>(key);
    await this.keyValueStorage.removeItem(key);
    if (file) await this.deleteFile(file.path).catch(() => {});
  }
}

export const temporaryFileRegistry = new StorageTemporaryFileRegistry(storage, (path) => files.delete(path));
