import type { ReactNode, Ref } from 'react';
import { type GestureResponderEvent, type StyleProp, StyleSheet, type View, type ViewStyle } from 'react-native';
import { Icon, type IconProps } from '../icons';
import { Preloader } from '../preloader';
import { Pressable } from '../pressable';
import { Text } from '../text';
import {
  Color,
  type ColorValue,
  ensureValidStyleSheet,
  type IconSize,
  PixelSize,
  Radius,
  resolveColor,
  Spacing,
} from '../theme';
import { type ButtonVariant, generateButtonStyle } from './buttonColors';

export const ButtonSize = { NORMAL: 'Normal', SMALL: 'Small' } as const;

type ButtonContentProps = {
  disableAccessibility: boolean;
  icon?: IconProps['name'];
  iconSize: keyof typeof IconSize;
  loading: boolean;
  textColor: string;
  /** The spinner's colour: the label's, also while the label is hidden. */
  variantColor: string;
};

export type ButtonProps = {
  variant?: ButtonVariant;
  /** Warns by its colour that something will be lost. */
  destructive?: boolean;
  size?: keyof typeof ButtonSize;
  alignContent?: 'center' | 'left';
  text?: string;
  icon?: IconProps['name'];
  iconSize?: keyof typeof IconSize;
  selected?: boolean;
  disabled?: boolean;
  loading?: boolean;
  condensed?: boolean;
  /** Colour of label and icon. */
  contentColor?: ColorValue;
  /** Keeps the label's size whatever the system's font scale. */
  disableAccessibility?: boolean;
  accessibilityLabel?: string;
  tooltip?: string;
  onPress?: (event: GestureResponderEvent) => void;
  onPressIn?: (event: GestureResponderEvent) => void;
  style?: StyleProp<ViewStyle>;
  /** Replaces the spinner, the icon and the label. */
  renderContent?: (props: ButtonContentProps) => ReactNode;
  id?: string;
  testID?: string;
  ref?: Ref<View>;
};

const baseStyle = ensureValidStyleSheet({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.SMALL,
    width: 'auto',
    minWidth: 0,
    gap: Spacing.S8,
  },
  // Least heights: a button grows with an enlarged text and with a label that needs a second line. The padding leaves
  // room for a border, so that an icon doesn't make the buttons that have one higher than those beside them.
  sizeNormal: { paddingVertical: Spacing.S8 - 1, paddingHorizontal: Spacing.S16, minHeight: PixelSize.S40 },
  sizeSmall: { paddingVertical: Spacing.S4 - 1, paddingHorizontal: Spacing.S8, minHeight: PixelSize.S32 },
  condensedNormal: { paddingHorizontal: Spacing.S8, gap: Spacing.NONE },
  condensedSmall: { paddingHorizontal: Spacing.S4, gap: Spacing.NONE },
  buttonAlignLeft: { justifyContent: 'flex-start', paddingLeft: Spacing.NONE },
  quarternaryPaddings: { paddingLeft: Spacing.NONE, paddingRight: Spacing.NONE },
  textNormal: { fontSize: 16, fontFamily: 'Apercu-Medium', margin: 0, flexShrink: 1 },
  textCentred: { textAlign: 'center' },
} as const);
const styles = StyleSheet.create(baseStyle);

export function Button({
  variant = 'PRIMARY',
  size = 'NORMAL',
  alignContent = 'center',
  destructive,
  text,
  icon,
  iconSize = 'MEDIUM',
  selected,
  disabled = false,
  loading = false,
  condensed = false,
  contentColor,
  disableAccessibility = false,
  tooltip,
  accessibilityLabel = text || tooltip,
  style,
  renderContent,
  ...pressableProps
}: ButtonProps) {
  const look = {
    variant,
    destructive,
    selected,
    disabled,
    contentColor: contentColor === undefined ? undefined : resolveColor(contentColor),
  };
  const variantColor = generateButtonStyle(look).color;
  const textColor = loading ? Color.TRANSPARENT : variantColor;
  return (
    <Pressable
      hitSlop={10}
      disabled={disabled || loading}
      accessibilityLabel={accessibilityLabel}
      aria-busy={loading}
      aria-selected={selected}
      {...pressableProps}
      style={({ pressed }) => [
        styles.button,
        styles[`size${ButtonSize[size]}`],
        (condensed || !text) && styles[`condensed${ButtonSize[size]}`],
        alignContent === 'left' && styles.buttonAlignLeft,
        variant === 'QUATERNARY' && styles.quarternaryPaddings,
        style,
        // A view has no colour of its own: the label's is given to the label.
        withoutColor(generateButtonStyle({ ...look, hovered: pressed })),
      ]}
    >
      {renderContent ? (
        renderContent({ disableAccessibility, icon, iconSize, loading, textColor, variantColor })
      ) : (
        <>
          {loading && <Preloader absoluteFill transparent size="small" color={variantColor} />}
          {icon && <Icon name={icon} size={iconSize} color={textColor} />}
          {text ? (
            <Text
              style={[styles.textNormal, alignContent === 'center' && styles.textCentred, { color: textColor }]}
              allowFontScaling={!disableAccessibility}
            >
              {text}
            </Text>
          ) : null}
        </>
      )}
    </Pressable>
  );
}

const withoutColor = ({ color: _, ...surface }: ReturnType<typeof generateButtonStyle>): ViewStyle => surface;
