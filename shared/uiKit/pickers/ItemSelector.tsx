import { Fragment, type ReactElement, type ReactNode, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useVoidOnPress } from '../hooks';
import { dimmedWhilePressed, Pressable } from '../pressable';
import { Sheet } from '../sheet';

type ItemSelectorProps<Item> = {
  /** What opens the sheet. */
  as: ReactElement;
  items: readonly Item[];
  /** Draws an item, which closes the sheet itself. */
  renderItem: (item: Item, close: () => void) => ReactNode;
};

type ItemRowProps = Pick<ItemSelectorProps<unknown>, 'items' | 'renderItem'> & { onClose: () => void };

const ItemSheet = Sheet({ native: 'bottom', web: 'anchored' }).create<ItemRowProps>(
  ({ Paper }) =>
    ({ items, renderItem, onClose }) => (
      <Paper noPadding>
        <View style={styles.row}>
          {items.map((item, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: items are of any kind and stay in their place
            <Fragment key={index}>{renderItem(item, onClose)}</Fragment>
          ))}
        </View>
      </Paper>
    ),
);

/** Lets people choose from a few things that say all by their look. */
export function ItemSelector<Item>({ as, items, renderItem }: ItemSelectorProps<Item>) {
  const anchor = useRef<View>(null);
  const sheet = ItemSheet.use({ items, renderItem: renderItem as ItemRowProps['renderItem'], anchor });
  return (
    <>
      <Pressable ref={anchor} style={dimmedWhilePressed(undefined)} onPress={useVoidOnPress(sheet.open)}>
        {as}
      </Pressable>
      {sheet.element}
    </>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap' } });
