import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type ScrollViewProps, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { normalizeSoughtText, normalizeTextForSearch } from 'shared/core/domain/condition';
import { useLatest } from '../hooks';
import type { IconProps } from '../icons';
import { ListCell } from '../layout';
import { Collapsible } from '../motion';
import { useFontScale } from '../phone/textScale';
import { SheetScrollView } from '../sheet';
import { Color, ColorStyle, Spacing } from '../theme';
import { LoadingFooter, LoadMoreErrorFooter } from './footers';
import { ZSelectionListItemBasic } from './items';
import { SelectAllRow, ZSelectionListCell } from './rows';
import { getSelectAllState, hasNoneSelected, toggleAll, toggleItem } from './selection';
import type { Checker, SelectionListItem, SetSelected } from './types';
import { ZSelectionListChecker } from './ZSelectionListChecker';

export type ZSelectionListProps = Pick<
  ScrollViewProps,
  'keyboardShouldPersistTaps' | 'keyboardDismissMode' | 'onScroll'
> & {
  items: readonly SelectionListItem[];
  /** The identifiers of the chosen items. Some may not be in the list. */
  selected: readonly string[];
  setSelected: SetSelected;
  onSelect?: (selected: string[]) => void;
  isMultiple?: boolean;
  /** Refuses to take back an item when fewer would be left. */
  minSelection?: number;
  /** Begins with a row that chooses all that is in sight. For several choices only. */
  selectAll?: boolean;
  disabled?: boolean;
  showChecker?: boolean;
  leftIcon?: IconProps['name'];
  renderItem?: (item: SelectionListItem) => ReactNode;
  renderChecker?: Checker;
  /** Leaves the items whose label holds this text, whatever its case and accents. */
  labelFilter?: string;
  /** For callers that narrow the items themselves: what is found for another text shows from its beginning. */
  searchText?: string;
  style?: StyleProp<ViewStyle>;
  id?: string;
  /** A plain column, for a few items within something that scrolls itself. It has no footer. */
  disableScroll?: boolean;
  noPadding?: boolean;
  footer?: ReactNode;
  isLoadingMore?: boolean;
  hasError?: boolean;
  onEndReached?: () => void;
};

function useVisibleItems(items: readonly SelectionListItem[], labelFilter = ''): readonly SelectionListItem[] {
  const isFiltered = labelFilter !== '';
  // Kept from one typed letter to the next: most of the work is in here.
  const labels = useMemo(
    () => (isFiltered ? items.map(({ label }) => normalizeTextForSearch(label)) : []),
    [items, isFiltered],
  );
  return useMemo(() => {
    if (!isFiltered) return items;
    const wanted = normalizeSoughtText(labelFilter);
    return items.filter((_, index) => labels[index]?.includes(wanted));
  }, [items, labels, isFiltered, labelFilter]);
}

const getIdentifier = ({ identifier }: SelectionListItem) => identifier;

