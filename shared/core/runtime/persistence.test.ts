/*
 * Takes a persisted slice through restoring, saving and failing storage, with a map in memory as
 * the device. What the persistence modules remember, such as begun keys and writers, lives as long
 * as they do, so `launch` resets the modules to act as a new process while `mockEntries` stays.
 * Timers are faked: a test dispatches, lets storage answer with `settle`, then looks at the
 * entries or the state. `runs` counts completed restore runs, and `restored` receives the slice
 * once a workflow waiting for it may go on.
 */
import { createAction, createReducer, type UnknownAction } from '@reduxjs/toolkit';
import type { KeyValueStorage } from 'platform/storage/contract';
import type { PersistConfig } from './persistence';

const mockEntries = new Map<string, unknown>();
const answerAtOnce = async (key: string) => mockEntries.get(key);
const mockStorage = {
  getItem: jest.fn(answerAtOnce),
  setItem: jest.fn(async (key: string, value: unknown) => {
    mockEntries.set(key, value);
  }),
};
/**
 * Reads and writes without a pause between, so no write of another tab can slip in.
 */
const mockChangeItem: KeyValueStorage['changeItem'] = async (key, change) =>
  void mockEntries.set(key, change(mockEntries.get(key)));
let mockHasTabs = false;
// The factory runs anew after each reset of the modules, so `mockHasTabs` decides at every launch
// whether storage offers `changeItem`.
jest.mock('platform/storage', () => ({
  storage: mockHasTabs ? { ...mockStorage, changeItem: mockChangeItem } : mockStorage,
}));

type Notes = { texts: readonly string[]; color: string; isOpen: boolean };

const addNote = createAction<string>('addNote');
const dropNote = createAction<string>('dropNote');
const paint = createAction<string>('paint');
const open = createAction('open');

const notesReducer = createReducer<Notes>({ texts: [], color: 'yellow', isOpen: false }, (builder) => {
  builder
    .addCase(addNote, (state, { payload }) => {
      state.texts.push(payload);
    })
    .addCase(dropNote, (state, { payload }) => {
      state.texts = state.texts.filter((text) => text !== payload);
    })
    .addCase(paint, (state, { payload }) => {
      state.color = payload;
    })
    .addCase(open, (state) => {
      state.isOpen = true;
    });
});

const ENTRY = 'persist:notes';
/**
 * Each field is a JSON text inside the JSON of the entry, hence the two layers of quotes. `isOpen`
 * is missing because `launch` blacklists it.
 */
const STORED = `{"texts":"[\\"milk\\"]","color":"\\"red\\"","_persist":"{\\"version\\":1,\\"rehydrated\\":true}"}`;

/** Each call is a new process of the app on the same device. */
function launch(config: Partial<PersistConfig<Notes>> = {}) {
  jest.resetModules();
  const { getStore, injectReducer, injectSaga } = require('./store') as typeof import('./store');
  const { persistReducer, waitForRestored } = require('./persistence') as typeof import('./persistence');
  const runs = jest.fn();
  // A reducer sees the actions dispatched to the store, so this one can count completed runs; its
  // own state stays 0.
  injectReducer('runs', (state = 0, action: UnknownAction) => {
    if (action.type === '@memory/ALL_STORES_REHYDRATED') runs();
    return state;
  });
  injectReducer('notes', persistReducer({ key: 'notes', version: 1, blacklist: ['isOpen'], ...config }, notesReducer));
  const store = getStore<{ notes: Notes }>();
  const restored = jest.fn();
  injectSaga(function* () {
    yield* waitForRestored('notes');
    restored(store.getState().notes);
  });
  return { store, runs, restored, injectReducer };
}

/** Lets storage answer. */
const settle = () => jest.advanceTimersByTimeAsync(0);

let printError: jest.SpyInstance;

beforeEach(() => {
  jest.useFakeTimers();
  mockEntries.clear();
  jest.clearAllMocks();
  // Clearing the mocks forgets their calls but not their implementations, so one set by an earlier
  // test would stay.
  mockStorage.getItem.mockImplementation(answerAtOnce);
  printError = jest.spyOn(console, 'error').mockImplementation();
});

