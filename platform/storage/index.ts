import AsyncStorage from '@react-native-async-storage/async-storage';
import { Storage } from 'expo-sqlite/kv-store';
import type { KeyValueStorage, LegacyStorage } from './contract';

export type * from './contract';

export const storage: KeyValueStorage = {
  async getItem<Value>(key: string) {
    const text = await Storage.getItemAsync(key);
    return text === null ? undefined : (JSON.parse(text) as Value);
  },
  async setItem(key, value) {
    const text = JSON.stringify(value);
    if (text === undefined) await storage.removeItem(key);
    else await Storage.setItemAsync(key, text);
  },
  async removeItem(key) {
    await Storage.removeItemAsync(key);
  },
};

export const legacyStorage: LegacyStorage = {
  getItem: async (key) => (await AsyncStorage.getItem(key)) ?? undefined,
  setItem: (key, text) => AsyncStorage.setItem(key, text),
  getAllKeys: () => AsyncStorage.getAllKeys(),
  removeItems: (keys) => AsyncStorage.multiRemove([...keys]),
};
