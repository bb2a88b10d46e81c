/*
 * Draws the field that both forms of the search bar share, with an optional icon, a button to
 * clear it and one to cancel. It keeps no text: typing and clearing go out through onChange, and
 * the field shows what comes back as value. The parent owns fieldRef, through which both it and
 * this component give the focus.
 */
import type { RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, type TextInputProps, View } from 'react-native';
import { Button } from '../button';
import { dismissNativeKeyboard } from '../hooks';
import { Icon } from '../icons';
import { FadeIn } from '../motion';
import { dimmedWhilePressed, Pressable } from '../pressable';
import { DISABLE_AUTOCOMPLETE_PROPS, Field, type FieldHandle } from '../textInput';
import { ColorStyle, PixelSize, Spacing } from '../theme';
import { styleObject } from './styleObject';

/** By how much touches beside a field of 32 pixels count: a glove wants 44. */
const TOUCH_MARGIN = 6;

/**
 * The button measures 32 pixels, and a margin of 6 on both sides makes that 44 for touches. Lying
 * inside the pressable box of the field, it takes the touch for itself, so clearing doesn't also
 * focus.
 */
export function ClearButton({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation();
  return (
    <Pressable
      accessibilityLabel={t('clear')}
      hitSlop={TOUCH_MARGIN}
      style={dimmedWhilePressed(styles.clear, 0.5)}
      onPress={onPress}
    >
      <Icon name="x-sm" size="MINI" />
    </Pressable>
  );
}

export type SearchFieldProps = Pick<TextInputProps, 'placeholder' | 'autoFocus' | 'onKeyPress'> & {
  value: string;
  /** Called with an empty text when the field is cleared. */
  onChange: (text: string) => void;
  withPlaceholderIcon?: boolean;
  withCancelButton?: boolean;
  /** Makes the return key search. */
  onSubmit?: () => void;
  onFocus?: () => void;
  onClearSearch?: () => void;
  /**
   * Gives the field the focus after clearing, for those who want to type something else right
   * away.
   */
  clearSearchShouldFocus?: boolean;
};

/**
 * What remains in inputProps is spread first on the Field, so the fixed settings after it win over
 * anything of the same name.
 */
export function SearchField({
  value,
  onChange,
  withPlaceholderIcon = false,
  withCancelButton = false,
  onSubmit,
  onFocus,
  onClearSearch,
  clearSearchShouldFocus = false,
  fieldRef,
  ...inputProps
}: SearchFieldProps & { fieldRef: RefObject<FieldHandle | null> }) {
  const { t } = useTranslation();
  // onClearSearch runs before the empty text is sent, so the caller's value is still the old one
  // at that moment. The clear button disappears only once value comes back empty.
  const clear = () => {
    onClearSearch?.();
    onChange('');
    if (clearSearchShouldFocus) fieldRef.current?.focus();
  };
  // The keyboard is dismissed last, since clear may just have given the field the focus. The other
  // way round, with clearSearchShouldFocus, cancelling would bring the keyboard back. It also runs
  // the clearing callbacks when the field is empty already.
  const cancel = () => {
    clear();
    dismissNativeKeyboard();
  };
  // A touch anywhere in the box, such as on the icon, focuses the field. The box itself is hidden
  // from screen readers and the tab order, so they meet the field and the clear button, not a
  // button around both.
  return (
    <View style={styles.row}>
      <Pressable
        accessible={false}
        role="presentation"
        focusable={false}
        hitSlop={TOUCH_MARGIN}
        style={styles.box}
        onPress={() => fieldRef.current?.focus()}
      >
        {withPlaceholderIcon && (
          <Icon name="search-md" size="MEDIUM" color="FONT_LOW_EMPHASIS" style={{ marginLeft: Spacing.S8 }} />
        )}
        <Field
          {...inputProps}
          {...DISABLE_AUTOCOMPLETE_PROPS}
          ref={fieldRef}
          accessibilityLabel={t('search')}
          nativeID="searchbar"
          testID="searchbar"
          value={value}
          onChangeText={onChange}
          placeholderTextColor={ColorStyle.FONT_MEDIUM_EMPHASIS}
          autoCapitalize="none"
          returnKeyType={onSubmit ? 'search' : 'default'}
          onSubmitEditing={() => onSubmit?.()}
          onFocus={() => onFocus?.()}
          boxStyle={styles.field}
          style={styles.input}
        />
        {value !== '' && <ClearButton onPress={clear} />}
      </Pressable>
      {withCancelButton && (
        <FadeIn visible>
          <Button
            variant="QUATERNARY"
            size="SMALL"
            text={t('cancel')}
            style={{ marginLeft: Spacing.S8 }}
            onPress={cancel}
          />
        </FadeIn>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  box: { ...styleObject.inputContainer, flexDirection: 'row', alignItems: 'center', flexGrow: 1, flexShrink: 1 },
  field: { flexGrow: 1, flexShrink: 1 },
  input: styleObject.input,
  clear: { width: PixelSize.S32, height: PixelSize.S32, alignItems: 'center', justifyContent: 'center' },
});
