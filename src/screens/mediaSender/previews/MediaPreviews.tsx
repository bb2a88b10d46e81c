import { type Ref, useImperativeHandle, useRef } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import type { ModernFile } from 'shared/core/files';
import { executeAfterStatePropagation } from 'shared/core/runtime/sagaHelpers';
import { Spacing } from 'shared/uiKit';
import { useUpdate } from 'shared/uiKit/hooks';
import { AddMoreMedia } from './AddMoreMedia';
import { MediaPreview } from './MediaPreview';

export type MediaPreviewsHandle = { scrollToEnd(): void };

type StripProps = {
  fwdRef?: Ref<MediaPreviewsHandle>;
  items: readonly ModernFile[];
  /** Only the selected tile shows that it can be deleted. */
  allowDeletion: boolean;
  onDeleteItem: (item: ModernFile) => void;
  onAddMorePress: () => void;
  /** Tiles are as wide as they are high. */
  elementHeight: number;
  uniqueHash: string;
  paddingHorizontal?: number;
};
type SelectingStripProps = StripProps & {
  isItemSelected: (item: ModernFile) => boolean;
  onSelectItem: (item: ModernFile) => void;
};

type TileProps = Omit<SelectingStripProps, 'fwdRef' | 'items'> & { item: ModernFile };

function Tile({ item, isItemSelected, allowDeletion, onSelectItem, onDeleteItem, uniqueHash }: TileProps) {
  const isSelected = isItemSelected(item);
  return (
    <MediaPreview
      item={item}
      isSelected={isSelected}
      isDeletable={allowDeletion && isSelected}
      onPress={onSelectItem}
      onDeletePress={onDeleteItem}
      uniqueHash={uniqueHash}
    />
  );
}

/** For at most one file: nothing to scroll, and room for words. */
export function StaticMediaPreviews({ fwdRef, items, ...props }: SelectingStripProps) {
  useImperativeHandle(fwdRef, () => ({ scrollToEnd() {} }));
  return (
    <View style={[styles.row, { paddingHorizontal: props.paddingHorizontal }]}>
      {items.map((item, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: there is one at most
        <Tile key={index} item={item} {...props} />
      ))}
      <AddMoreMedia onClick={props.onAddMorePress} withText />
    </View>
  );
}

const Gap = () => <View style={styles.gap} />;

export function ScrollableMediaPreviews({ fwdRef, items, ...props }: SelectingStripProps) {
  const { elementHeight, paddingHorizontal = 0 } = props;
  const list = useRef<FlatList<ModernFile>>(null);
  useImperativeHandle(fwdRef, () => ({
    scrollToEnd: () => executeAfterStatePropagation(() => list.current?.scrollToEnd({ animated: false })),
  }));
  // The carousel may have gone on to a file whose tile is out of sight.
  const selectedIndex = items.findIndex(props.isItemSelected);
  useUpdate(() => {
    if (selectedIndex >= 0) list.current?.scrollToIndex({ index: selectedIndex, viewPosition: 0.5 });
  }, [selectedIndex]);
  const extent = elementHeight + Spacing.S8;
  return (
    <FlatList
      ref={list}
      horizontal
      showsHorizontalScrollIndicator={false}
      data={items}
      keyExtractor={({ path }, index) => `${index}-${path}`}
      renderItem={({ item }) => <Tile item={item} {...props} />}
      getItemLayout={(_, index) => ({ length: extent, offset: paddingHorizontal + index * extent, index })}
      ItemSeparatorComponent={Gap}
      ListFooterComponent={<AddMoreMedia onClick={props.onAddMorePress} />}
      ListFooterComponentStyle={styles.footer}
      contentContainerStyle={{ paddingHorizontal }}
      keyboardShouldPersistTaps="always"
    />
  );
}

type MediaPreviewsProps = StripProps & {
  /** Of which the first one counts. */
  selectedItems?: readonly ModernFile[];
  onSelectionChange: (selected: readonly ModernFile[]) => void;
};

/** The strip of all files, with a way to add more at its end. */
export function MediaPreviews({ selectedItems = [], onSelectionChange, ...props }: MediaPreviewsProps) {
  const [selected] = selectedItems;
  const Previews = props.items.length > 1 ? ScrollableMediaPreviews : StaticMediaPreviews;
  return (
    <Previews
      {...props}
      isItemSelected={(item) => item === selected}
      onSelectItem={(item) => {
        if (item !== selected) onSelectionChange([item]);
      }}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 1, flexShrink: 1, flexDirection: 'row', gap: Spacing.S8 },
  gap: { width: Spacing.S8 },
  footer: { paddingLeft: Spacing.S8 },
});
