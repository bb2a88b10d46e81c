import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { Pressable } from '../pressable';
import { betterMemo } from './betterMemo';
import { CarouselUtils } from './CarouselUtils';

type CarouselPagesProps<Item> = {
  items: readonly Item[];
  focused: number;
  width: number;
  keyExtractor: (item: Item) => string;
  renderItem: (page: { item: Item; index: number }) => ReactNode;
  onPress: () => void;
};

/** The focused page and those beside it, each where it belongs in the row of all pages. */
export const CarouselPages = betterMemo(function CarouselPages<Item>({
  items,
  focused,
  width,
  keyExtractor,
  renderItem,
  onPress,
}: CarouselPagesProps<Item>) {
  const indexes = CarouselUtils.getIndexesToRender(focused).filter((index) => index < items.length);
  return indexes.map((index) => {
    const item = items[index] as Item;
    return (
      <CarouselPage
        key={keyExtractor(item)}
        item={item}
        index={index}
        width={width}
        renderItem={renderItem}
        onPress={onPress}
      />
    );
  });
});

type CarouselPageProps<Item> = Pick<CarouselPagesProps<Item>, 'width' | 'renderItem' | 'onPress'> & {
  item: Item;
  index: number;
};

const CarouselPage = betterMemo(function CarouselPage<Item>({
  item,
  index,
  width,
  renderItem,
  onPress,
}: CarouselPageProps<Item>) {
  return (
    // What a page is for its content says. That a tap also hides the bars helps nobody who can't see them.
    <Pressable
      accessibilityRole="none"
      focusable={false}
      onPress={onPress}
      style={[styles.page, { width, left: index * width }]}
    >
      {renderItem({ item, index })}
    </Pressable>
  );
});

const styles = StyleSheet.create({ page: { position: 'absolute', top: 0, bottom: 0 } });
