/*
 * Lays out the parts of a details screen: a padded box, a header with a title, and two kinds of
 * button for that header. The buttons are passed to SectionHeader as children and stand after the
 * title.
 */
import { memo, type ReactNode, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, ColorStyle, type ColorValue, Icon, type IconProps, Pressable, Spacing, Text } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

/** A part of a screen that shows the details of something. */
export const DetailsSection = ({ children }: { children?: ReactNode }) => (
  <View style={styles.section}>{children}</View>
);

/**
 * The id goes to the header's row rather than to the text, and serves both as its native id and as
 * its test id.
 */
type SectionHeaderProps = { title: string; titleElementId?: string; children?: ReactNode };

/** The title of such a part, with its buttons. */
export const SectionHeader = ({ title, titleElementId, children }: SectionHeaderProps) => (
  <View nativeID={titleElementId} testID={titleElementId} style={styles.header}>
    <Text size="TITLE" weight="medium" accessibilityRole="header" style={styles.title}>
      {title}
    </Text>
    {children}
  </View>
);

type SectionHeaderIconButtonProps = {
  /**
   * The button shows nothing but an icon, so this is all that a screen reader can say about it.
   */
  accessibilityLabel: string;
  icon: IconProps['name'];
  iconColor?: ColorValue;
  onPress: () => void;
  /**
   * Reaches the pressable element itself, so a caller can measure it or place something beside it.
   */
  ref?: Ref<View>;
};

export const SectionHeaderIconButton = ({
  accessibilityLabel,
  icon,
  iconColor = 'FONT_LOW_EMPHASIS',
  onPress,
  ref,
}: SectionHeaderIconButtonProps) => (
  <Pressable
    ref={ref}
    accessibilityLabel={accessibilityLabel}
    hitSlop={Spacing.S8}
    style={dimmedWhilePressed(styles.iconButton)}
    onPress={onPress}
  >
    <Icon name={icon} size="MEDIUM" color={iconColor} />
  </Pressable>
);

type SectionHeaderLabelButtonProps = { label: string; onPress: () => void; ref?: Ref<View> };

/**
 * Renders again when the label, onPress or ref changes. A caller that makes a new onPress on each
 * render gains nothing from the memo.
 */
export const SectionHeaderLabelButton = memo(function SectionHeaderLabelButton({
  label,
  onPress,
  ref,
}: SectionHeaderLabelButtonProps) {
  return <Button ref={ref} variant="QUATERNARY" size="SMALL" text={label} onPress={onPress} />;
});

const styles = StyleSheet.create({
  section: { backgroundColor: ColorStyle.BACKGROUND_LIGHT, padding: Spacing.S16, gap: Spacing.S16 },
  // With large letters the buttons go below the title.
  header: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: Spacing.S8 },
  title: { flexGrow: 1, flexShrink: 1 },
  iconButton: { padding: Spacing.S4 },
});
