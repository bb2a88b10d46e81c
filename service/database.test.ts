/*
 * Checks that a failed transaction is undone while its error still reaches the caller, and that a
 * database file belongs to one connection until that is closed.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { openDatabase } from './database';

test('a transaction that fails leaves nothing behind', () => {
  const database = openDatabase(':memory:');
  database.exec('CREATE TABLE lines (text)');
  const fail = () =>
    database.transaction(() => {
      // The row is written before the error, so the empty table at the end shows a rollback and
      // not just that nothing ran.
      database.prepare('INSERT INTO lines VALUES (?)').run('a');
      throw new Error('no');
    });
  expect(fail).toThrow('no');
  expect(database.prepare('SELECT * FROM lines').all()).toEqual([]);
});

test('whoever starts a second back end on the same folder is told why it does not start', () => {
  const folder = mkdtempSync(join(tmpdir(), 'database-'));
  const file = join(folder, 'test.db');
  const database = openDatabase(file);
  database.exec('CREATE TABLE lines (text)');
  expect(() => openDatabase(file)).toThrow('in use');
  database.close();
  // Opening succeeds now only if close has given back the lock. This second connection is closed
  // as well before the folder goes.
  openDatabase(file).close();
  rmSync(folder, { recursive: true });
});
