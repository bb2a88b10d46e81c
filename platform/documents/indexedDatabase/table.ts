import { encodeKey, type Key, type KeyPath, KeyRange, keyOf } from './keys';
import { RememberedRanges, type Row } from './rememberedRanges';
import type { SqliteValue } from './sqlite';

export type StoreShape = {
  readonly name: string;
  /** Nothing where entries are stored under a key that they don't have in them. */
  readonly path?: KeyPath;
  readonly indexes: { readonly name: string; readonly path: KeyPath }[];
};

/** Where a cursor stands: the key by which it goes, and the entry's own. */
export type Place = { readonly key: string; readonly primaryKey: string };

export type Selection = {
  /** The number of the index whose keys are meant. */
  readonly index?: number;
  readonly range?: KeyRange;
  readonly isDescending?: boolean;
  readonly limit?: number;
  readonly after?: Place;
};

export type Query = (source: string, ...values: SqliteValue[]) => unknown[];

/** Rewritten every few seconds for other tabs, of which a phone has none. They needn't reach the disk. */
const passingStores = ['owner', 'clientMetadata'];

/** Thousands in one statement would hold up whoever uses the phone. */
const MOST_PENDING = 200;

const quote = (name: string) => `"${name}"`;

/** One store: a row for each entry, with its keys in the indexes beside it. */
export class Table {
  /** What the next statement stores, by key. Nothing for what is gone. */
  private readonly pending = new Map<string, readonly unknown[] | undefined>();
  private readonly remembered = new RememberedRanges();
  /** Saves the library's many questions to stores that the app never fills. */
  private isEmpty: boolean;
  /** Tells a cursor that the rows which it has read ahead may be out of date. */
  changes = 0;

  constructor(
    readonly shape: StoreShape,
    private readonly query: Query,
  ) {
    const { name, indexes } = shape;
    const kind = passingStores.includes(name) ? 'TEMP TABLE' : 'TABLE';
    const columns = indexes.map((_, index) => `, i${index} TEXT`).join('');
    query(`CREATE ${kind} IF NOT EXISTS ${quote(name)} (key TEXT PRIMARY KEY NOT NULL, entry TEXT NOT NULL${columns})`);
    this.isEmpty = query(`SELECT 1 FROM ${quote(name)} LIMIT 1`).length === 0;
  }

  /** The library gives a store all its indexes before anything is in it. */
  addIndex(name: string, path: KeyPath): void {
    const column = `i${this.shape.indexes.length}`;
    const store = this.shape.name;
    this.shape.indexes.push({ name, path });
    this.query(`ALTER TABLE ${quote(store)} ADD COLUMN ${column} TEXT`);
    this.query(`CREATE INDEX ${quote(`${store}_${column}`)} ON ${quote(store)} (${column})`);
  }

  drop = () => void this.query(`DROP TABLE ${quote(this.shape.name)}`);

  put(value: unknown, givenKey?: Key): Key {
    const { name, path, indexes } = this.shape;
    const key = givenKey ?? (path && keyOf(value, path));
    if (key === undefined) throw new Error(`An entry for ${name} has no key.`);
    const row: Row = [key, value];
    const indexKeys = indexes.map((index) => {
      const indexKey = keyOf(value, index.path);
      return indexKey === undefined ? null : encodeKey(indexKey);
    });
    this.change(encodeKey(key), row, indexKeys);
    return key;
  }

  delete(key: Key | KeyRange): void {
    if (!(key instanceof KeyRange)) {
      this.change(encodeKey(key));
      return;
    }
    this.flush();
    const { where, values } = toCondition('key', key);
    this.query(`DELETE FROM ${quote(this.shape.name)} WHERE ${where}`, ...values);
    this.remembered.clear();
    this.changes += 1;
  }

  private change(key: string, row?: Row, indexKeys: readonly unknown[] = []): void {
    this.pending.set(key, row && [key, row, ...indexKeys]);
    this.remembered.change(key, row);
    this.changes += 1;
    if (this.pending.size >= MOST_PENDING) this.flush();
  }

  get = (key: Key): unknown => this.read({ range: KeyRange.only(key), limit: 1 })[0]?.[1];

  read(selection: Selection): readonly Row[] {
    const { index, range = new KeyRange(), isDescending = false, limit, after } = selection;
    const isWhole = index === undefined && !isDescending && limit === undefined && !after;
    const remembered = isWhole && this.remembered.find(range);
    if (remembered) return remembered;
    this.flush();
    if (this.isEmpty) return [];

    const column = index === undefined ? 'key' : `i${index}`;
    const order = isDescending ? 'DESC' : 'ASC';
    const { where, values } = toCondition(column, range);
    if (after) values.push(after.key, after.primaryKey);
    const from = after ? `${where} AND (${column}, key) ${isDescending ? '<' : '>'} (?, ?)` : where;
    const sorted = `SELECT entry FROM ${quote(this.shape.name)} WHERE ${from}
      ORDER BY ${column} ${order}, key ${order} LIMIT ?`;
    // One text for all rows: each way from the phone's side to this one costs more than many rows.
    const [found] = this.query(`SELECT group_concat(entry) AS entries FROM (${sorted})`, ...values, limit ?? -1);
    const { entries } = found as { entries: string | null };
    const rows: Row[] = JSON.parse(`[${entries ?? ''}]`);
    if (isWhole) this.remembered.add(range, rows);
    return rows;
  }

  /** What was put or deleted one by one is stored by one statement each, at most so many together. */
  flush(): void {
    const rows = [...this.pending.values()].filter((row) => row !== undefined);
    const gone = [...this.pending.keys()].filter((key) => !this.pending.get(key));
    this.pending.clear();
    const name = quote(this.shape.name);
    if (gone.length > 0 && !this.isEmpty) {
      this.query(`DELETE FROM ${name} WHERE key IN (SELECT value FROM json_each(?))`, JSON.stringify(gone));
    }
    if (rows.length > 0) {
      const columns = this.shape.indexes.map((_, index) => `, value ->> ${index + 2}`).join('');
      const values = `SELECT value ->> 0, value -> 1${columns} FROM json_each(?)`;
      this.query(`INSERT OR REPLACE INTO ${name} ${values}`, JSON.stringify(rows));
      this.isEmpty = false;
    }
  }

  /** Whatever the transaction has changed is undone. */
  forgetChanges(): void {
    this.pending.clear();
    this.remembered.clear();
    this.isEmpty = false;
    this.changes += 1;
  }
}

function toCondition(column: string, { lower, upper, lowerOpen, upperOpen }: KeyRange) {
  const parts = [`${column} IS NOT NULL`];
  const values: SqliteValue[] = [];
  if (lower !== undefined) {
    parts.push(`${column} ${lowerOpen ? '>' : '>='} ?`);
    values.push(lower);
  }
  if (upper !== undefined) {
    parts.push(`${column} ${upperOpen ? '<' : '<='} ?`);
    values.push(upper);
  }
  return { where: parts.join(' AND '), values };
}
