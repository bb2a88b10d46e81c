/*
 * Draws grey placeholders in the layout of a selection list, so that little moves when the items
 * arrive. The caller gives the content of one row and the number of rows. The frame around each
 * reuses the real rows' styles and leaves room for the checker. A ready-made content for the
 * detailed rows comes along.
 */
import type { ComponentType } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Skeleton } from '../skeleton';
import { FontSize, PixelSize, Spacing } from '../theme';
import { rowStyles } from './rowStyles';

type ZSelectionListSkeletonProps = {
  /** Keeps the place of one row's content. */
  SkeletonComponent: ComponentType;
  length: number;
  isMultiple?: boolean;
  selectAll?: boolean;
  disableScroll?: boolean;
  style?: StyleProp<ViewStyle>;
};

/**
 * The empty box at the end holds the checker's place, so the content gets the width it has beside
 * a real one.
 */
const Row = ({ SkeletonComponent }: Pick<ZSelectionListSkeletonProps, 'SkeletonComponent'>) => (
  <View style={rowStyles.row}>
    <View style={rowStyles.content}>
      <SkeletonComponent />
    </View>
    <View style={styles.checker} />
  </View>
);

/**
 * Has the form of a row's content, so `Row` can take it like the caller's component.
 */
const SelectAllSkeleton = () => (
  <View style={[rowStyles.line, rowStyles.linePadding]}>
    <Skeleton isText height={FontSize.BODY} width={200} />
  </View>
);

/** Stands in for a selection list whose items are still loading. */
export function ZSelectionListSkeleton({
  SkeletonComponent,
  length,
  isMultiple,
  selectAll,
  disableScroll,
  style,
}: ZSelectionListSkeletonProps) {
  // With no rows the "select all" placeholder is left out too, as in the real list when nothing is
  // visible.
  if (length === 0) return <View style={[styles.container, style]} />;
  const rows = (
    <>
      {selectAll && isMultiple && <Row SkeletonComponent={SelectAllSkeleton} />}
      {Array.from({ length }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: one placeholder is as good as another
        <Row key={index} SkeletonComponent={SkeletonComponent} />
      ))}
    </>
  );
  // The plain column is for use within something that scrolls itself.
  return disableScroll ? (
    <View style={[styles.container, style]}>{rows}</View>
  ) : (
    <ScrollView style={[styles.container, style]}>{rows}</ScrollView>
  );
}

/**
 * A radius of half the side makes the square a circle in the avatar's place. The two bars stand
 * for the label and the shorter details below it.
 */
export const ZSelectionListItemDetailedSkeleton = () => (
  <View style={[rowStyles.line, rowStyles.linePadding]}>
    <View style={{ marginRight: Spacing.S12 }}>
      <Skeleton height={PixelSize.S32} width={PixelSize.S32} borderRadius={PixelSize.S32 / 2} />
    </View>
    <View style={rowStyles.column}>
      <Skeleton isText height={FontSize.BODY} width="100%" />
      <Skeleton isText height={FontSize.MEDIUM} width="60%" />
    </View>
  </View>
);

/**
 * `checker` repeats the measures of `ZSelectionListChecker`, so a change to one needs the same in
 * the other.
 */
const styles = StyleSheet.create({
  container: { width: '100%' },
  checker: { width: PixelSize.S32, height: PixelSize.S32, marginLeft: Spacing.S16 },
});
