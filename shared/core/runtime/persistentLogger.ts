import { storage } from 'platform/storage';
import { useSyncExternalStore } from 'react';
import { Listeners } from './listeners';
import { Logger } from './logger';

export type PersistedLogEntry = {
  level: 'info' | 'warn' | 'error';
  module: string;
  namespace: readonly string[];
  values: readonly unknown[];
  /** Milliseconds since the epoch. */
  timestamp: number;
};

/** Anything can be logged, but one value that storage refuses would keep the whole list from being stored. */
function toStorable(value: unknown): unknown {
  try {
    const text = JSON.stringify(value, (_key, part) =>
      part instanceof Error ? { name: part.name, message: part.message, stack: part.stack } : part,
    );
    return text === undefined ? String(value) : JSON.parse(text);
  } catch {
    return String(value);
  }
}

/** The newest log entries, kept on the device while persistence is on. */
export class LogStorage {
  static readonly MAX_ITEMS = 500;
  readonly storageKey = 'persistedLogs';
  readonly storageKeyEnabled = 'persistedLogsEnabled';
  private isEnabled = false;
  private logs: readonly PersistedLogEntry[] = [];
  /** Everything else waits for this, or the stored switch would undo what was set meanwhile. */
  private readonly loaded = this.load().catch((error) => console.error('Cannot load the persisted logs', error));

  private async load(): Promise<void> {
    this.isEnabled = (await storage.getItem(this.storageKeyEnabled)) === true;
    if (!this.isEnabled) return;
    const stored = await this.getStoredLogs().catch(() => undefined);
    if (Array.isArray(stored)) this.logs = stored;
    else await this.save([]);
  }

  private getStoredLogs(): Promise<unknown> {
    return storage.getItem(this.storageKey);
  }

  private async save(logs: readonly PersistedLogEntry[]): Promise<void> {
    this.logs = logs;
    await storage.setItem(this.storageKey, logs);
  }

  async enable(isEnabled: boolean): Promise<void> {
    await this.loaded;
    this.isEnabled = isEnabled;
    await storage.setItem(this.storageKeyEnabled, isEnabled);
  }

  async addLog(entry: PersistedLogEntry): Promise<void> {
    await this.loaded;
    if (!this.isEnabled) return;
    await this.save([...this.logs.slice(-LogStorage.MAX_ITEMS), { ...entry, values: entry.values.map(toStorable) }]);
  }

  async clearLogs(): Promise<void> {
    await this.loaded;
    await this.save([]);
  }

  /** Oldest first; a new list after each change. */
  getLogs(): readonly PersistedLogEntry[] {
    return this.logs;
  }
}

/** A logger whose entries can be read on the device later, whether or not they went to the console. */
export class PersistentLogger extends Logger {
  static readonly storage = new LogStorage();
  /** Told of each entry, and with nothing when the logs were cleared. */
  static readonly onLog = new Listeners<[entry?: PersistedLogEntry]>();

  static override create(module: string, ...namespaces: string[]): PersistentLogger {
    return new PersistentLogger(module, namespaces);
  }

  static getLogs(): readonly PersistedLogEntry[] {
    return PersistentLogger.storage.getLogs();
  }

  static async clearLogs(): Promise<void> {
    await PersistentLogger.storage.clearLogs();
    await PersistentLogger.onLog.trigger();
  }

  static setPersistenceEnabled(isEnabled: boolean): Promise<void> {
    return PersistentLogger.storage.enable(isEnabled);
  }

  override createSubLogger(namespaces: readonly string[]): PersistentLogger {
    return new PersistentLogger(this.module, [...this.namespaces, ...namespaces]).setEnabled(this.isEnabled);
  }

  override log(...values: unknown[]): void {
    if (this.isEnabled) console.log(...this.formattedNameSpace, ...values);
    this.keep('info', values);
  }

  override warn(...values: unknown[]): void {
    if (this.isEnabled) console.warn(...this.formattedNameSpace, ...values);
    this.keep('warn', values);
  }

  override error(...values: unknown[]): void {
    if (this.isEnabled) console.error(...this.formattedNameSpace, ...values);
    this.keep('error', values);
  }

  private keep(level: PersistedLogEntry['level'], values: readonly unknown[]): void {
    const entry = { level, module: this.module, namespace: this.namespaces, values, timestamp: Date.now() };
    PersistentLogger.storage
      .addLog(entry)
      .then(() => PersistentLogger.onLog.trigger(entry))
      .catch((error) => console.error('Cannot keep a log entry', error));
  }
}

const subscribe = (listener: () => void) => PersistentLogger.onLog.register(listener);

/** The kept entries, oldest first, as they come. */
export function usePersistentLogs(): readonly PersistedLogEntry[] {
  return useSyncExternalStore(subscribe, PersistentLogger.getLogs);
}
