/*
 * Shows the items of an opened cluster in a panel that slides up, as a windowed list. The list is
 * told the height of its rows beforehand, so the itemHeight of a caller has to agree with what its
 * renderItem draws.
 */
import { type ReactNode, useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { WindowedList } from 'shared/components/windowedList';
import { ColorStyle, SlidePanel, Spacing } from 'shared/uiKit';
import type { ClusterPanel } from './useClusterPanel';

type ClusterListPanelProps<Item> = ClusterPanel<Item> & {
  name: string;
  title: string;
  itemHeight: number;
  renderItem: (item: Item) => ReactNode;
};

const GAP = Spacing.S8;
const getId = ({ id }: { id: string }) => id;

/** A list of what lies too near together for a map to tell it apart. */
export function ClusterListPanel<Item extends { id: string }>(props: ClusterListPanelProps<Item>) {
  const { name, title, open, onClose, items, itemHeight, renderItem } = props;
  // The gap below a card belongs to its row, because styles.row pads the bottom by GAP. A card of
  // 100 makes a row of 100 + GAP; without the gap here each row would be told too low.
  const heightOf = useCallback(() => itemHeight + GAP, [itemHeight]);
  const renderRow = useCallback((item: Item) => <View style={styles.row}>{renderItem(item)}</View>, [renderItem]);
  return (
    <SlidePanel name={name} title={title} open={open} onClose={onClose} direction="up" closeIcon="chevron-down">
      <View style={styles.body}>
        <WindowedList
          rows={items}
          keyOf={getId}
          heightOf={heightOf}
          renderRow={renderRow}
          header={<View style={styles.top} />}
        />
      </View>
    </SlidePanel>
  );
}

const styles = StyleSheet.create({
  body: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_STANDARD },
  top: { height: GAP },
  row: { flex: 1, paddingHorizontal: Spacing.S8, paddingBottom: GAP },
});
