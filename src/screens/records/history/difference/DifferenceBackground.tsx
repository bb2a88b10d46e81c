import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { alphaHex, Color, IconAsText, Radius, Spacing, Text } from 'shared/uiKit';

export type DifferenceMethod = 'added' | 'removed';

export const getColorFromDifferenceMethod = (method: DifferenceMethod): string =>
  method === 'added' ? Color.GREEN_LAGOON : Color.RED_TOMATO;

type DifferenceBackgroundProps = { method: DifferenceMethod; withBorderRadius?: boolean; children: ReactNode };

/** Tells by its colour whether a value came or went. */
export const DifferenceBackground = ({ method, withBorderRadius = false, children }: DifferenceBackgroundProps) => (
  <View
    style={[
      styles.box,
      { backgroundColor: alphaHex(getColorFromDifferenceMethod(method), 0.3) },
      withBorderRadius && styles.rounded,
    ]}
  >
    {children}
  </View>
);

/** A text with a sign wherever it goes on in a new line. */
export function DifferenceText({ children }: { children: string }) {
  const lines = children.split('\n');
  return lines.map((line, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: lines have no other identity
    <Text key={index} breakWords style={styles.text}>
      {line}
      {index < lines.length - 1 && <IconAsText iconName="corner-down-left" color="GREY_TAUPE" />}
    </Text>
  ));
}

const styles = StyleSheet.create({
  box: { flexShrink: 1 },
  rounded: { borderRadius: Radius.SMALL },
  text: { paddingHorizontal: Spacing.S4 },
});
