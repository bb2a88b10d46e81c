import { createObjectStore, outcomeOf } from '../internal/browser/objectStore';
import type { KeyValueStorage, LegacyStorage } from './contract';

export type * from './contract';

declare global {
  interface Window {
    /** What the page has read while the app's scripts arrived. Each entry holds until it is first asked for or changed. */
    readEntries?: Map<string, string>;
  }
}

const entries = createObjectStore('zelfor');

function takeReadEntry(key: string): string | undefined {
  const text = window.readEntries?.get(key);
  window.readEntries?.delete(key);
  return text;
}

export const storage: KeyValueStorage = {
  async getItem<Value>(key: string) {
    const text =
      takeReadEntry(key) ??
      (await entries.transact('readonly', (store) => outcomeOf<string | undefined>(store.get(key))));
    return text === undefined ? undefined : (JSON.parse(text) as Value);
  },
  async setItem(key, value) {
    const text = JSON.stringify(value);
    if (text === undefined) await storage.removeItem(key);
    else {
      takeReadEntry(key);
      await entries.change((store) => store.put(text, key));
    }
  },
  async removeItem(key) {
    takeReadEntry(key);
    await entries.change((store) => store.delete(key));
  },
  async changeItem(key, change) {
    takeReadEntry(key);
    await entries.transact('readwrite', async (store) => {
      const text = await outcomeOf<string | undefined>(store.get(key));
      await outcomeOf(store.put(JSON.stringify(change(text && JSON.parse(text))), key));
    });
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
