/*
 * Shows OrderableList in two stories: a pair of lists where rows of the upper one can be dropped
 * into the lower one, and forty rows inside a scrolling container. Rows live in React state as a
 * record keyed by name, and their place is the index inside each entry, not the order of the keys.
 * A list reports a move, the reorder callback works out the new indices, and the new record comes
 * back through the rows prop.
 */
import { useState } from 'react';
import { View } from 'react-native';
import {
  getReorderDetails,
  isOrderableListDragItem,
  OrderableList,
  orderList,
  ScrollingContainer,
  Text,
} from 'shared/uiKit';

type Task = { index: number; name: string };
type Tasks = Record<string, Task>;

/**
 * The name doubles as the key, so names have to differ: buildTasks('A', 'A') leaves one row, with
 * index 1.
 */
const buildTasks = (...names: string[]): Tasks =>
  Object.fromEntries(names.map((name, index) => [name, { index, name }]));

const Row = ({ name }: Task) => (
  <View style={{ paddingVertical: 12, paddingHorizontal: 16, backgroundColor: '#EEF3FB' }}>
    <Text>{name}</Text>
  </View>
);

/** Moves the rows as their owner would. */
function useTasks(...names: string[]) {
  const [tasks, setTasks] = useState(() => buildTasks(...names));
  const reorder = (...move: [string, 'before' | 'after', string]) =>
    setTasks((before) => {
      const { reorderedIds } = getReorderDetails(before, ...move);
      // Entries named in reorderedIds are rebuilt with their new index; the others keep their
      // identity.
      const moved = Object.entries(reorderedIds).map(([key, index]) => [key, { ...before[key], index }]);
      return { ...before, ...Object.fromEntries(moved) };
    });
  return [tasks, reorder, setTasks] as const;
}
const write = (tasks: Tasks) => orderList(tasks).map(({ data }) => data.name);

/** Rows that are held, and below them a list with handles that takes them too. */
function Lists() {
  const [today, reorderToday] = useTasks('Formwork', 'Rebar', 'Concrete', 'Scaffolding');
  const [later, reorderLater, setLater] = useTasks('Roof', 'Windows');
  return (
    <View style={{ padding: 16, gap: 16 }}>
      <Text id="order">{[...write(today), '|', ...write(later)].join(' ')}</Text>
      <OrderableList rows={today} RowRenderer={Row} sourceType="today" onRequestReorder={reorderToday} rowGap="S8" />
      <Text weight="bold">Later</Text>
      <OrderableList
        rows={later}
        RowRenderer={Row}
        targetType="today"
        withHandle
        rowGap="S4"
        onRequestReorder={reorderLater}
        onExternalTypeDrop={(_type, item, target) => {
          if (!isOrderableListDragItem(item) || !target) return;
          const { name } = item.data as Task;
          // The row goes in at the end first, because the reorder below looks it up in the record.
          // With Roof and Windows present it gets index 2 and is then moved next to the target.
          // The upper list is not changed, so the row stays there too.
          setLater((before) => ({ ...before, [name]: { index: Object.keys(before).length, name } }));
          reorderLater(name, target.placement, target.key);
        }}
      />
    </View>
  );
}

function LongList() {
  const [tasks, reorder] = useTasks(...Array.from({ length: 40 }, (_, index) => `Task ${index + 1}`));
  return (
    <ScrollingContainer style={{ flex: 1 }} customScrollThreshold={80}>
      <OrderableList rows={tasks} RowRenderer={Row} onRequestReorder={reorder} paddingTop="S16" rowGap="S2" />
    </ScrollingContainer>
  );
}

export const stories = { lists: Lists, long: LongList };
