import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  Color,
  type ColorValue,
  Icon,
  type IconProps,
  PixelSize,
  Pressable,
  Radius,
  Spacing,
  Text,
} from 'shared/uiKit';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { resolveColor } from 'shared/uiKit/theme';

type ActionCardProps = {
  text: string;
  /** "middle" for names, of which the end tells apart what begins alike. */
  ellipsizeMode?: 'middle';
  iconName?: IconProps['name'];
  /** What the card leads to, in a few words. */
  description?: string;
  /** In place of the description. */
  content?: ReactNode;
  showBracket?: boolean;
  action?: () => void;
  onLongPress?: () => void;
  disabled?: boolean;
  greyedWhenDisabled?: boolean;
  /** Of title and icon. */
  color?: ColorValue;
  /** Leaves the icon its own colour. */
  forceNoColor?: boolean;
  descriptionColor?: ColorValue;
  backgroundColor?: ColorValue;
  id?: string;
  testID?: string;
};

/** Where a description would leave it less than that, it goes below the title. */
const SHORTEST_TITLE = 150;
/** A number with so many characters leaves every title enough. */
const LONGEST_NUMBER = 7;

/** A line of a settings list. */
export const ActionCard = memo(function ActionCard({
  text,
  ellipsizeMode,
  iconName,
  description,
  content,
  showBracket = false,
  action,
  onLongPress,
  disabled = false,
  greyedWhenDisabled = false,
  color = 'FONT_HIGH_EMPHASIS',
  forceNoColor = false,
  descriptionColor = 'FONT_LOW_EMPHASIS',
  backgroundColor = 'WHITE',
  id,
  testID,
}: ActionCardProps) {
  const fontScale = useFontScale();
  const isNumber = description !== undefined && description.length <= LONGEST_NUMBER && /^\d/.test(description);
  const titleColor = disabled && greyedWhenDisabled ? 'FONT_LOW_EMPHASIS' : color;
  return (
    <Pressable
      testID={testID}
      accessibilityLabel={text}
      accessibilityValue={description && !content ? { text: description } : undefined}
      disabled={disabled}
      hitSlop={Spacing.S4}
      onPress={() => action?.()}
      onLongPress={onLongPress && (() => onLongPress())}
      style={({ pressed }) => [
        styles.card,
        backgroundColor !== 'WHITE' && styles.boxed,
        { backgroundColor: pressed ? Color.BLUE_LAVENDER : resolveColor(backgroundColor) },
      ]}
    >
      <View nativeID={id} testID="ide2e-action-card" style={styles.body}>
        <View style={[styles.texts, isNumber && styles.inOneLine]}>
          <View style={[styles.title, { flexBasis: SHORTEST_TITLE * fontScale }]}>
            {iconName && <Icon name={iconName} size="MEDIUM" color={forceNoColor ? undefined : titleColor} />}
            <Text
              numberOfLines={fontScale > 1 ? 2 : 1}
              ellipsizeMode={ellipsizeMode}
              color={titleColor}
              style={styles.text}
            >
              {text}
            </Text>
          </View>
          {description && !content && (
            <Text numberOfLines={1} color={descriptionColor} style={[styles.description, isNumber && styles.whole]}>
              {description}
            </Text>
          )}
        </View>
        {content && <View style={styles.content}>{content}</View>}
        {showBracket && <Icon name="chevron-right" size="MEDIUM" color="FONT_LOW_EMPHASIS" />}
      </View>
    </Pressable>
  );
});

const styles = StyleSheet.create({
  card: { width: '100%', minHeight: PixelSize.S40, borderRadius: Radius.SMALL, justifyContent: 'center' },
  /** On a page of the same colour, the page's margin is enough. */
  boxed: { paddingHorizontal: Spacing.S12 },
  body: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8 },
  texts: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: Spacing.S8 },
  title: { flexGrow: 1, flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: Spacing.S8 },
  text: { flexShrink: 1 },
  description: { maxWidth: '100%', marginLeft: 'auto' },
  inOneLine: { flexWrap: 'nowrap' },
  whole: { flexShrink: 0 },
  content: { flexShrink: 0, maxWidth: '50%' },
});
