/*
 * Checks that two stores sharing one storage key keep each other's appended tasks.
 */
import { TaskStore } from './taskStore';
import { TestBrowser } from './testTabs';
import type { OfflineTask } from './types';

test('edits that two tabs write down at the same moment are both kept', async () => {
  const storage = new TestBrowser();
  const tabs = ['one', 'other'].map((id) => ({ id, store: new TaskStore(storage, 'edits') }));
  // Both now know an empty queue, so an append relying on that would drop the other's task.
  for (const { store } of tabs) await store.loadAll();
  await Promise.all(tabs.map(({ id, store }) => store.append({ id } as OfflineTask)));
  for (const { store } of tabs) expect(await store.loadAll()).toMatchObject([{ id: 'one' }, { id: 'other' }]);
});
