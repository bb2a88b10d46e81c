import { device } from 'platform/device';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { type ColorValue, Radius, resolveColor, Spacing, Text } from 'shared/uiKit';

export const HEADLINE_SIZE = 28;
export const HEADLINE_LINE_HEIGHT = 42;

type WordEmphasizeProps = { backgroundColor: ColorValue; textColor: ColorValue; children?: ReactNode };

/** Phones stand a box within a text on its baseline, so the word in it would be too high. Browsers align the words. */
const drop = device.isBrowser ? 0 : device.operatingSystem === 'android' ? 9 : 4;

/** A word of the headline on a ground of its own. */
export const WordEmphasize = ({ backgroundColor, textColor, children }: WordEmphasizeProps) => (
  <View style={[styles.box, { backgroundColor: resolveColor(backgroundColor) }]}>
    <Text size={HEADLINE_SIZE} weight="bold" color={textColor} style={styles.word}>
      {children}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  box: {
    borderRadius: Radius.SMALL,
    paddingHorizontal: Spacing.S4,
    paddingVertical: Spacing.S2,
    transform: [{ translateY: drop }],
  },
  // Leaves a little room between the boxes of two lines.
  word: { lineHeight: HEADLINE_LINE_HEIGHT - 8 },
});
