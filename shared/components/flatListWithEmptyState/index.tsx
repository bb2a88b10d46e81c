/*
 * Wraps FlatList and shows an EmptyState in the middle while there are no items. An empty list
 * doesn't scroll either, and its content grows to the full height so that the message can be
 * centred.
 */
import type { Ref } from 'react';
import { FlatList, type FlatListProps, StyleSheet } from 'react-native';
import { EmptyState, type EmptyStateType } from 'shared/uiKit';

type FlatListWithEmptyStateProps<Item> = FlatListProps<Item> & {
  type: EmptyStateType;
  isEmptyStateEnabled?: boolean;
  ref?: Ref<FlatList<Item>>;
};

/** A list that says in its middle what it is for as long as it holds nothing. */
export function FlatListWithEmptyState<Item>({
  type,
  isEmptyStateEnabled = true,
  contentContainerStyle,
  scrollEnabled = true,
  ...props
}: FlatListWithEmptyStateProps<Item>) {
  // Missing data counts as empty, too. Callers can switch the message off, and the list then keeps
  // its usual scrolling and layout.
  const isEmpty = isEmptyStateEnabled && !props.data?.length;
  return (
    <FlatList
      {...props}
      scrollEnabled={scrollEnabled && !isEmpty}
      contentContainerStyle={[contentContainerStyle, isEmpty && styles.empty]}
      ListEmptyComponent={isEmpty ? <EmptyState type={type} /> : undefined}
    />
  );
}

const styles = StyleSheet.create({ empty: { flexGrow: 1, justifyContent: 'center' } });
