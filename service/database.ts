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

/** An answered write is on disk: the write-ahead log survives a killed process. */
export function openDatabase(file: string): Database {
  const connection = new Libsql(file);
  connection.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON;');
  const statements = new Map<string, Statement>();
  const commitListeners: (() => void)[] = [];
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

  return {
    exec: (sql) => void connection.exec(sql),
    prepare: <Row>(sql: string) => {
      const known = statements.get(sql) ?? prepare(sql);
      statements.set(sql, known);
      return known as Statement<Row>;
    },
    transaction(work) {
      if (isInTransaction) return work();
      connection.exec('BEGIN IMMEDIATE');
      isInTransaction = true;
      let result: ReturnType<typeof work>;
      try {
        result = work();
        connection.exec('COMMIT');
      } catch (error) {
        connection.exec('ROLLBACK');
        isInTransaction = false;
        for (const listener of rollbackListeners) listener();
        throw error;
      }
      isInTransaction = false;
      for (const listener of commitListeners) listener();
      return result;
    },
    onCommit: (listener) => void commitListeners.push(listener),
    onRollback: (listener) => void rollbackListeners.push(listener),
    close: () => void connection.close(),
  };
}
