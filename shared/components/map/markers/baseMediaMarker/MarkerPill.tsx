/*
 * Shows a text on one line in a rounded pill, and skips rendering while the text stays the same.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { ColorStyle, NonAccessibleText, Spacing } from 'shared/uiKit';

/** How many photos a marker stands for. */
export const MarkerPill = memo(function MarkerPill({ content }: { content: string }) {
  return (
    <View style={styles.pill}>
      <NonAccessibleText size="MEDIUM" color="WHITE" numberOfLines={1}>
        {content}
      </NonAccessibleText>
    </View>
  );
});

/**
 * The radius is half the height, 13 of 26, which makes the ends half circles; change them
 * together.
 */
const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 26,
    maxWidth: 120,
    borderRadius: 13,
    paddingHorizontal: Spacing.S8,
    backgroundColor: ColorStyle.ACTION_CTA,
  },
});
