import { createObjectStore, outcomeOf } from '../internal/browser/objectStore';
import type { KeyValueStorage, LegacyStorage } from './contract';

export type * from './contract';

const entries = createObjectStore('zelfor');

export const storage: KeyValueStorage = {
  async getItem<Value>(key: string) {
    const text = await entries.transact('readonly', (store) => outcomeOf<string | undefined>(store.get(key)));
    return text === undefined ? undefined : (JSON.parse(text) as Value);
  },
  async setItem(key, value) {
    const text = JSON.stringify(value);
    if (text === undefined) await storage.removeItem(key);
    else await entries.transact('readwrite', (store) => outcomeOf(store.put(text, key)));
  },
  async removeItem(key) {
    await entries.transact('readwrite', (store) => outcomeOf(store.delete(key)));
  },
};

export const legacyStorage: LegacyStorage = {
  getItem: async (key) => localStorage.getItem(key) ?? undefined,
  setItem: async (key, text) => localStorage.setItem(key, text),
  getAllKeys: async () => Object.keys(localStorage),
  removeItems: async (keys) => {
    for (const key of keys) localStorage.removeItem(key);
  },
};
