import { combineReducers, createAction, type Reducer, type Store } from '@reduxjs/toolkit';
import { delay, race, take } from 'typed-redux-saga';
import { decodeEntry, EntryWriter, readEntry, type StoredState } from './persistedEntry';
import { wait } from './sagaHelpers';

/** Turns what an earlier version stored into what the current one reads. */
export type Migrate = (stored: StoredState | undefined, currentVersion: number) => Promise<StoredState | undefined>;

export type PersistConfig<State> = {
  /** Names the entry in storage. */
  key: string;
  /** An entry without one counts as version -1. */
  version?: number;
  migrate?: Migrate;
  /** The only fields to store. */
  whitelist?: readonly (keyof State & string)[];
  /** Fields not to store. */
  blacklist?: readonly (keyof State & string)[];
  /** Fields of what the user has written: each tab of a browser adds to them. */
  gathered?: readonly (keyof State & string)[];
  /** Has the last word on each stored value before it enters the slice. */
  onRestore?: (value: State[keyof State]) => State[keyof State];
};

type Fields = Readonly<Record<string, unknown>>;

type PersistedSlice = {
  config: PersistConfig<Fields>;
  /** Finds the slice in the state of the reducer that holds it. */
  select: (state: Fields) => Fields;
};

/** How long a restore run waits. A slice that takes longer enters the state when storage has answered. */
const RUN_LIMIT_MS = 10_000;
const READ_LIMIT_MS = 3_000;
const RETRY_PAUSE_MS = 1_000;

/** A restore run has completed. It comes several times at start; the first one doesn't mean that every slice is there. */
export const allStoresRehydrated = createAction('@memory/ALL_STORES_REHYDRATED');

const sliceRestored = createAction<{ key: string; fields: Fields }>('@persistence/SLICE_RESTORED');

const slicesByReducer = new WeakMap<Reducer, readonly PersistedSlice[]>();
const begunKeys = new Set<string>();
const restoredKeys = new Set<string>();
const writers = new Map<string, EntryWriter>();

/** Makes a slice outlive the process. Between it and the root of the store, combine reducers with `combineSlices`. */
export function persistReducer<State extends object>(
  config: PersistConfig<State>,
  reducer: Reducer<State>,
): Reducer<State> {
  const persisted: Reducer<State> = (state, action) =>
    state !== undefined && sliceRestored.match(action) && action.payload.key === config.key
      ? { ...state, ...action.payload.fields }
      : reducer(state, action);
  slicesByReducer.set(persisted, [{ config: config as PersistConfig<Fields>, select: (state) => state }]);
  return persisted;
}

const findPersistedSlices = (reducers: Readonly<Record<string, Reducer>>): readonly PersistedSlice[] =>
  Object.entries(reducers).flatMap(([name, reducer]) =>
    (slicesByReducer.get(reducer) ?? []).map(({ config, select }) => ({
      config,
      select: (state: Fields) => select(state[name] as Fields),
    })),
  );

/** Like `combineReducers`, but the persisted slices among the reducers can still be found. */
export function combineSlices<State extends object>(
  reducers: {
    [Name in keyof State]: Reducer<State[Name]>;
  },
): Reducer<State> {
  const combined = combineReducers(reducers) as unknown as Reducer<State>;
  slicesByReducer.set(combined, findPersistedSlices(reducers));
  return combined;
}

/**
 * Restores the persisted slices among these reducers of the store that no earlier run has begun with, and completes once
 * all of them are in the state. A run that finds none never completes.
 */
export async function startRestoreRun(store: Store, reducers: Readonly<Record<string, Reducer>>): Promise<void> {
  const joining = findPersistedSlices(reducers).filter(({ config }) => !begunKeys.has(config.key));
  if (joining.length === 0) return;
  for (const { config } of joining) begunKeys.add(config.key);
  try {
    await within(RUN_LIMIT_MS, Promise.all(joining.map((slice) => restoreSlice(store, slice))));
  } catch (error) {
    console.error('The app starts without some of its stored state', error);
  }
  store.dispatch(allStoresRehydrated());
}

