/*
 * Draws one record as a row with a left view, a title with a description, and an icon on the
 * right. It holds no state: the props decide whether the row is a button or a checkbox, and
 * whether the left view lies inside the area that reacts to a press or beside it.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Color, ColorStyle, type ColorValue, Icon, type IconProps, Pressable, Spacing, Text } from 'shared/uiKit';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { getTitleLines, TITLE_LINE_HEIGHT } from './cardHeight';

type ModularFolderCardProps = {
  title: string;
  description?: ReactNode;
  leftView?: ReactNode;
  /** A press on the left view is one on the card. */
  isOneTarget?: boolean;
  rightIcon?: { name: IconProps['name']; color?: ColorValue };
  hideRightIcon?: boolean;
  /**
   * Gives the card the background that its body has while pressed.
   */
  isActive?: boolean;
  /** Where records are chosen, the whole card is a checkbox. */
  isSelected?: boolean;
  /**
   * Without it the body is disabled.
   */
  onClickCard?: () => void;
  style?: StyleProp<ViewStyle>;
};

/** A record in a row: the icon, which may be pressed by itself, and what it's about. */
export function ModularFolderCard({
  title,
  description,
  leftView,
  isOneTarget = false,
  rightIcon = { name: 'chevron-right' },
  hideRightIcon = false,
  isActive = false,
  isSelected,
  onClickCard,
  style,
}: ModularFolderCardProps) {
  // False is a checkbox that isn't ticked; only undefined makes the card a button.
  const isChosen = isSelected !== undefined;
  // Inside the Pressable, the left view belongs to the card's own target. Outside, it can have a
  // press handler of its own.
  const isLeftViewInside = isChosen || isOneTarget;
  return (
    <View style={[styles.card, isActive && styles.active, style]}>
      {!isLeftViewInside && leftView}
      <Pressable
        accessibilityLabel={title}
        accessibilityRole={isChosen ? 'checkbox' : 'button'}
        aria-checked={isSelected}
        disabled={!onClickCard}
        style={({ pressed }) => [styles.body, !leftView && styles.withoutIcon, pressed && styles.active]}
        onPress={() => onClickCard?.()}
      >
        {isLeftViewInside && leftView}
        <View style={styles.texts}>
          <Text id="modularFolderCard-title" numberOfLines={getTitleLines(useFontScale())} style={styles.title}>
            {title}
          </Text>
          {description}
        </View>
        {!hideRightIcon && <Icon {...rightIcon} size="MEDIUM" color={rightIcon.color ?? 'FONT_LOW_EMPHASIS'} />}
      </Pressable>
    </View>
  );
}

/**
 * The line height of the title comes from the same module as its number of lines, so that the two
 * can be kept in step there.
 */
const styles = StyleSheet.create({
  card: { flex: 1, flexDirection: 'row', backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  active: { backgroundColor: Color.BLUE_LAVENDER },
  body: { flex: 1, flexDirection: 'row', alignItems: 'center', paddingRight: Spacing.S12 },
  withoutIcon: { paddingLeft: Spacing.S12 },
  texts: { flex: 1, gap: Spacing.S2, paddingRight: Spacing.S8 },
  title: { lineHeight: TITLE_LINE_HEIGHT },
});
