import { open } from 'node:fs/promises';
import { setTimeout } from 'node:timers';
import Libsql from 'libsql';

type Parameter = string | number | bigint | Uint8Array | null;

export interface Statement<Row = Record<string, unknown>> {
  all(...parameters: Parameter[]): Row[];
  get(...parameters: Parameter[]): Row | undefined;
  iterate(...parameters: Parameter[]): IterableIterator<Row>;
  run(...parameters: Parameter[]): { changes: number };
}

export interface Database {
  exec(sql: string): void;
  /** Prepared once per text. */
  prepare<Row = Record<string, unknown>>(sql: string): Statement<Row>;
  /** Runs to its end or leaves nothing behind. An inner transaction belongs to the outer one. */
  transaction<Result>(work: () => Result): Result;
  /** Called after each outermost commit. */
  onCommit(listener: () => void): void;
  onRollback(listener: () => void): void;
  close(): void;
}

function connect(file: string) {
  const connection = new Libsql(file);
  try {
    connection.exec(`
      PRAGMA journal_mode = WAL;
      PRAGMA locking_mode = EXCLUSIVE;
      PRAGMA synchronous = NORMAL;
      PRAGMA foreign_keys = ON;
    `);
  } catch (error) {
    if ((error as { code?: string }).code !== 'SQLITE_BUSY') throw error;
    throw new Error(`${file} is in use: another back end runs on the same folder`);
  }
  return connection;
}

/** In milliseconds. A power cut takes what was written since, instead of the last half minute. */
const SYNC_PAUSE = 1000;

/**
 * Gives what is to be called after each commit. What the write-ahead log holds is the system's to bring to the disk; to
 * wait for that within each commit would make every call several times slower.
 */
function createSync(file: string): () => void {
  let isDue = false;
  async function sync() {
    isDue = false;
    // Once the database is closed, there is none any more.
    const log = await open(`${file}-wal`).catch(() => undefined);
    await log?.datasync().finally(() => log.close());
  }
  return () => {
    if (isDue) return;
    isDue = true;
    setTimeout(() => sync().catch((error) => console.error('The log was not synced', error)), SYNC_PAUSE).unref();
  };
}

/**
 * An answered write survives a killed process: it's in the write-ahead log. The file belongs to this process alone,
 * which keeps some of its state in memory; being spared the locks also makes every call a fifth faster.
 */
export function openDatabase(file: string): Database {
  const connection = connect(file);
  const statements = new Map<string, Statement>();
  const commitListeners = [createSync(file)];
  const rollbackListeners: (() => void)[] = [];
  let isInTransaction = false;

  // A lone binary parameter is taken for a record of named ones and ends the process, so parameters always go as a list.
  const prepare = (sql: string): Statement => {
    const statement = connection.prepare(sql);
    return {
      all: (...parameters) => statement.all(parameters),
      get: (...parameters) => statement.get(parameters),
      iterate: (...parameters) => statement.iterate(parameters),
      run: (...parameters) => statement.run(parameters),
    } as Statement;
  };

  const begin = prepare('BEGIN IMMEDIATE');
  const commit = prepare('COMMIT');

  return {
    exec: (sql) => void connection.exec(sql),
    prepare: <Row>(sql: string) => {
      const known = statements.get(sql) ?? prepare(sql);
      statements.set(sql, known);
      return known as Statement<Row>;
    },
    transaction(work) {
      if (isInTransaction) return work();
      begin.run();
      isInTransaction = true;
      let result: ReturnType<typeof work>;
      try {
        result = work();
        commit.run();
      } catch (error) {
        isInTransaction = false;
        // Some failures, a full disk among them, have rolled back by themselves.
        if (connection.inTransaction) connection.exec('ROLLBACK');
        for (const listener of rollbackListeners) listener();
        throw error;
      }
      isInTransaction = false;
      for (const listener of commitListeners) listener();
      return result;
    },
    onCommit: (listener) => void commitListeners.push(listener),
    onRollback: (listener) => void rollbackListeners.push(listener),
    close() {
      // The library closes the file only once its statements are collected, so the lock has to be given back before.
      // That takes leaving the log first and reading once after.
      connection.exec('PRAGMA journal_mode = DELETE; PRAGMA locking_mode = NORMAL; SELECT 1 FROM sqlite_schema');
      connection.close();
    },
  };
}
