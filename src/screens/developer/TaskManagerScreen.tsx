/*
 * Shows the queue of each task manager: how many tasks wait, why it last stopped, and the name of
 * every task. The button empties them all.
 */
import { View } from 'react-native';
import { useDumpNamespacedTaskManager } from 'shared/core/offline';
import { taskManagerUtils } from 'shared/core/offline/taskManagers';
import { Button, Text } from 'shared/uiKit';
import type { ScreenRecord } from 'src/navigation';
import { DeveloperPage } from './DeveloperPage';

function resetQueues(): void {
  for (const taskManager of taskManagerUtils.getCreatedTaskManagers()) {
    // Resets run side by side, and each catches its own error, so one that fails does not keep the
    // others from being emptied.
    taskManager.reset().catch((error) => console.error('Cannot empty the queue', taskManager.name, error));
  }
}

function Queues() {
  const { namespaces } = useDumpNamespacedTaskManager(taskManagerUtils);
  return (
    <DeveloperPage withoutHeader>
      {Object.entries(namespaces).map(([name, { tasks, lastStopReason }]) => (
        <View key={name}>
          <Text weight="medium">
            {name}: {tasks.length} ({lastStopReason})
          </Text>
          {tasks.map((task) => (
            <Text key={task.id}>{task.name}</Text>
          ))}
        </View>
      ))}
      <Button variant="SECONDARY" destructive text="clear" onPress={resetQueues} />
    </DeveloperPage>
  );
}

/**
 * No header here, hence `withoutHeader` on the page: the two belong together.
 */
export const TaskManagerScreen: ScreenRecord = { Component: Queues, NavigationOptions: { headerShown: false } };
