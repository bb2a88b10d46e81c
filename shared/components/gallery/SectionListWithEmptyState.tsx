import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { WindowedList, type WindowedListHandle } from 'shared/components/windowedList';
import { EmptyState, type EmptyStateType } from 'shared/uiKit';

type Section<Item> = { readonly id: string; readonly data: readonly Item[] };
/** A section's header, or one of its items. */
type Row<Item> = { readonly section: Section<Item>; readonly item?: Item };
type Pinned = { readonly sectionId: string; readonly offset: number };

type SectionListWithEmptyStateProps<Item, OwnSection extends Section<Item>> = {
  /** What is missing. */
  type: EmptyStateType;
  isEmptyStateEnabled?: boolean;
  sections: readonly OwnSection[];
  keyExtractor: (item: Item) => string;
  /** In pixels, and never measured: it has to be right. */
  getItemHeight: (item: Item) => number;
  sectionHeaderHeight: number;
  /** Other functions draw all again. */
  renderItem: (item: Item) => ReactNode;
  renderSectionHeader: (section: OwnSection) => ReactNode;
  header?: ReactNode;
  footer?: ReactNode;
};

/** A long list whose headers stay at its top for as long as something of their section shows. */
export function SectionListWithEmptyState<Item, OwnSection extends Section<Item>>(
  props: SectionListWithEmptyStateProps<Item, OwnSection>,
) {
  const { type, isEmptyStateEnabled = true, sections, header, footer } = props;
  const { keyExtractor, getItemHeight, sectionHeaderHeight, renderItem, renderSectionHeader } = props;
  const rows = useMemo(
    () => sections.flatMap((section): Row<Item>[] => [{ section }, ...section.data.map((item) => ({ section, item }))]),
    [sections],
  );
  const list = useRef<WindowedListHandle<Row<Item>>>(null);
  const { pinned, pin } = usePinnedHeader(list, sectionHeaderHeight);
  // biome-ignore lint/correctness/useExhaustiveDependencies: others may be at the top now
  useEffect(pin, [pin, rows]);
  const pinnedSection = sections.find(({ id }) => id === pinned?.sectionId);

  const pinnedId = pinnedSection?.id;
  const renderRow = useCallback(
    ({ section, item }: Row<Item>) => {
      if (item !== undefined) return renderItem(item);
      // Its place stays empty meanwhile, so that nobody is told of it twice.
      return section.id === pinnedId ? null : renderSectionHeader(section as OwnSection);
    },
    [renderItem, renderSectionHeader, pinnedId],
  );
  const keyOf = useCallback(
    ({ section, item }: Row<Item>) => (item === undefined ? section.id : keyExtractor(item)),
    [keyExtractor],
  );
  const heightOf = useCallback(
    ({ item }: Row<Item>) => (item === undefined ? sectionHeaderHeight : getItemHeight(item)),
    [sectionHeaderHeight, getItemHeight],
  );

  if (sections.length === 0 && isEmptyStateEnabled) {
    return (
      <View style={styles.empty}>
        <EmptyState type={type} />
      </View>
    );
  }
  return (
    <View style={styles.list}>
      <WindowedList
        ref={list as never}
        rows={rows}
        keyOf={keyOf}
        heightOf={heightOf}
        renderRow={renderRow}
        header={header}
        footer={footer}
        scrollEnabled={sections.length > 0}
        onScroll={pin}
      />
      {pinned && pinnedSection && (
        <View style={[styles.pinned, { transform: [{ translateY: pinned.offset }] }]}>
          {renderSectionHeader(pinnedSection)}
        </View>
      )}
    </View>
  );
}

/** The header that has been scrolled away, though its section still shows. The next one pushes it out. */
function usePinnedHeader<Item>(list: { current: WindowedListHandle<Row<Item>> | null }, headerHeight: number) {
  const [pinned, setPinned] = useState<Pinned>();
  const pin = useCallback(() => {
    const first = list.current?.findRowAt(0);
    const isInPlace = !first || (first.row.item === undefined && first.top >= 0);
    const next = list.current?.findRowAt(headerHeight);
    const offset = first && next && next.row.section !== first.row.section ? next.top - headerHeight : 0;
    const found = isInPlace ? undefined : { sectionId: first.row.section.id, offset };
    setPinned((before) =>
      before?.sectionId === found?.sectionId && before?.offset === found?.offset ? before : found,
    );
  }, [list, headerHeight]);
  return { pinned, pin };
}

const styles = StyleSheet.create({
  list: { flex: 1, overflow: 'hidden' },
  pinned: { position: 'absolute', top: 0, left: 0, right: 0 },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
