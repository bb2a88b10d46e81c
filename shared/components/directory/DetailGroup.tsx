import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Spacing } from 'shared/uiKit';

/** What stands between two cards of a list that draws its rows one by one. */
export const DetailGroupSeparator = () => <View style={styles.separator} />;

/** Cards one below the other. */
export const DetailGroup = ({ style, children }: { style?: StyleProp<ViewStyle>; children?: ReactNode }) => (
  <View style={[styles.group, style]}>{children}</View>
);

const styles = StyleSheet.create({ group: { gap: Spacing.S8 }, separator: { height: Spacing.S8 } });
