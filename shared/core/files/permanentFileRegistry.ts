/*
 * Records who created each file path and who last accessed it, as one object under a single
 * storage key. Reads and changes go through one queue: the first loads the record into memory, and
 * later ones use that copy. A change edits the copy and then writes all of it back. The
 * environment decides on load whether the exported registry does this or records nothing.
 */
import { storage } from 'platform/storage';
import type { KeyValueStorage } from 'platform/storage/contract';
import { FILE_ALLOCATOR_REGISTRY_VERBOSE } from '../runtime/buildSwitches';
import { getEnvironment } from '../runtime/environment';
import { PromiseQueue } from '../runtime/promiseQueue';

const STORAGE_KEY = 'FileAllocatorRegistry';

/** Times are in milliseconds since the epoch; the names are those that callers of the allocator give themselves. */
type FileAccess = { createdAt: number; createdBy: string; lastAccessedAt: number; lastAccessedBy: string };

/** By path. */
export type PermanentFiles = { files: Record<string, FileAccess> };

/** For developers who look for files that nobody deletes. */
export interface PermanentFileTrackerRegistry {
  getRegistry(): Promise<PermanentFiles>;
  markAccessed(path: string, name: string): Promise<void>;
  markDeleted(path: string): Promise<void>;
  clear(): Promise<void>;
}

export class StoragePermanentFileTrackerRegistry implements PermanentFileTrackerRegistry {
  private readonly queue = new PromiseQueue();
  /**
   * Undefined until a queued task has loaded it. After that, storage is written but not read
   * again.
   */
  private registry?: PermanentFiles;

  constructor(private readonly keyValueStorage: KeyValueStorage) {}

  getRegistry(): Promise<PermanentFiles> {
    // Gives out the very object that later changes edit, not a copy.
    return this.queue.queue(() => this.load());
  }

  markAccessed(path: string, name: string): Promise<void> {
    if (FILE_ALLOCATOR_REGISTRY_VERBOSE) console.log('FileAllocatorRegistry: Accessed', path, name);
    return this.change((registry) => {
      const now = Date.now();
      // A known path keeps its creator: created by A at 100 and accessed by B at 250, it ends with
      // createdAt 100, createdBy A, lastAccessedAt 250 and lastAccessedBy B. For an unknown path
      // this access counts as the creation.
      const { createdAt, createdBy } = registry.files[path] ?? { createdAt: now, createdBy: name };
      registry.files[path] = { createdAt, createdBy, lastAccessedAt: now, lastAccessedBy: name };
    });
  }

  markDeleted(path: string): Promise<void> {
    if (FILE_ALLOCATOR_REGISTRY_VERBOSE) console.log('FileAllocatorRegistry: Deleted', path);
    return this.change((registry) => {
      delete registry.files[path];
    });
  }

  clear(): Promise<void> {
    return this.change((registry) => {
      registry.files = {};
    });
  }

  private async load(): Promise<PermanentFiles> {
    // With nothing stored, the record starts empty. A failed read assigns nothing, so the next
    // call reads again.
    this.registry ??= (await this.keyValueStorage.getItem<PermanentFiles>(STORAGE_KEY)) ?? { files: {} };
    return this.registry;
  }

  private change(change: (registry: PermanentFiles) => void): Promise<void> {
    return this.queue.queue(async () => {
      const registry = await this.load();
      // Edits the record in place, so this must come before the write, which saves that same
      // object.
      change(registry);
      await this.keyValueStorage.setItem(STORAGE_KEY, registry);
    });
  }
}

export class NoopPermanentFileRegistry implements PermanentFileTrackerRegistry {
  getRegistry = async () => ({ files: {} });
  markAccessed = async () => {};
  markDeleted = async () => {};
  clear = async () => {};
}

export const permanentFileTrackerRegistry: PermanentFileTrackerRegistry = getEnvironment()
  .FILE_ALLOCATOR_REGISTRY_ENABLED
  ? new StoragePermanentFileTrackerRegistry(storage)
  : new NoopPermanentFileRegistry();
