import type { KeyValueStorage } from 'platform/storage/contract';

/** For tests: what a device keeps when a process dies. */
export class TestStorage implements KeyValueStorage {
  readonly texts = new Map<string, string>();
  writes = 0;

  async getItem<Value>(key: string) {
    const text = this.texts.get(key);
    return text === undefined ? undefined : (JSON.parse(text) as Value);
  }
  async setItem(key: string, value: unknown) {
    this.writes += 1;
    this.texts.set(key, JSON.stringify(value));
  }
  async removeItem(key: string) {
    this.texts.delete(key);
  }
}

/** Gives storage, network and workflows the turns they need to finish what they can. */
export async function settle(): Promise<void> {
  for (let turn = 0; turn < 30; turn += 1) await new Promise((resolve) => setImmediate(resolve));
}
