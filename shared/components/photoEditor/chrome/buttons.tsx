/*
 * Builds the pressable parts around the canvas in two families: buttons with an icon or a text,
 * and the square options of the pickers. The buttons take their fill from getBackgroundStyle,
 * while the options share OptionFrame, which becomes a plain view when there is nothing to press.
 * No component holds state of its own; selected and disabled come in as props.
 */
import type { ReactNode, Ref } from 'react';
import { type LayoutChangeEvent, StyleSheet, View, type ViewStyle } from 'react-native';
import {
  alphaHex,
  Color,
  ColorStyle,
  type ColorValue,
  Icon,
  type IconName,
  Pressable,
  Radius,
  Spacing,
  Text,
} from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { AVAILABLE_STROKE_WIDTHS } from '../engine';

/**
 * Used by both styles.square and styles.option, so a change here resizes icon buttons and picker
 * options together.
 */
export const BUTTON_SIZE = 40;

type ButtonProps = {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  /** Shows what is behind it. */
  transparent?: boolean;
  onLayout?: (event: LayoutChangeEvent) => void;
  ref?: Ref<View>;
};

/**
 * Gives false for a transparent button, an entry that React Native skips in a style array. Left
 * out, the flag counts as false and the button is filled.
 */
const getBackgroundStyle = (transparent = false) => !transparent && styles.opaque;

type EditorButtonProps = ButtonProps & { icon: IconName; iconColor?: ColorValue };

/**
 * The rest in `props` carries onPress, disabled and onLayout on to Pressable. `disabled` is read
 * here as well, and its colour then outranks iconColor.
 */
export const EditorButton = ({ icon, iconColor = 'WHITE', label, transparent, ...props }: EditorButtonProps) => (
  <Pressable
    {...props}
    accessibilityLabel={label}
    style={dimmedWhilePressed([styles.square, getBackgroundStyle(transparent)])}
  >
    <Icon name={icon} size="MEDIUM" color={props.disabled ? ColorStyle.FONT_LOW_EMPHASIS : iconColor} />
  </Pressable>
);

type SelectableButtonProps = Pick<ButtonProps, 'label' | 'onPress' | 'transparent'> & {
  icon: IconName;
  selected: boolean;
};

/**
 * The accent replaces the usual background, so a selected button is filled even when it is
 * transparent otherwise.
 */
export const SelectableButton = ({ icon, label, selected, transparent, onPress }: SelectableButtonProps) => (
  <Pressable
    accessibilityLabel={label}
    aria-selected={selected}
    style={dimmedWhilePressed([styles.selectable, selected ? styles.selected : getBackgroundStyle(transparent)])}
    onPress={onPress}
  >
    <Icon name={icon} color="WHITE" />
  </Pressable>
);

/**
 * The label is also the accessibility label, so a screen reader has the whole of it where the
 * single line is cut short.
 */
export const TextButton = ({ label, transparent, ...props }: ButtonProps) => (
  <Pressable
    {...props}
    accessibilityLabel={label}
    style={dimmedWhilePressed([styles.textButton, getBackgroundStyle(transparent)])}
  >
    <Text color="WHITE" numberOfLines={1}>
      {label}
    </Text>
  </Pressable>
);

type OptionProps<Value> = {
  value: Value;
  selected: boolean;
  /** Without it, it only shows the value. */
  onPress?: () => void;
};

/**
 * Omit drops `value`, so its type doesn't matter and `never` will do: the frame knows whether it
 * is selected, but not what it shows.
 */
type OptionFrameProps = Omit<OptionProps<never>, 'value'> & { label: string; style: ViewStyle; children: ReactNode };

/**
 * Without onPress, label and selected are dropped, so an option that only displays a value is
 * neither pressable nor announced as a button.
 */
const OptionFrame = ({ label, selected, style, onPress, children }: OptionFrameProps) =>
  onPress ? (
    <Pressable
      accessibilityLabel={label}
      aria-selected={selected}
      style={dimmedWhilePressed([styles.option, style])}
      onPress={onPress}
    >
      {children}
    </Pressable>
  ) : (
    <View style={[styles.option, style]}>{children}</View>
  );

/**
 * Matched by position with AVAILABLE_STROKE_WIDTHS: 3 is thin, 6 medium, 12 thick. Reordering or
 * extending that list means doing the same here.
 */
const strokeIcons: readonly IconName[] = ['stroke-thin', 'stroke-medium', 'stroke-thick'];

/**
 * A width that isn't offered, say 5, has the index -1, where there is no icon, so the medium one
 * is shown.
 */
export const StrokeWidth = ({ value, ...props }: OptionProps<number>) => (
  <OptionFrame {...props} label="stroke width picker" style={props.selected ? styles.selected : styles.width}>
    <Icon name={strokeIcons[AVAILABLE_STROKE_WIDTHS.indexOf(value)] ?? 'stroke-medium'} size={32} color="WHITE" />
  </OptionFrame>
);

/**
 * The white frame shows as a rim of 3 when selected and 2 otherwise, leaving a swatch of 34 or 36
 * in the square of 40. Rim and corner radius add up to 7 in both cases.
 */
export const ColorSquare = ({ value, ...props }: OptionProps<string>) => (
  <OptionFrame {...props} label="color" style={{ ...styles.frame, padding: props.selected ? 3 : 2 }}>
    <View style={[styles.swatch, { backgroundColor: value, borderRadius: props.selected ? 4 : 5 }]} />
  </OptionFrame>
);

const styles = StyleSheet.create({
  opaque: { backgroundColor: Color.GREY_JET },
  selected: { backgroundColor: ColorStyle.ACTION_CTA },
  square: { width: BUTTON_SIZE, height: BUTTON_SIZE, alignItems: 'center', justifyContent: 'center' },
  selectable: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: Spacing.S8,
    borderRadius: Radius.SMALL,
  },
  textButton: {
    flexShrink: 1,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: Spacing.S8,
  },
  option: {
    width: BUTTON_SIZE,
    height: BUTTON_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.SMALL,
  },
  width: { backgroundColor: alphaHex(Color.GREY_JET, 0.5) },
  frame: { backgroundColor: Color.WHITE },
  swatch: { width: '100%', height: '100%' },
});
