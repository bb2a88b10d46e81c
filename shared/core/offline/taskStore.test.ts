import { TaskStore } from './taskStore';
import { TestStorage } from './testStorage';
import type { OfflineTask } from './types';

/** As the tabs of a browser have it. */
class SharedStorage extends TestStorage {
  async changeItem(key: string, change: (stored: unknown) => unknown): Promise<void> {
    await this.setItem(key, change(JSON.parse(this.texts.get(key) ?? 'null')));
  }
}

test('edits that two tabs write down at the same moment are both kept', async () => {
  const storage = new SharedStorage();
  const tabs = ['one', 'other'].map((id) => ({ id, store: new TaskStore(storage, 'edits') }));
  for (const { store } of tabs) await store.loadAll();
  await Promise.all(tabs.map(({ id, store }) => store.append({ id } as OfflineTask)));
  for (const { store } of tabs) expect(await store.loadAll()).toMatchObject([{ id: 'one' }, { id: 'other' }]);
});
