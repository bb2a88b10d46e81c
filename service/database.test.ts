import { openDatabase } from './database';

test('transactions', () => {
  const d = openDatabase(':memory:');
  d.exec('create table a(x)');
  expect(() =>
    d.transaction(() => {
      d.prepare('insert into a values(?)').run(1);
      throw new Error('no');
    }),
  ).toThrow('no');
  expect(d.prepare('select * from a').all()).toEqual([]);
});