test('a slice comes back in the next process, without the fields that are not stored', async () => {
  const first = launch();
  first.store.dispatch(addNote('milk'));
  // No time passes here: promise callbacks run, but no retry pause or time limit ends.
  await settle();
  expect(first.runs).toHaveBeenCalledTimes(1);
  first.store.dispatch(paint('red'));
  first.store.dispatch(open());
  await settle();
  expect(mockEntries.get(ENTRY)).toBe(STORED);

  const second = launch();
  await settle();
  const notes = { texts: ['milk'], color: 'red', isOpen: false };
  expect(second.store.getState().notes).toEqual(notes);
  expect(second.restored).toHaveBeenCalledWith(notes);
});

test('a restore run completes once, and only if a slice joined it', async () => {
  const { runs, injectReducer, store } = launch();
  await settle();
  // Neither of these reducers is a persisted one, so a run for them finds no slice and ends
  // without the action.
  injectReducer('notes', notesReducer);
  injectReducer('other', (state = 0) => state);
  store.dispatch(addNote('milk'));
  await settle();
  expect(runs).toHaveBeenCalledTimes(1);
});

test('stored fields win over changes made before the restore; fields that are not stored keep theirs', async () => {
  // The entry has no `texts`, so the restore lays only `color` over the slice: milk stays, while
  // blue gives way to red, which `onRestore` makes dark red.
  mockEntries.set(ENTRY, `{"color":"\\"red\\"","_persist":"{\\"version\\":1,\\"rehydrated\\":true}"}`);
  const { store } = launch({ onRestore: (value) => (value === 'red' ? 'dark red' : value) });
  store.dispatch(paint('blue'));
  store.dispatch(addNote('milk'));
  await settle();
  expect(store.getState().notes).toEqual({ texts: ['milk'], color: 'dark red', isOpen: false });
});

// The cases fail at different points: parsing the entry, parsing one field, migrating. All leave
// the slice with its own values and mark the entry unreadable, so the first write copies it aside
// before replacing it.
test.each([
  ['is no JSON', 'not json', {}],
  ['holds a field that is no JSON', '{"texts":"[mil"}', {}],
  ['fails to migrate', STORED, { migrate: () => Promise.reject(new Error('unknown form')) }],
])('an entry that %s is put aside before the initial values replace it', async (_case, text, config) => {
  mockEntries.set(ENTRY, text);
  const { store, runs } = launch({ version: 2, ...config });
  await settle();
  expect(store.getState().notes.texts).toEqual([]);
  expect(runs).toHaveBeenCalledTimes(1);
  expect(Object.fromEntries(mockEntries)).toEqual({
    [`${ENTRY}:unreadable`]: text,
    [ENTRY]: `{"texts":"[]","color":"\\"yellow\\"","_persist":"{\\"version\\":2,\\"rehydrated\\":true}"}`,
  });
});

test('a read that fails is tried again, and nothing is written before it has succeeded', async () => {
  mockEntries.set(ENTRY, STORED);
  mockStorage.getItem.mockRejectedValueOnce(new Error('busy'));
  const { store, runs } = launch();
  store.dispatch(paint('blue'));
  await settle();
  // Saving begins only after the read has answered; a write now would replace the stored milk with
  // an empty list.
  expect(mockStorage.setItem).not.toHaveBeenCalled();
  // The pause grows by a second with each failure, so the first retry comes after one second.
  await jest.advanceTimersByTimeAsync(1_000);
  expect(store.getState().notes).toMatchObject({ texts: ['milk'], color: 'red' });
  expect(runs).toHaveBeenCalledTimes(1);
});

