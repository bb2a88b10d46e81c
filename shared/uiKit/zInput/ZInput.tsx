/*
 * Draws a form field as a bordered box with a label that floats up, optional icons or an edit
 * button, and a helper text below. The focus events of the input set one state, from which the
 * shown text, the label's place and the colours follow. Place and colours run through shared
 * values, so they animate without a render for every frame. The text itself is kept by
 * useFieldText, which also tells the owner of changes.
 */
import { memo, type ReactNode, type Ref, useEffect, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, {
  Easing,
  interpolateColor,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { useCombinedRefs } from '../hooks';
import { Icon, type IconProps } from '../icons';
import { useFontScale } from '../phone/textScale';
import { dimmedWhilePressed, Pressable } from '../pressable';
import {
  DISABLE_AUTOCOMPLETE_PROPS,
  type FieldHandle,
  type FieldStatus,
  getFieldColors,
  HelperText,
} from '../textInput';
import { Color, ColorStyle, FontSize, Spacing } from '../theme';
import { EditButton } from './EditButton';
import { FloatingLabel } from './FloatingLabel';
import { useFieldText } from './useFieldText';
import { useInputFocusAfterTransition } from './useInputFocusAfterTransition';
import { ZTextInput, type ZTextInputProps } from './ZTextInput';

/**
 * Props that ZInput doesn't take out for itself go on to the input.
 */
export type ZInputProps = Omit<ZTextInputProps, 'style' | 'wrapperStyle' | 'ref' | 'children' | 'onTapText'> & {
  label: string;
  error?: boolean;
  status?: FieldStatus;
  helperText?: string;
  /** Keeps the room for a helper text while there is none. */
  withHelperTextPadding?: boolean;
  /**
   * Without an action it can't be pressed, and without a label as well it is hidden from screen
   * readers.
   */
  leftIcon?: { name: IconProps['name']; color?: IconProps['color']; accessibilityLabel?: string; action?: () => void };
  /** In place of the pencil. */
  rightIcon?: ReactNode;
  /**
   * Has no effect on a disabled field or beside a rightIcon.
   */
  showEditIcon?: boolean;
  disabled?: boolean;
  /** White, for fields on a grey ground. */
  lightVariant?: boolean;
  /**
   * For the whole, helper text included, while inputContainerStyle is for the bordered box and
   * wins over its own styles.
   */
  style?: StyleProp<ViewStyle>;
  inputContainerStyle?: StyleProp<ViewStyle>;
  /** Keeps the size of label and text whatever the system's font scale. */
  disableAccessibility?: boolean;
  /**
   * Its props are spread after the passed ones and so override them.
   */
  disableAutocomplete?: boolean;
  inputRef?: Ref<FieldHandle>;
  ref?: Ref<FieldHandle>;
};

const timing = { duration: 200, easing: Easing.inOut(Easing.bezierFn(0.42, 0, 1, 1)) };

/** Follows the flag from 0 to 1 and back. */
function useProgress(isOn: boolean): SharedValue<number> {
  // Starts at its goal, so a field that is drawn with a text has its label up at once and nothing
  // moves.
  const progress = useSharedValue(isOn ? 1 : 0);
  useEffect(() => progress.set(withTiming(isOn ? 1 : 0, timing)), [isOn, progress]);
  return progress;
}

/** A focused field scrolls itself to its cursor, which made its text jump while the label was on its way. */
function useScrollingOnceSettled(isFocused: boolean): boolean {
  const [mayScroll, setMayScroll] = useState(true);
  useEffect(() => {
    if (!isFocused) return;
    setMayScroll(false);
    // The label needs 200 ms, so it has arrived by then. Losing the focus earlier clears the
    // timer, and an old one can't allow scrolling in the middle of the next focus.
    const timer = setTimeout(() => setMayScroll(true), 500);
    return () => clearTimeout(timer);
  }, [isFocused]);
  return mayScroll;
}

/** A form's text field, with its name in it. */
export const ZInput = memo(function ZInput({
  label,
  value,
  defaultValue,
  onChangeText,
  error = false,
  status,
  helperText,
  withHelperTextPadding = false,
  leftIcon,
  rightIcon,
  showEditIcon = false,
  disabled = false,
  lightVariant = false,
  style,
  inputContainerStyle,
  disableAccessibility = false,
  disableAutocomplete = false,
  autoFocus = false,
  multiline = false,
  numberOfLines,
  placeholder,
  nativeID,
  inputRef,
  ref,
  ...inputProps
}: ZInputProps) {
  const field = useRef<FieldHandle>(null);
  // The field needs the handle for itself, to focus on a press, and both refs from outside get it
  // too.
  const combinedRef = useCombinedRefs(field, inputRef, ref);
  const focusField = () => field.current?.focus();
  // autoFocus isn't handed to the input, which would take the focus while the screen is still
  // moving.
  useInputFocusAfterTransition(field, autoFocus);

  // With autoFocus this is true before the input really has the focus, so the label is up from the
  // first frame and needn't move once the screen has come.
  const [isFocused, setFocused] = useState(autoFocus);
  const { text, startWriting, changeText } = useFieldText({ value, defaultValue, isFocused, onChangeText });
  const focus = useProgress(isFocused);
  // The label comes down only when the field is both left and empty, or it would cover the text.
  const floating = useProgress(isFocused || text !== '');
  const mayScroll = useScrollingOnceSettled(isFocused);

  const currentFontScale = useFontScale();
  const scale = disableAccessibility ? 1 : currentFontScale;
  // A validated status outranks the error flag. Otherwise the flag turns any status, or none, into
  // "erroneous".
  const shownStatus = status === 'validated' || !error ? status : 'erroneous';
  const restingBorder = getFieldColors(shownStatus).border;
  const borderStyle = useAnimatedStyle(() => ({
    borderColor: interpolateColor(focus.get(), [0, 1], [restingBorder, ColorStyle.ACTION_CTA]),
  }));
  const hasEditButton = showEditIcon && !disabled && !rightIcon;
  // A multiline field gets this room around the input, so that text which scrolls stays below the
  // label. A single line has it as padding of its own.
  const labelRoom = { paddingTop: 21 * scale };
  // Four lines at a font scale of 1.5 make 23 * 4 * 1.5 = 138. Without a number of lines it is
  // undefined, and ZTextInput falls back to its default maximum.
  const height = multiline && numberOfLines ? 23 * numberOfLines * scale : undefined;

  // The input fills only part of the box, so a press elsewhere in it focuses the field as well.
  // The label lets presses through.
  return (
    <View style={style}>
      <Pressable accessible={false} role="presentation" focusable={false} nativeID={nativeID} onPress={focusField}>
        <Animated.View
          style={[
            styles.box,
            { minHeight: 55 * scale },
            lightVariant && styles.light,
            !leftIcon && styles.withoutLeftIcon,
            borderStyle,
            inputContainerStyle,
          ]}
        >
          {leftIcon && (
            <Pressable
              accessibilityLabel={leftIcon.accessibilityLabel}
              aria-hidden={!leftIcon.accessibilityLabel && !leftIcon.action}
              disabled={!leftIcon.action}
              onPress={leftIcon.action}
              style={dimmedWhilePressed(styles.leftIcon)}
            >
              <Icon name={leftIcon.name} size={36} color={leftIcon.color ?? 'FONT_LOW_EMPHASIS'} />
            </Pressable>
          )}
          <View style={[styles.centre, multiline && labelRoom]}>
            <ZTextInput
              {...inputProps}
              {...(disableAutocomplete && DISABLE_AUTOCOMPLETE_PROPS)}
              ref={combinedRef}
              accessibilityLabel={label}
              nativeID={nativeID && `${nativeID}-input`}
              value={text}
              placeholder={isFocused ? placeholder : ''}
              placeholderTextColor={ColorStyle.FONT_LOW_EMPHASIS}
              multiline={multiline}
              maxHeight={height}
              editable={!disabled}
              aria-disabled={disabled}
              scrollEnabled={mayScroll}
              allowFontScaling={!disableAccessibility}
              textLineHeight={20}
              wrapperStyle={[styles.filling, { height }]}
              style={[styles.text, !multiline && labelRoom, hasEditButton && styles.besideEditButton]}
              onChangeText={changeText}
              onFocus={(event) => {
                // On focus the shown text changes from defaultValue to the field's own. Without
                // this copy an uncontrolled field would bring back what was last written in it.
                startWriting();
                setFocused(true);
                inputProps.onFocus?.(event);
              }}
              onBlur={(event) => {
                // From here an uncontrolled field shows defaultValue again, so what was written
                // stays visible only if the owner passes it back.
                setFocused(false);
                inputProps.onBlur?.(event);
              }}
            />
            <FloatingLabel floating={floating} focus={focus} scale={scale}>
              {label}
            </FloatingLabel>
          </View>
          {rightIcon}
          {hasEditButton && (
            <EditButton
              isFocused={isFocused}
              error={error}
              onFocusField={focusField}
              testID={nativeID && `${nativeID}-edit-button`}
            />
          )}
        </Animated.View>
      </Pressable>
      {(helperText || withHelperTextPadding) && <HelperText status={shownStatus}>{helperText}</HelperText>}
    </View>
  );
});

const styles = StyleSheet.create({
  box: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'stretch',
    borderWidth: 1,
    borderRadius: 5,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
  light: { backgroundColor: Color.WHITE },
  withoutLeftIcon: { paddingLeft: 15 },
  leftIcon: { justifyContent: 'center', padding: 7 },
  centre: { flex: 1, flexDirection: 'row' },
  filling: { flex: 1 },
  text: { flexGrow: 1, fontSize: FontSize.BODY, paddingBottom: 4, paddingRight: Spacing.S16 },
  besideEditButton: { paddingRight: Spacing.S8 },
});
