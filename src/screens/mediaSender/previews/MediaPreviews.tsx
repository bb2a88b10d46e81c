import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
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

type TileProps = Omit<SelectingStripProps, 'fwdRef' | 'items'> & { item: ModernFile; isInSight?: boolean };

function Tile({ item, isInSight, isItemSelected, allowDeletion, onSelectItem, onDeleteItem, uniqueHash }: TileProps) {
  const isSelected = isItemSelected(item);
  return (
    <MediaPreview
      item={item}
      isInSight={isInSight}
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
  useImperativeHandle(fwdRef, () => ({ scrollToEnd() {} }), []);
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

/** Photos are large. Only those in sight, and the next ones on both sides, are drawn. */
function useTilesInSight(count: number, extent: number) {
  const { width } = useWindowDimensions();
  const visibleCount = Math.ceil(width / extent);
  // The strip begins at its end.
  const [first, setFirst] = useState(count - visibleCount);
  const noteScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
    setFirst(Math.floor(nativeEvent.contentOffset.x / extent));
  const isInSight = (index: number) => index >= first - visibleCount && index <= first + 2 * visibleCount;
  return { width, noteScroll, isInSight };
}

export function ScrollableMediaPreviews({ fwdRef, items, ...props }: SelectingStripProps) {
  const { elementHeight, paddingHorizontal = 0 } = props;
  const extent = elementHeight + Spacing.S8;
  const { width, noteScroll, isInSight } = useTilesInSight(items.length, extent);
  const strip = useRef<ScrollView>(null);
  useImperativeHandle(
    fwdRef,
    () => ({
      scrollToEnd: () => executeAfterStatePropagation(() => strip.current?.scrollToEnd({ animated: false })),
    }),
    [],
  );
  // The carousel may have gone on to a file whose tile is out of sight.
  const selectedIndex = items.findIndex(props.isItemSelected);
  useUpdate(() => {
    if (selectedIndex >= 0) strip.current?.scrollTo({ x: selectedIndex * extent - (width - extent) / 2 });
  }, [selectedIndex]);
  return (
    <ScrollView
      ref={strip}
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={[styles.strip, { paddingHorizontal }]}
      keyboardShouldPersistTaps="always"
      onScroll={noteScroll}
      scrollEventThrottle={50}
    >
      {items.map((item, index) => (
        <Tile key={item.path} item={item} isInSight={isInSight(index)} {...props} />
      ))}
      <AddMoreMedia onClick={props.onAddMorePress} />
    </ScrollView>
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
  strip: { gap: Spacing.S8 },
});
