/*
 * Lays out the developer pages as one scrolling column with even gaps, and keeps the content clear
 * of the screen's edges.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { ColorStyle, Spacing } from 'shared/uiKit';
import { useMaxSafeAreaInsets } from 'shared/uiKit/hooks';

type DeveloperPageProps = {
  /** For a page without a header, which then begins under the status bar. */
  withoutHeader?: boolean;
  children: ReactNode;
};

/** A column that scrolls. */
export function DeveloperPage({ withoutHeader = false, children }: DeveloperPageProps) {
  const insets = useMaxSafeAreaInsets({ bottom: Spacing.S16 });
  // The top inset counts only without a header: with an inset of 47 the content begins at
  // `Spacing.S16` plus 47, otherwise at `Spacing.S16`.
  const padding = { paddingTop: Spacing.S16 + (withoutHeader ? insets.top : 0), paddingBottom: insets.bottom };
  return (
    <ScrollView style={styles.page} contentContainerStyle={[styles.column, padding]}>
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  column: { gap: Spacing.S16, paddingHorizontal: Spacing.S16 },
});
