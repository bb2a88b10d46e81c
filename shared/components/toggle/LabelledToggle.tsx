/*
 * Draws a switch with its label as one pressable row. The row's press and the switch itself both
 * end in the caller's `setValue`, and the new state shows only once the caller passes it back as
 * `value`.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { PixelSize, Pressable, Spacing, Text } from 'shared/uiKit';
import { Toggle, type ToggleProps } from './Toggle';

/**
 * Left out since the label names the switch too.
 */
type LabelledToggleProps = Omit<ToggleProps, 'accessibilityLabel'> & {
  label: string;
  /** Explains it, below. */
  children?: ReactNode;
};

/** Fingers may press the whole row; keyboards and screen readers find the switch in it. */
export const LabelledToggle = ({ label, children, ...toggle }: LabelledToggleProps) => (
  <Pressable accessible={false} role="none" tabIndex={-1} onPress={() => toggle.setValue(!toggle.value)}>
    <View style={styles.row}>
      <Text style={styles.label}>{label}</Text>
      <View pointerEvents="none">
        <Toggle accessibilityLabel={label} {...toggle} />
      </View>
    </View>
    {children}
  </Pressable>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S16, minHeight: PixelSize.S48 },
  label: { flex: 1 },
});
