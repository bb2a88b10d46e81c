/*
 * Times mergeInPlace on 2000 records of 30 properties each and prints the result; with no
 * assertion, it fails only if something throws.
 */
import { createNextState } from '@reduxjs/toolkit';
import { mergeInPlace } from './mergeInPlace';
test('bench', () => {
  const make = () => Object.fromEntries(Array.from({ length: 2000 }, (_, i) => [`r${i}`, { id: i, updatedAt: new Date(i), properties: Object.fromEntries(Array.from({ length: 30 }, (_, k) => [`k${k}`, { columnType: 'text', value: `v${k}`, updatedAt: new Date(k), updatedBy: 'x' }])) }]));
  let state = createNextState({ records: {} as any }, (s) => { s.records = make(); });
  const next: any = make();
  // The only value that differs, so r6 should come out as the very object it was.
  next.r5.properties.k3.value = 'new';
  const t = performance.now();
  const merged = createNextState(state, (s) => void mergeInPlace(s.records, next));
  console.log('ms', performance.now() - t, merged === state, merged.records.r5.properties.k3, merged.records.r6 === state.records.r6);
});
