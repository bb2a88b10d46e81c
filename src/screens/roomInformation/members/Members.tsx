/*
 * Shows rows of members in a FlatList, alone or below a field that filters them by name.
 * MembersWithSearch holds the query, works out the matching rows at each render and passes them to
 * Members, which draws them or a notice that there are none.
 */
import { type ReactElement, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { FlatList, type FlatListProps, StyleSheet, View } from 'react-native';
import { normalizeSoughtText, normalizeTextForSearch } from 'shared/core/domain/condition';
import { ListSearchBar, Spacing, Text } from 'shared/uiKit';
import { PressableMemberItem } from './MemberItem';
import type { MemberRow } from './useRoomMembers';

type MembersProps = Pick<FlatListProps<MemberRow>, 'contentContainerStyle'> & {
  items: readonly MemberRow[];
  /** Makes the list as high as its rows. */
  isScrollDisabled?: boolean;
  renderItem?: (row: { item: MemberRow }) => ReactElement;
};

/**
 * Defined once, outside the component, so that the list gets the same function at each render and
 * has no reason to draw its rows anew.
 */
const defaultRenderItem = ({ item: { id, name, role } }: { item: MemberRow }) => (
  <PressableMemberItem key={id} userId={id} username={name} details={role} />
);

function NoResults() {
  const { t } = useTranslation();
  return (
    <Text color="FONT_LOW_EMPHASIS" style={styles.notice}>
      {t('noResults')}
    </Text>
  );
}

/**
 * The caller's list props are spread first, so the settings below them win. Without scrolling the
 * style also drops flex: 1, which would stretch the list over the free space.
 */
export const Members = ({
  items,
  isScrollDisabled = false,
  renderItem = defaultRenderItem,
  ...listProps
}: MembersProps) => (
  <FlatList
    {...listProps}
    data={items}
    keyExtractor={({ id }) => id}
    renderItem={renderItem}
    scrollEnabled={!isScrollDisabled}
    style={isScrollDisabled ? styles.asHighAsRows : styles.fill}
    maxToRenderPerBatch={100}
    keyboardShouldPersistTaps="handled"
    keyboardDismissMode="on-drag"
    ItemSeparatorComponent={Gap}
    ListEmptyComponent={NoResults}
  />
);

/**
 * May stand below its use, since Members reads it only when it renders, after the whole module has
 * run.
 */
const Gap = () => <View style={styles.gap} />;

/** A list of people, and a field to find one of them by name. */
export function MembersWithSearch({ items, ...membersProps }: MembersProps) {
  const [query, setQuery] = useState('');
  const wanted = normalizeSoughtText(query);
  // Both sides are normalized before they are compared, and the match may lie anywhere in the
  // name, not just at its start.
  const found = items.filter(({ name }) => normalizeTextForSearch(name).includes(wanted));
  // The order of the props below matters: a caller may override the padding and the scrolling, but
  // not the filtered items. When nothing is found, the list shrinks to its notice.
  return (
    <View style={styles.fill}>
      <View style={styles.search}>
        <ListSearchBar value={query} onChange={setQuery} />
      </View>
      <Members
        isScrollDisabled={found.length === 0}
        contentContainerStyle={styles.list}
        {...membersProps}
        items={found}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  asHighAsRows: { flexGrow: 0 },
  gap: { height: Spacing.S4 },
  notice: { textAlign: 'center' },
  search: { padding: Spacing.S16 },
  list: { paddingHorizontal: Spacing.S16, paddingBottom: Spacing.S16 },
});
