/*
 * Checks that the dump hook reads both queues anew when one of them changes, using real stores
 * over a test storage.
 */
import { act, renderHook } from '@testing-library/react-native';
import { handleTaskError } from './errorStrategy';
import { TaskManagerUtils, useDumpNamespacedTaskManager } from './taskManagerUtils';
import { settle, TestStorage } from './testStorage';

test('a developer sees all queues as they are after each change', async () => {
  const nobody = { restored: Promise.resolve(), getId: () => undefined };
  const utils = new TaskManagerUtils(new TestStorage(), handleTaskError, nobody);
  // Both are created before the hook mounts, since its effect copies the list of managers.
  const [first] = [utils.create('First'), utils.create('Second')];
  const { result } = await renderHook(() => useDumpNamespacedTaskManager(utils));
  expect(result.current).toEqual({ namespaces: {} });

  const task = { id: 'a', name: 'send', payload: {}, dependencies: [] };
  await act(async () => {
    await first?.enqueue(task);
    await settle();
  });
  // With nobody signed in, the run finds the task but halts; toEqual ignores the undefined userId
  // that enqueue adds.
  expect(result.current.namespaces).toEqual({
    First: { tasks: [task], lastStopReason: 'halt' },
    Second: { tasks: [], lastStopReason: 'never-ran' },
  });
});
