/*
 * Draws a search icon and a text field side by side in one rounded box. The text belongs to the
 * caller: `value` comes in and `onChangeText` goes out, with no state kept here. The bordered
 * variant is the filled one with a further style laid over it.
 */
import type { Ref } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '../icons';
import { Field, type FieldHandle } from '../textInput';
import { ColorStyle, Spacing } from '../theme';
import { styleObject } from './styleObject';

type PlainSearchBarProps = {
  value: string;
  onChangeText: (text: string) => void;
  placeholder?: string;
  autoFocus?: boolean;
  /**
   * Called without the focus event, since the field's handler is wrapped in a function that passes
   * nothing on.
   */
  onFocus?: () => void;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<FieldHandle>;
};

/** A search field without buttons of its own. */
export const PlainSearchBar = ({ onFocus, style, ...props }: PlainSearchBarProps) => (
  <View style={[styles.filled, style]}>
    <Icon name="search-md" size="MEDIUM" color="FONT_LOW_EMPHASIS" />
    <Field
      {...props}
      placeholderTextColor={ColorStyle.FONT_LOW_EMPHASIS}
      onFocus={() => onFocus?.()}
      boxStyle={styles.field}
    />
  </View>
);

/** The same in a box with a border. */
export const ContainedSearchBar = (props: PlainSearchBarProps) => (
  <PlainSearchBar {...props} style={styles.contained} />
);

/**
 * `contained` comes after `filled` in the style array, so its background and padding win while the
 * row layout stays.
 */
const styles = StyleSheet.create({
  filled: {
    ...styleObject.inputContainer,
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S4,
    padding: Spacing.S4,
  },
  contained: { backgroundColor: 'transparent', padding: Spacing.S8, borderWidth: 1, borderColor: ColorStyle.SEPARATOR },
  field: { flex: 1 },
});
