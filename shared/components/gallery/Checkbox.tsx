/*
 * Draws a checkbox with three states and reports presses, but keeps no state of its own: the tick
 * changes only when the parent passes another value. Icon and colour come from two pure functions
 * that take the same properties as the component.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Color, type ColorValue, Icon, type IconName, Pressable } from 'shared/uiKit';
import { IconSize } from 'shared/uiKit/theme';

/** What a glove wants. */
const TOUCH_SIZE = 44;

type Ticked = { checked: boolean; semiChecked?: boolean };

export function getIconName({ checked, semiChecked = false }: Ticked): IconName {
  // Half ticked wins over checked, so callers needn't clear one when they set the other.
  if (semiChecked) return 'checkbox-partial-fill';
  return checked ? 'checkbox-on-fill' : 'checkbox-off';
}

export function getIconColor({
  checked,
  semiChecked = false,
  disabled = false,
  greyedNotSelected = false,
}: Ticked & { disabled?: boolean; greyedNotSelected?: boolean }): ColorValue {
  // Disabled greys the box in any state. greyedNotSelected greys only an empty one; a half ticked
  // box keeps the action colour.
  const isGreyed = disabled || (greyedNotSelected && !checked && !semiChecked);
  return isGreyed ? 'FONT_LOW_EMPHASIS' : 'ACTION_CTA';
}

type CheckboxProps = Ticked & {
  /**
   * Only the drawn box has this size. The touch area is enlarged up to 44: a size of 24 gets (44 -
   * 24) / 2 = 10 more on each side, and from 44 on nothing is added.
   */
  size?: number;
  /**
   * Gets the state that is wanted, not the present one. A half ticked box whose checked is false
   * therefore asks for true.
   */
  onPress: (checked: boolean) => void;
  disabled?: boolean;
  greyedNotSelected?: boolean;
  /** Lets the tick be seen on a photo. */
  showWhiteBackground?: boolean;
  /** The white reaches to the edge of the box. */
  outline?: boolean;
};

/** Ticked, half ticked where it stands for several things, or empty. */
export function Checkbox(props: CheckboxProps) {
  const { size = IconSize.MEDIUM, checked, onPress, disabled, showWhiteBackground = false, outline = false } = props;
  const { t } = useTranslation();
  // The side of the white square behind the tick, which is centred in the box. For a size of 24 it
  // is 16 with an offset of 4 if outlined, otherwise 8 with an offset of 8.
  const side = outline ? size - 8 : 8;
  return (
    <Pressable
      accessibilityRole="checkbox"
      accessibilityLabel={t(checked ? 'unselect' : 'select')}
      aria-checked={props.semiChecked ? 'mixed' : checked}
      disabled={disabled}
      hitSlop={Math.max(0, (TOUCH_SIZE - size) / 2)}
      onPress={() => onPress(!checked)}
      style={[styles.box, { width: size, height: size }]}
    >
      {checked && showWhiteBackground && (
        <View
          style={[styles.background, { width: side, height: side, left: (size - side) / 2, top: (size - side) / 2 }]}
        />
      )}
      <Icon name={getIconName(props)} size={size} color={getIconColor(props)} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center' },
  background: { position: 'absolute', borderRadius: 5, backgroundColor: Color.WHITE },
});
