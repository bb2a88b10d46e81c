/*
 * Puts a list on a page at once, without animation; a null list is left alone.
 */
import type { FlatList } from 'react-native';

export type JumpToPage = <Item>(list: FlatList<Item> | null, index: number) => void;

export const jumpToPage: JumpToPage = (list, index) => list?.scrollToIndex({ index, animated: false });
