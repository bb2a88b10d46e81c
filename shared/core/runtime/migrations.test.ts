/*
 * Runs stored states through the migrations, with two maps standing in for the new and the legacy
 * storage. Version stepping is checked by a text that each step extends, so the result shows which
 * steps ran and in what order. The import tests then follow one entry from the legacy map to the
 * new one and look at both afterwards.
 */
import { createAsyncMigrate, getAsyncStorageMigration, type Migration, unserialize } from './migrations';
import { decodeEntry, encodeEntry, type StoredState } from './persistedEntry';

const mockEntries = new Map<string, string>();
const mockLegacyEntries = new Map<string, string>();
jest.mock('platform/storage', () => ({
  storage: {
    setItem: async (key: string, text: string) => {
      mockEntries.set(key, text);
    },
  },
  legacyStorage: {
    getItem: async (key: string) => mockLegacyEntries.get(key),
    removeItems: async (keys: readonly string[]) => {
      for (const key of keys) mockLegacyEntries.delete(key);
    },
  },
}));

const at = (version: number): StoredState => ({ steps: '', _persist: { version, rehydrated: true } });
const step =
  (name: string): Migration =>
  async (state) => ({ ...state, steps: `${state?.steps}${name}` });

test.each<[string, StoredState | undefined, string | undefined]>([
  ['nothing stored', undefined, undefined],
  ['no version', { steps: '' }, '0,1,10,'],
  ['an older version', at(0), '1,10,'],
  ['the current version', at(10), ''],
  ['a newer version', at(12), ''],
])('from %s', async (_case, stored, steps) => {
  // Starting from version 0 with 10 as the current one, 1 and 10 run: 0 isn't above the stored
  // version, 11 is beyond the current one, and 5 has no function. A state without a version counts
  // as -1, so step 0 runs too.
  const migrate = createAsyncMigrate({ 10: step('10,'), 11: step('11,'), 1: step('1,'), 0: step('0,'), 5: undefined });
  expect((await migrate(stored, 10))?.steps).toBe(steps);
});

test('an old value is decoded field by field, and only once', () => {
  // The inner parse has no reviver, so "1" within tags stays text and '"007"' ends as '007', not
  // 7.
  const text = JSON.stringify({ name: '"Ann"', tags: '["1","{"]', count: 3, code: '"007"', plain: 'no json' });
  expect(unserialize(text)).toEqual({ name: 'Ann', tags: ['1', '{'], count: 3, code: '007', plain: 'no json' });
});

describe('import of what an earlier version kept in its own storage', () => {
  const importNotes = getAsyncStorageMigration('notes', 0);
  const KEY = 'persist:notes';

  beforeEach(() => {
    mockEntries.clear();
    mockLegacyEntries.clear();
  });

  test('without an old entry the state stays', async () => {
    const state = at(-1);
    expect(await importNotes(state)).toBe(state);
  });

  test('the old entry replaces the state, and has moved to the new storage before anything else can fail', async () => {
    mockLegacyEntries.set(KEY, encodeEntry({ texts: ['milk'], _persist: { version: -1, rehydrated: true } }));
    const imported = { texts: ['milk'], _persist: { version: 0, rehydrated: false } };
    expect(await importNotes(at(-1))).toEqual(imported);
    expect(mockLegacyEntries.size).toBe(0);
    expect(decodeEntry(mockEntries.get(KEY) ?? '')).toEqual(imported);
  });

  test('an old entry that cannot be read stays where it is', async () => {
    // Parsing throws before either storage is written.
    mockLegacyEntries.set(KEY, 'not json');
    await expect(importNotes(at(-1))).rejects.toThrow();
    expect(mockLegacyEntries.get(KEY)).toBe('not json');
  });
});
