import type { FlatList, ViewStyle } from 'react-native';

export type Paging = {
  /** Whether the list itself knows how to turn pages. */
  readonly isOfList: boolean;
  readonly listStyle?: ViewStyle;
  readonly pageStyle?: ViewStyle;
  jumpTo<Item>(list: FlatList<Item> | null, index: number): void;
};

export const paging: Paging = {
  isOfList: true,
  jumpTo: (list, index) => list?.scrollToIndex({ index, animated: false }),
};
