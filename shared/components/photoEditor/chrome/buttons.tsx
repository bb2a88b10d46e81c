import type { Ref } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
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

const getBackgroundStyle = (transparent = false) => !transparent && styles.opaque;

type EditorButtonProps = ButtonProps & { icon: IconName; iconColor?: ColorValue };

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

type OptionProps<Value> = { value: Value; selected: boolean; onPress?: () => void };

const getTouches = (onPress: (() => void) | undefined) => (onPress ? 'auto' : 'none');

const strokeIcons: readonly IconName[] = ['stroke-thin', 'stroke-medium', 'stroke-thick'];

export const StrokeWidth = ({ value, selected, onPress }: OptionProps<number>) => (
  <Pressable
    accessibilityLabel="stroke width picker"
    aria-selected={selected}
    pointerEvents={getTouches(onPress)}
    style={dimmedWhilePressed([styles.square, styles.width, selected && styles.selected])}
    onPress={onPress}
  >
    <Icon name={strokeIcons[AVAILABLE_STROKE_WIDTHS.indexOf(value)] ?? 'stroke-medium'} size={32} color="WHITE" />
  </Pressable>
);

export const ColorSquare = ({ value, selected, onPress }: OptionProps<string>) => (
  <Pressable
    accessibilityLabel="color"
    aria-selected={selected}
    pointerEvents={getTouches(onPress)}
    style={dimmedWhilePressed([styles.frame, { padding: selected ? 3 : 2 }])}
    onPress={onPress}
  >
    <View style={[styles.swatch, { backgroundColor: value, borderRadius: selected ? 4 : 5 }]} />
  </Pressable>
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
  width: { borderRadius: Radius.SMALL, backgroundColor: alphaHex(Color.GREY_JET, 0.5) },
  frame: { width: BUTTON_SIZE, height: BUTTON_SIZE, borderRadius: Radius.SMALL, backgroundColor: Color.WHITE },
  swatch: { flex: 1 },
});
