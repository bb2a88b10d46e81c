/*
 * Draws an icon, with an optional text beside it, as a pressable that dims while it is pressed.
 * The memo helps only callers that pass a stable `onPress` and `style`.
 */
import { memo } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Color, type ColorValue, Icon, type IconProps, Pressable, Spacing, Text } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

type PreviewActionButtonProps = {
  accessibilityLabel: string;
  icon: IconProps['name'];
  iconColor?: ColorValue;
  size?: IconProps['size'];
  onPress: () => void;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  /** For buttons that stand on the picture itself. */
  withShadow?: boolean;
  /**
   * Only undefined leaves the text out; an empty string would still add an element, and with it
   * the gap.
   */
  text?: string;
};

/** One of the buttons around a picture. */
export const PreviewActionButton = memo(function PreviewActionButton({
  accessibilityLabel,
  icon,
  iconColor = 'WHITE',
  size = 'MEDIUM',
  onPress,
  disabled = false,
  style,
  withShadow = false,
  text,
}: PreviewActionButtonProps) {
  // The caller's style comes last and so wins over the button's own. The hit slop widens the touch
  // area beyond the icon without moving anything around it.
  return (
    <Pressable
      accessibilityLabel={accessibilityLabel}
      hitSlop={Spacing.S8}
      onPress={onPress}
      disabled={disabled}
      style={dimmedWhilePressed([styles.button, withShadow && styles.shadow, style])}
    >
      <Icon name={icon} size={size} color={iconColor} />
      {text !== undefined && <Text color="WHITE">{text}</Text>}
    </Pressable>
  );
});

/**
 * A drop-shadow filter follows the outline of what is drawn, so the icon casts the shadow and not
 * the rectangle around it.
 */
const styles = StyleSheet.create({
  button: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8 },
  shadow: { backgroundColor: Color.TRANSPARENT, filter: 'drop-shadow(0 0 4px rgba(0, 0, 0, 0.25))' },
});
