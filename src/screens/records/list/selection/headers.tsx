/*
 * Provides the two headers of the selection mode: one with the title, the search and the way back,
 * the other with a checkbox for all records that show. The first reports the search text to its
 * parent and resets it when it unmounts. The second derives its state from the shared selection
 * and the folders it is given, and keeps none of its own.
 */
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { SimpleSearchHeader } from 'shared/components/modular/details';
import {
  ModularFolderChecker,
  type SelectionState,
  useModularFoldersSelection,
  useOnSelectMultipleModularFolders,
} from 'shared/components/modular/selection';
import type { ModularFolders } from 'shared/core/modules/modularFolder';
import { PixelSize, Pressable, styleObject, Text } from 'shared/uiKit';
import { useAndroidBackHandler, useLatest } from 'shared/uiKit/hooks';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

type ModularFoldersSelectionHeaderProps = { onSearch: (text: string) => void; onGoBack: () => void };

export function ModularFoldersSelectionHeader({ onSearch, onGoBack }: ModularFoldersSelectionHeaderProps) {
  const { t } = useTranslation();
  // The cleanup below must run on unmount only. With onSearch itself as a dependency, a parent
  // that passes a new function on each render would have its search cleared each time.
  const latest = useLatest(onSearch);
  // Whoever has finished choosing sees all records again.
  useEffect(() => () => latest.current(''), [latest]);
  // Returning true tells Android that the press has been handled; otherwise the system would go
  // back as well.
  useAndroidBackHandler(() => {
    onGoBack();
    return true;
  });
  return (
    <SimpleSearchHeader
      headerTitle={t('modularFolderBulkExport.title')}
      placeholder={t('search')}
      onFilterSet={onSearch}
      onGoBackPress={onGoBack}
    />
  );
}

/**
 * Only ids in the list count. For a, b, c with a and x selected the count is 1, hence 'partial';
 * with all three selected it is true. An empty list gives false, since 0 is tested first.
 */
function getSelectionState(ids: readonly string[], selectedIds: ReadonlySet<string>): SelectionState {
  const count = ids.filter((id) => selectedIds.has(id)).length;
  return count === 0 ? false : count === ids.length || 'partial';
}

/** Selects all records that show, or none of them. */
export function ModularFolderListSelectionHeader({ folders }: { folders: ModularFolders }) {
  const { t } = useTranslation();
  // Its second argument is true only while none of the shown records is selected, so a press on a
  // partial selection clears it, just like a press on a full one.
  const selectMultiple = useOnSelectMultipleModularFolders();
  const ids = Object.keys(folders);
  const state = getSelectionState(ids, useModularFoldersSelection());
  return (
    <Pressable
      accessibilityLabel={t('modularFolderBulkExport.selectAll')}
      accessibilityRole="checkbox"
      aria-checked={state === 'partial' ? 'mixed' : state}
      style={dimmedWhilePressed(styles.row)}
      onPress={() => selectMultiple(ids, state === false)}
    >
      <ModularFolderChecker isSelected={state} />
      <Text weight="bold" style={styles.label}>
        {t('modularFolderBulkExport.selectAll')}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { ...styleObject.borderBottom, flexDirection: 'row', alignItems: 'center', minHeight: PixelSize.S56 },
  label: { flex: 1 },
});