test.each([
  ['at once', 0],
  ['later than anybody waits', 4_000],
])('storage that does not answer holds up neither the start nor, once it answers %s, the slice', async (_, pause) => {
  mockEntries.set(ENTRY, STORED);
  mockStorage.getItem.mockImplementation(() => new Promise(() => {}));
  const { store, runs, restored } = launch();
  await jest.advanceTimersByTimeAsync(10_000);
  // The run ends by its limit of ten seconds, without the slice, while the workflow that needs
  // `notes` goes on waiting.
  expect(runs).toHaveBeenCalledTimes(1);
  expect(restored).not.toHaveBeenCalled();

  mockStorage.getItem.mockImplementation(async (key) => {
    await new Promise((resolve) => setTimeout(resolve, pause));
    return answerAtOnce(key);
  });
  // Reads began at 0, 4 and 9 seconds and each timed out after 3, so the next begins at 15. With a
  // pause of 4 seconds it answers at 19, past its own limit at 18, and still counts.
  await jest.advanceTimersByTimeAsync(10_000);
  expect(store.getState().notes.texts).toEqual(['milk']);
  expect(restored).toHaveBeenCalledTimes(1);
  expect(runs).toHaveBeenCalledTimes(1);
});

test('changes made during a write go into the next one together, also after a write that failed', async () => {
  const { store } = launch();
  await settle();
  // The launch has already written the initial values; only the writes from here on are to be
  // counted.
  mockStorage.setItem.mockClear();
  let endWrite = () => {};
  // Holds the first write open until `endWrite` is called, so that the next two notes arrive
  // during it.
  mockStorage.setItem.mockImplementationOnce(() => new Promise((resolve) => (endWrite = resolve)));
  store.dispatch(addNote('1'));
  await settle();
  store.dispatch(addNote('2'));
  store.dispatch(addNote('3'));
  mockStorage.setItem.mockRejectedValueOnce(new Error('full'));
  endWrite();
  await jest.advanceTimersByTimeAsync(1_000);

  const written = mockStorage.setItem.mock.calls.map(([, text]) => JSON.parse(JSON.parse(String(text)).texts).join());
  // The second write carries both notes added during the first. It fails and is repeated a second
  // later with the slice as it is then.
  expect(written).toEqual(['1', '1,2,3', '1,2,3']);
  expect(printError).toHaveBeenCalledTimes(1);
});

test('what is written in one tab outlives what another one writes, and what is done comes back in none', async () => {
  mockHasTabs = true;
  const [first, second] = [launch({ gathered: ['texts'] }), launch({ gathered: ['texts'] })];
  await settle();
  first.store.dispatch(addNote('milk'));
  first.store.dispatch(addNote('salt'));
  second.store.dispatch(addNote('bread'));
  await settle();
  const third = launch({ gathered: ['texts'] });
  await settle();
  expect(third.store.getState().notes.texts).toEqual(['milk', 'salt', 'bread']);
  first.store.dispatch(dropNote('milk'));
  await settle();
  // This tab still holds milk, but its texts are unchanged since it read them, so saving the color
  // leaves the stored ones alone.
  third.store.dispatch(paint('red'));
  await settle();
  // This tab knows of neither the drop nor the new color. It last wrote bread and now has bread
  // and rice, so only rice is added to the stored salt and bread, and its unchanged yellow gives
  // way to red.
  second.store.dispatch(addNote('rice'));
  await settle();
  // Nothing resets this switch between tests, so later launches would otherwise get `changeItem`
  // too.
  mockHasTabs = false;
  const last = launch();
  await settle();
  expect(last.store.getState().notes).toMatchObject({ texts: ['salt', 'bread', 'rice'], color: 'red' });
});

test('a field that did not change is not encoded again', async () => {
  const { store } = launch();
  await settle();
  const encode = jest.fn(() => 'milk');
  // `JSON.stringify` calls `toJSON` whenever it encodes the object, so the calls count the
  // encodings. Painting leaves `texts` the same array, and the writer reuses its text.
  store.dispatch(addNote({ toJSON: encode } as unknown as string));
  await settle();
  store.dispatch(paint('red'));
  await settle();
  expect(mockEntries.get(ENTRY)).toBe(STORED);
  expect(encode).toHaveBeenCalledTimes(1);
});
