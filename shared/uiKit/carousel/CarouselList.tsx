/*
 * Lays the pages out in a horizontal FlatList and reports scrolling to the owner, who also holds
 * the ref to turn pages. Every page has the width and height passed in, so the place of each is
 * known without measuring it.
 */
import { type ReactNode, type Ref, useCallback } from 'react';
import { FlatList, type NativeScrollEvent, type NativeSyntheticEvent, StyleSheet } from 'react-native';
import { Pressable } from '../pressable';
import { betterMemo } from './betterMemo';
import { paging } from './paging';

type CarouselListProps<Item> = {
  listRef: Ref<FlatList<Item>>;
  items: readonly Item[];
  width: number;
  height: number;
  initialIndex: number;
  keyExtractor: (item: Item) => string;
  renderItem: (page: { item: Item; index: number }) => ReactNode;
  onScroll: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  onPress: () => void;
};

const ignore = () => {};

/** The pages side by side, each as wide as the carousel. */
export const CarouselList = betterMemo(function CarouselList<Item>({
  listRef,
  items,
  width,
  height,
  initialIndex,
  keyExtractor,
  renderItem,
  onScroll,
  onPress,
}: CarouselListProps<Item>) {
  // Changes only with the size or a callback: pages get their new width after a phone is turned,
  // and otherwise the list keeps the same function.
  const renderPage = useCallback(
    (page: { item: Item; index: number }) => (
      // What a page is for its content says. That a tap also hides the bars helps nobody who can't see them.
      <Pressable
        accessibilityRole="none"
        focusable={false}
        onPress={onPress}
        style={[paging.pageStyle, { width, height }]}
      >
        {renderItem(page)}
      </Pressable>
    ),
    [renderItem, width, height, onPress],
  );
  // With a width of 400, page 3 lies at 1200, which lets the list open at initialIndex before the
  // earlier pages were drawn. A windowSize of 3 counts in list widths: the visible one and one on
  // either side.
  return (
    <FlatList
      ref={listRef}
      data={items}
      keyExtractor={keyExtractor}
      renderItem={renderPage}
      getItemLayout={(_, index) => ({ length: width, offset: index * width, index })}
      initialScrollIndex={initialIndex}
      onScrollToIndexFailed={ignore}
      onScroll={onScroll}
      scrollEventThrottle={16}
      horizontal
      pagingEnabled={paging.isOfList}
      showsHorizontalScrollIndicator={false}
      initialNumToRender={1}
      windowSize={3}
      style={[StyleSheet.absoluteFill, paging.listStyle]}
    />
  );
});
