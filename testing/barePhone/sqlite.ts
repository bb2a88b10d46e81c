import Libsql from 'libsql';

/** The phone's database library, as far as the app uses it, over a file of this machine. */
export function openSqlite(path: string, beforeStatement = () => {}) {
  const database = new Libsql(path);
  return {
    execSync(source: string): void {
      beforeStatement();
      database.exec(source);
    },
    prepareSync(source: string) {
      const statement = database.prepare(source);
      return {
        executeSync(...values: unknown[]) {
          beforeStatement();
          const rows = statement.reader ? statement.all(...values) : [];
          if (!statement.reader) statement.run(...values);
          return { getAllSync: () => rows };
        },
      };
    },
    closeSync(): void {
      // Statements that aren't collected yet keep the file open: this gives up its lock.
      database.exec('PRAGMA journal_mode = DELETE; PRAGMA locking_mode = NORMAL; SELECT 1 FROM sqlite_master');
      database.close();
    },
  };
}