/** For workflows that read or fill a persisted slice: what enters it earlier gives way to what was stored. */
export function* waitForRestored(key: string) {
  while (!restoredKeys.has(key)) yield* take(sliceRestored);
}

/** What the device has of a slice that was restored. It falls behind the state where there is no room. */
export const getStored = (key: string): StoredState | undefined => writers.get(key)?.stored;

/** Where stored state decides what people see first. Storage that fails keeps nobody from the app. */
export function* waitWhileRestoring(...keys: readonly string[]) {
  const isUnderWay = () => keys.some((key) => begunKeys.has(key) && !restoredKeys.has(key));
  const end = performance.now() + READ_LIMIT_MS;
  while (isUnderWay() && performance.now() < end) yield* race([take(sliceRestored), delay(READ_LIMIT_MS)]);
}

async function restoreSlice(store: Store, { config, select }: PersistedSlice): Promise<void> {
  const { key, version = -1, whitelist, blacklist, gathered } = config;
  const text = await readPatiently(key);
  let fields: Fields = {};
  let isReadable = true;
  try {
    fields = await toFields(text, version, config);
  } catch (error) {
    console.error(`The stored state of "${key}" can't be read or migrated`, error);
    isReadable = false;
  }
  restoredKeys.add(key);
  store.dispatch(sliceRestored({ key, fields }));

  const isStored = (field: string) => (whitelist?.includes(field) ?? true) && !blacklist?.includes(field);
  const writer = new EntryWriter({ key, version, isStored, gathered, text, isReadable });
  writers.set(key, writer);
  keepSaving(store, () => select(store.getState()), key, writer);
}

/** A busy device may take longer than the limit every time. What it answers late counts as well. */
const readPatiently = (key: string) =>
  new Promise<string | undefined>((resolve) => {
    void persevere(`read "${key}"`, () => {
      const reading = readEntry(key);
      reading.then(resolve, () => {});
      return within(READ_LIMIT_MS, reading);
    });
  });

async function toFields(
  text: string | undefined,
  version: number,
  { migrate, onRestore }: PersistConfig<Fields>,
): Promise<Fields> {
  const stored = text === undefined ? undefined : decodeEntry(text);
  const { _persist, ...fields } = (migrate ? await migrate(stored, version) : stored) ?? {};
  if (!onRestore) return fields;
  return Object.fromEntries(Object.entries(fields).map(([field, value]) => [field, onRestore(value)]));
}

/**
 * Writes one state after the other. Changes of one turn, and those made during a write, are written together. Changes
 * without hurry wait until the store tells of them: a write for each would keep the device busy.
 */
function keepSaving(store: Store, getSlice: () => Fields, key: string, writer: EntryWriter): void {
  let saved: Fields | undefined;
  let isSaving = false;
  let isAskedAgain = false;

  async function save(): Promise<void> {
    if (getSlice() === saved) return;
    isAskedAgain = true;
    if (isSaving) return;
    isSaving = true;
    await Promise.resolve();
    while (isAskedAgain) {
      isAskedAgain = false;
      saved = await persevere(`write "${key}"`, async () => {
        const slice = getSlice();
        await writer.write(slice);
        return slice;
      });
    }
    isSaving = false;
  }
  store.subscribe(save);
  save();
}

/** Storage that fails may work again in a moment, while giving up would lose what somebody did. */
async function persevere<Result>(task: string, attempt: () => Promise<Result>): Promise<Result> {
  for (let failures = 1; ; failures += 1) {
    try {
      return await attempt();
    } catch (error) {
      console.error(`Storage failed to ${task}`, error);
      await wait(failures * RETRY_PAUSE_MS);
    }
  }
}

async function within<Result>(milliseconds: number, work: Promise<Result>): Promise<Result> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<never>((_resolve, reject) => {
    timer = setTimeout(() => reject(new Error(`No answer within ${milliseconds} ms`)), milliseconds);
  });
  try {
    return await Promise.race([work, limit]);
  } finally {
    clearTimeout(timer);
  }
}
