/*
 * Keeps feature flags as defaults in code, with changed values from a table laid over them. Reads
 * query the table afresh, and writes are checked against the defaults before they are stored.
 * Listeners then hear the name of the flag but not its value, so they have to read again.
 */
import type { Database } from '../database';
import { notFound, Refusal } from '../http/refusal';
import type { Flags } from './types';

const DEFAULTS: Flags = {
  SHOW_OUTDATED_VERSION_BANNER: false,
  // The camera that knows the phone's lenses: it zooms by a press and focuses on a point.
  ENABLE_VISION_CAMERA_ON_ANDROID: true,
  ENABLE_VISION_CAMERA_ON_IOS: false,
  ENTER_ROOM_NAME_VARIANT: 'name-with-tip',
  DATADOG_CONFIG: { applicationId: 'local', clientToken: 'local', site: 'local' },
};

/**
 * For typeof alone, null and arrays are objects too, so either would pass as a value for
 * DATADOG_CONFIG.
 */
const typeOf = (value: unknown) => (value === null ? 'null' : Array.isArray(value) ? 'array' : typeof value);

export function createFlags(database: Database) {
  database.exec('CREATE TABLE IF NOT EXISTS outside_flags (name TEXT PRIMARY KEY, value TEXT NOT NULL)');
  const select = database.prepare<{ name: string; value: string }>('SELECT name, value FROM outside_flags');
  const upsert = database.prepare('INSERT OR REPLACE INTO outside_flags (name, value) VALUES (?, ?)');
  const listeners = new Set<(change: { name: string }) => void>();

  return {
    read(): Flags {
      // A row whose name has no default is passed over, so a leftover in the table doesn't reach
      // the app.
      const changed = select.all().filter(({ name }) => Object.hasOwn(DEFAULTS, name));
      return { ...DEFAULTS, ...Object.fromEntries(changed.map(({ name, value }) => [name, JSON.parse(value)])) };
    },
    set(name: string, value: unknown): void {
      if (!Object.hasOwn(DEFAULTS, name)) throw notFound('Flag');
      if (typeOf(value) !== typeOf(DEFAULTS[name])) throw new Refusal(400, 'InvalidFlagValue');
      upsert.run(name, JSON.stringify(value));
      for (const listener of listeners) listener({ name });
    },
    onChange(listener: (change: { name: string }) => void): () => void {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}
