/**
 * Key-value storage that the app shares with its extensions. Values are structured data and come back as JSON would
 * write them: a date returns as its text.
 */
export interface KeyValueStorage {
  getItem<Value = unknown>(key: string): Promise<Value | undefined>;
  setItem(key: string, value: unknown): Promise<void>;
  removeItem(key: string): Promise<void>;
  /**
   * Writes what the function makes of the value that stands there. Only where the app may run more than once on a device:
   * none of the others changes the value between the two.
   */
  changeItem?(key: string, change: (stored: unknown) => unknown): Promise<void>;
}

/** The app-private text store of earlier versions; only read to bring old values over. */
export interface LegacyStorage {
  getItem(key: string): Promise<string | undefined>;
  setItem(key: string, text: string): Promise<void>;
  getAllKeys(): Promise<readonly string[]>;
  removeItems(keys: readonly string[]): Promise<void>;
}
