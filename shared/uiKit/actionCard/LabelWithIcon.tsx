/*
 * Puts an icon and a text side by side in one colour, as the content of LabelledActionCard or on
 * its own.
 */
import { StyleSheet, View } from 'react-native';
import { Icon, type IconProps } from '../icons';
import { Text } from '../text';
import { type ColorValue, Spacing } from '../theme';

export type LabelWithIconProps = {
  iconName: IconProps['name'];
  label: string;
  /** Of both. */
  color?: ColorValue;
  /**
   * Left out, the text may wrap freely.
   */
  numberOfLines?: number;
  selectable?: boolean;
};

export const LabelWithIcon = ({ iconName, label, color, numberOfLines, selectable }: LabelWithIconProps) => (
  <View style={styles.line}>
    <Icon name={iconName} color={color} />
    <Text size="BODY" color={color} numberOfLines={numberOfLines} selectable={selectable} style={styles.label}>
      {label}
    </Text>
  </View>
);

/**
 * The label takes the width that the icon leaves, so long texts wrap or are cut there.
 */
const styles = StyleSheet.create({
  line: { flexGrow: 1, flexDirection: 'row', alignItems: 'center', gap: Spacing.S4 },
  label: { flex: 1 },
});
