/*
 * Runs `keepOrder`, `findEndOfRun` and `splitIntoRuns` against a map in place of the device's
 * storage, to see that runs go on only across links that were kept.
 */
import { byId, makeMessage } from '../message/testMessages';
import { findEndOfRun, keepOrder, splitIntoRuns } from './keptOrder';
import { listOf } from './testLists';

const mockEntries = new Map<string, unknown>();
jest.mock('platform/storage', () => ({
  storage: {
    getItem: async (key: string) => mockEntries.get(key),
    setItem: async (key: string, value: unknown) => void mockEntries.set(key, value),
  },
}));

test('what was read in several visits is one run only where it is known to be', async () => {
  const all = [...'abcdefgh'].map((id) => makeMessage({ id }));
  const visit = (...chains: string[]) => keepOrder('site', listOf(...chains), byId(...all));
  await Promise.all([visit('?abc?'), visit('?cd?', '?gh|')]);
  const ends = await Promise.all([...'abdeg'].map((id) => findEndOfRun('site', id)));
  // Both visits hold c, so a leads through b and c to d. Nothing links e; g is known only as the
  // one before h.
  expect(ends).toEqual(['d', 'd', 'd', undefined, 'h']);
  // The device has lost one of them.
  const kept = all.filter(({ id }) => id !== 'b');
  const runs = await splitIntoRuns('site', kept);
  // c still names b as the one before it, so without b it starts a new run.
  expect(runs.map((run) => run.map(({ id }) => id).join(''))).toEqual(['a', 'cd', 'e', 'f', 'gh']);
});
