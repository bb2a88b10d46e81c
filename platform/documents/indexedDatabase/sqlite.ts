export type SqliteValue = string | number | null;

export interface SqliteStatement {
  executeSync(...values: SqliteValue[]): { getAllSync(): unknown[] };
}

/** What the phone's library offers, as far as it's used here. Answers come at once, as a transaction needs them. */
export interface Sqlite {
  execSync(source: string): void;
  prepareSync(source: string): SqliteStatement;
  closeSync(): void;
}

export interface SqliteFiles {
  open(name: string): Sqlite;
  /** Nobody may have it open. */
  remove(name: string): void;
}
