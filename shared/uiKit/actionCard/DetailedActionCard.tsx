/*
 * Draws a bordered tile in one row: an optional icon, an optional image, the title with its
 * subtitle below, and an icon at the right end. Colours and shadow depend on the props and on
 * whether the tile is being pressed. The whole tile is one pressable, so screen readers get the
 * title as its label and the subtitle as its hint.
 */
import { StyleSheet, View } from 'react-native';
import { Icon, type IconProps } from '../icons';
import { Image, type ImageSource } from '../image';
import { Pressable } from '../pressable';
import { Text } from '../text';
import { Color, ColorStyle, type ColorValue, PixelSize, Radius, Spacing } from '../theme';

type DetailedActionCardProps = {
  title: string;
  /**
   * An empty string draws no second line, just as if it were left out.
   */
  subtitle?: string;
  icon?: IconProps['name'];
  iconColor?: ColorValue;
  /**
   * Doesn't replace the icon: with both given, the icon comes first and the image after it.
   */
  image?: ImageSource;
  /**
   * Without it the tile is disabled.
   */
  onPress?: () => void;
  titleColor?: ColorValue;
  /** None with null. */
  rightIcon?: IconProps['name'] | null;
  /**
   * Elevation gives the shadow on Android, the shadow properties give it on iOS.
   */
  withShadow?: boolean;
};

/** A tile that explains what it leads to. */
export const DetailedActionCard = ({
  title,
  subtitle,
  icon,
  iconColor,
  image,
  onPress,
  titleColor,
  rightIcon = 'chevron-right',
  withShadow = false,
}: DetailedActionCardProps) => (
  <Pressable
    testID="ide2e-detailed-action-card"
    accessibilityLabel={title}
    accessibilityHint={subtitle}
    disabled={!onPress}
    onPress={() => onPress?.()}
    style={({ pressed }) => [styles.card, withShadow && styles.lifted, pressed && styles.pressed]}
  >
    {icon && <Icon name={icon} size="MEDIUM" color={iconColor} style={styles.beginning} />}
    {image !== undefined && <Image source={image} style={[styles.image, styles.beginning]} />}
    <View style={styles.text}>
      <Text weight="medium" color={titleColor}>
        {title}
      </Text>
      {subtitle ? (
        <Text size="MEDIUM" color="FONT_LOW_EMPHASIS">
          {subtitle}
        </Text>
      ) : null}
    </View>
    {rightIcon && <Icon name={rightIcon} size="SMALL" />}
  </Pressable>
);

/**
 * The pressed style stands last in the list, so its background and border colour win over the
 * card's. The scale shrinks a tile 320 wide to 312 without moving its neighbours, as transforms
 * don't take part in the layout.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: Color.WHITE,
    borderRadius: Radius.SMALL,
    borderWidth: 1,
    borderColor: ColorStyle.BACKGROUND_STANDARD,
    paddingVertical: Spacing.S12,
    paddingHorizontal: Spacing.S16,
  },
  lifted: {
    elevation: 10,
    shadowColor: Color.BLACK,
    shadowOffset: { width: 0, height: 0 },
    shadowRadius: 4,
    shadowOpacity: 0.25,
  },
  pressed: {
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
    borderColor: Color.GREY_FRENCH,
    transform: [{ scale: 0.975 }],
  },
  beginning: { marginRight: Spacing.S8 },
  image: { width: PixelSize.S32, height: PixelSize.S32 },
  text: { flexGrow: 1, flexShrink: 1, marginRight: Spacing.S4 },
});
