/*
 * Lays out a page of the filters' sheet that consists of a list: a header that leads back, a
 * search field if one is wanted, the list and the footer. The selection and the search text belong
 * to the caller, who gets changes through the setters. The number of items decides between a
 * scrolling body of a set height and a plain one.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { ListSearchBar, Spacing, ZSelectionList } from 'shared/uiKit';
import { RoomFiltersFooter } from './RoomFiltersFooter';
import { RoomFiltersSheet } from './sheet';

/** A longer list scrolls. */
const MAX_ITEMS_AT_ONCE = 10;
const SCROLLING_HEIGHT = 400;

/**
 * The literal true tells the two shapes of the props apart, so whoever wants a search bar must
 * also give the text, its setter and the total count.
 */
type Search = {
  withSearchBar: true;
  searchText: string;
  setSearchText: (text: string) => void;
  /** Before the search: the list must not change its height with every letter. */
  totalItemCount: number;
};

type RoomFiltersScrollableListProps = Pick<ComponentProps<typeof ZSelectionList>, 'items' | 'selected' | 'isMultiple'> &
  ComponentProps<typeof RoomFiltersFooter> & {
    headerTitle: string;
    setSelected: (selected: string[]) => void;
    onBack: () => void;
  } & (Search | { withSearchBar?: false });

/** A page that offers a list to choose from. */
export function RoomFiltersScrollableList(props: RoomFiltersScrollableListProps) {
  const { headerTitle, items, selected, setSelected, isMultiple, onBack, ...footer } = props;
  // Ten items don't scroll and eleven do. With 30 items in total, a search that leaves 2 of them
  // keeps the scrolling body.
  const isScrolling = (props.withSearchBar ? props.totalItemCount : items.length) > MAX_ITEMS_AT_ONCE;
  const list = (
    <ZSelectionList
      items={items}
      searchText={props.withSearchBar ? props.searchText : ''}
      selected={selected}
      setSelected={(next) => setSelected(next)}
      isMultiple={isMultiple}
      disableScroll={!isScrolling}
      keyboardShouldPersistTaps="handled"
    />
  );
  return (
    <>
      <RoomFiltersSheet.Header withBackBehavior onClose={onBack}>
        {headerTitle}
      </RoomFiltersSheet.Header>
      {props.withSearchBar && (
        <View style={styles.search}>
          <ListSearchBar value={props.searchText} onChange={props.setSearchText} />
        </View>
      )}
      {isScrolling ? (
        <RoomFiltersSheet.GrowingContent noPadding height={SCROLLING_HEIGHT}>
          {list}
        </RoomFiltersSheet.GrowingContent>
      ) : (
        <RoomFiltersSheet.Content noPadding>{list}</RoomFiltersSheet.Content>
      )}
      <RoomFiltersFooter {...footer} />
    </>
  );
}

const styles = StyleSheet.create({ search: { paddingHorizontal: Spacing.S16 } });
