import type { Sqlite, SqliteStatement } from './sqlite';
import { type Query, type StoreShape, Table } from './table';

/** What the phone's database says when there is no room for what it should store. */
export const isFull = (error: unknown) => /disk is full/.test(String(error));

/** The stores of one database, and the one connection to its file. */
export class DatabaseFile {
  readonly tables = new Map<string, Table>();
  /** Zero before the library has made its stores. */
  version: number;
  /**
   * On a full phone nothing more is stored until the next start. What the library writes stays in a transaction around all
   * others, which never ends: so it hears what is new, and the file remains as it was, together with how far it has heard.
   */
  isInMemory = false;
  /** The last of its transactions, which wait for each other. */
  last: Promise<void> = Promise.resolve();
  private isOpen = true;
  private readonly statements = new Map<string, SqliteStatement>();

  constructor(private readonly sqlite: Sqlite) {
    // What is remembered here holds only as long as nobody else writes: the background job may run beside the app.
    sqlite.execSync(`
      PRAGMA locking_mode = EXCLUSIVE;
      PRAGMA journal_mode = WAL;
      PRAGMA synchronous = NORMAL;
      PRAGMA journal_size_limit = 1000000;
      CREATE TABLE IF NOT EXISTS shape (version INTEGER NOT NULL, stores TEXT NOT NULL)`);
    const [shape] = this.query('SELECT version, stores FROM shape') as { version: number; stores: string }[];
    this.version = shape?.version ?? 0;
    for (const store of JSON.parse(shape?.stores ?? '[]')) this.addStore(store);
  }

  query: Query = (source, ...values) => {
    let statement = this.statements.get(source);
    if (!statement) {
      statement = this.sqlite.prepareSync(source);
      this.statements.set(source, statement);
    }
    return statement.executeSync(...values).getAllSync();
  };

  addStore(shape: StoreShape): Table {
    const table = new Table(shape, this.query);
    this.tables.set(shape.name, table);
    return table;
  }
  deleteStore(name: string): void {
    this.tables.get(name)?.drop();
    this.tables.delete(name);
  }
  saveShape(version: number): void {
    this.version = version;
    const stores = [...this.tables.values()].map(({ shape }) => shape);
    this.query('INSERT INTO shape VALUES (?, ?)', version, JSON.stringify(stores));
  }

  /** As if the library had never used it. To delete the file would leave its journal, which the next one would take in. */
  clear(): void {
    this.begin();
    for (const name of [...this.tables.keys()]) this.deleteStore(name);
    this.query('DELETE FROM shape');
    this.commit();
    this.sqlite.execSync('VACUUM');
    this.version = 0;
  }

  begin = () => this.sqlite.execSync(this.isInMemory ? 'SAVEPOINT inner' : 'BEGIN');
  commit(): void {
    for (const table of this.tables.values()) table.flush();
    this.sqlite.execSync(this.isInMemory ? 'RELEASE inner' : 'COMMIT');
  }
  rollBack(error: unknown): void {
    for (const table of this.tables.values()) table.forgetChanges();
    this.attempt(this.isInMemory ? 'ROLLBACK TO inner; RELEASE inner' : 'ROLLBACK');
    this.isInMemory ||= isFull(error);
    if (this.isInMemory) this.attempt('PRAGMA cache_spill = OFF; BEGIN');
  }
  /** Some failures have ended the transaction already, and even the one around it. */
  private attempt(source: string): void {
    try {
      this.sqlite.execSync(source);
    } catch {
      // Then there is nothing to end, or nothing to begin.
    }
  }
  /** The library closes a database that has failed, also one that is closed already. */
  close(): void {
    if (this.isOpen) this.sqlite.closeSync();
    this.isOpen = false;
    this.isInMemory = false;
  }
}
