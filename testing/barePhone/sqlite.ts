import Libsql from 'libsql';

/** The phone's database library, as far as the app uses it, over a file of this machine. */
export function openSqlite(path: string, beforeStatement = (_source: string) => {}) {
  const database = new Libsql(path);
  return {
    execSync(source: string): void {
      beforeStatement(source);
      database.exec(source);
    },
    prepareSync(source: string) {
      const statement = database.prepare(source);
      return {
        executeSync(...values: unknown[]) {
          beforeStatement(source);
          const rows = statement.reader ? statement.all(...values) : [];
          if (!statement.reader) statement.run(...values);
          return { getAllSync: () => rows };
        },
      };
    },
    closeSync(): void {
      if (database.inTransaction) database.exec('ROLLBACK');
      // Statements that aren't collected yet keep the file open: this gives up its lock.
      try {
        database.exec('PRAGMA journal_mode = DELETE; PRAGMA locking_mode = NORMAL; SELECT 1 FROM sqlite_master');
      } catch {
        // A full disk has no room for that.
      }
      database.close();
    },
  };
}