/** Lets people choose one or several of the items. The selection is the caller's. */
export function ZSelectionList(props: ZSelectionListProps) {
  const { items, selected, setSelected, onSelect, minSelection, labelFilter, leftIcon, style, footer } = props;
  const { isMultiple = false, disabled = false, showChecker = true, noPadding = false } = props;
  const { renderChecker = ZSelectionListChecker, isLoadingMore = false, hasError = false } = props;
  const { t } = useTranslation();
  const visible = useVisibleItems(items, labelFilter);
  const selection = useMemo(() => new Set(selected), [selected]);
  const selectAllState = useMemo(() => getSelectAllState(visible, selection), [visible, selection]);
  // A row may have been drawn before the last change: presses go by what is selected by then.
  const latest = useLatest({ selected, visible, setSelected, onSelect });

  const report = useCallback(
    (next: string[], changed: readonly SelectionListItem[], isSelecting: boolean) => {
      latest.current.setSelected(next, changed, isSelecting);
      latest.current.onSelect?.(next);
    },
    [latest],
  );
  const onPressItem = useCallback(
    (item: SelectionListItem) => {
      const before = latest.current.selected;
      report(toggleItem(before, item, { isMultiple, minSelection }), [item], !before.includes(item.identifier));
    },
    [latest, report, isMultiple, minSelection],
  );
  const onPressAll = useCallback(() => {
    const { selected: before, visible: all } = latest.current;
    report(toggleAll(before, all), all, hasNoneSelected(all, new Set(before)));
  }, [latest, report]);

  // Who needs large texts needs to know what there is to choose from.
  const numberOfLines = useFontScale() > 1 ? 2 : 1;
  const renderBasicItem = useCallback(
    (item: SelectionListItem) => (
      <ZSelectionListItemBasic item={item} leftIcon={leftIcon} noPadding={noPadding} numberOfLines={numberOfLines} />
    ),
    [leftIcon, noPadding, numberOfLines],
  );
  const renderContent = props.renderItem ?? renderBasicItem;
  const pressLabel = t('select');
  const renderRow = useCallback(
    ({ item }: { item: SelectionListItem }) => (
      <ZSelectionListCell
        item={item}
        pressLabel={pressLabel}
        renderItem={renderContent}
        renderChecker={renderChecker}
        isSelected={selection.has(item.identifier)}
        onPressHandler={onPressItem}
        isMultiple={isMultiple}
        disabled={disabled}
        showChecker={showChecker}
        noPadding={noPadding}
      />
    ),
    [pressLabel, renderContent, renderChecker, selection, onPressItem, isMultiple, disabled, showChecker, noPadding],
  );

  const list = useRef<FlashListRef<SelectionListItem>>(null);
  const { searchText = labelFilter } = props;
  // biome-ignore lint/correctness/useExhaustiveDependencies: other items may come for the same text
  useEffect(() => list.current?.scrollToOffset({ offset: 0, animated: false }), [searchText]);

  const hasSelectAll = Boolean(props.selectAll && isMultiple);
  const selectAllRow = (
    <SelectAllRow
      selection={selectAllState}
      onPress={onPressAll}
      renderChecker={renderChecker}
      disabled={disabled}
      noPadding={noPadding}
    />
  );

  if (visible.length === 0) return <View style={[styles.container, style]} />;
  if (props.disableScroll) {
    return (
      <View style={[styles.container, style]}>
        {hasSelectAll && selectAllRow}
        {visible.map((item) => (
          <View key={item.identifier}>{renderRow({ item })}</View>
        ))}
      </View>
    );
  }
  return (
    <FlashList
      ref={list}
      testID="ide2e-z-selection-list"
      nativeID={props.id}
      style={[styles.container, styles.scrolling, style]}
      data={visible}
      renderItem={renderRow}
      keyExtractor={getIdentifier}
      CellRendererComponent={ListCell}
      renderScrollComponent={SheetScrollView}
      ListHeaderComponent={<Collapsible open={hasSelectAll}>{selectAllRow}</Collapsible>}
      ListFooterComponent={
        footer || isLoadingMore || hasError ? (
          <>
            {footer && <View style={styles.delimiter} />}
            {footer}
            {isLoadingMore && <LoadingFooter />}
            {hasError && <LoadMoreErrorFooter />}
          </>
        ) : null
      }
      onEndReached={props.onEndReached}
      onScroll={props.onScroll}
      keyboardShouldPersistTaps={props.keyboardShouldPersistTaps}
      keyboardDismissMode={props.keyboardDismissMode}
    />
  );
}

type UncontrolledProps = Omit<ZSelectionListProps, 'selected' | 'setSelected'> & {
  /** What is chosen at first. */
  defaultValue?: string | readonly string[];
};

/** A selection list that keeps its selection itself. */
export function ZSelectionListUncontrolled({ defaultValue = [], ...props }: UncontrolledProps) {
  const [selected, setSelected] = useState<readonly string[]>(() => [defaultValue].flat());
  return <ZSelectionList {...props} selected={selected} setSelected={(next) => setSelected(next)} />;
}

const styles = StyleSheet.create({
  container: { width: '100%' },
  scrolling: { flex: 1, overflow: 'hidden' },
  delimiter: {
    height: Spacing.S12,
    marginHorizontal: Spacing.S16,
    backgroundColor: Color.WHITE,
    borderBottomWidth: 1,
    borderBottomColor: ColorStyle.SEPARATOR,
  },
});
