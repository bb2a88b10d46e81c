import { legacyStorage, storage } from 'platform/storage';
import { encodeEntry, getEntryKey, type StoredState } from './persistedEntry';
import type { Migrate } from './persistence';

export type Migration = (state: StoredState | undefined) => StoredState | undefined | Promise<StoredState | undefined>;

/** The migrations are keyed by the version that each of them leads to. */
export function createAsyncMigrate(migrations: Readonly<Record<number, Migration | undefined>>): Migrate {
  return async (stored, currentVersion) => {
    if (!stored) return undefined;
    const storedVersion = stored._persist?.version ?? -1;
    const steps = Object.keys(migrations)
      .map(Number)
      .filter((version) => version > storedVersion && version <= currentVersion)
      .sort((one, other) => one - other);
    let state: StoredState | undefined = stored;
    for (const version of steps) {
      const migrate = migrations[version];
      if (migrate) state = await migrate(state);
    }
    return state;
  };
}

/** Reads an entry of any age, also one whose values were not written as texts. */
export function unserialize(text: string): StoredState {
  return JSON.parse(text, (_key, value) => {
    if (typeof value !== 'string') return value;
    try {
      return JSON.parse(value);
    } catch {
      return value;
    }
  });
}

/** Brings over what a version from before the shared storage left in its own. */
export function getAsyncStorageMigration(key: string, version: number): Migration {
  const entryKey = getEntryKey(key);
  return async (state) => {
    const text = await legacyStorage.getItem(entryKey);
    if (text === undefined) return state;
    const imported: StoredState = { ...unserialize(text), _persist: { rehydrated: false, version } };
    // Safe in its new place before the old one goes: a later migration may fail, or the app be closed.
    await storage.setItem(entryKey, encodeEntry(imported));
    await legacyStorage.removeItems([entryKey]);
    return imported;
  };
}
