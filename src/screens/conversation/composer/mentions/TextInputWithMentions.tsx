import { type Ref, type RefObject, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import type { AvailableMention, MentionAwareText } from 'shared/core/domain/inputPartition';
import { executeAfterStatePropagation } from 'shared/core/runtime/sagaHelpers';
import { Color, FontSize, Spacing, Text, TextInputWithAutoSize } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import type { FieldHandle, TextInputProps } from 'shared/uiKit/textInput';
import { MentionPaper } from './MentionPaper';
import { usePluginMentions } from './usePluginMentions';

export type MentionInputHandle = Pick<FieldHandle, 'focus' | 'blur'>;

type TextInputWithMentionsProps = Pick<
  TextInputProps,
  'containerStyle' | 'placeholder' | 'nativeID' | 'editable' | 'returnKeyType'
> & {
  mentionAwareText: MentionAwareText;
  availableMentions: readonly AvailableMention[];
  /** Called by the keyboard's return key, which otherwise begins a new line. */
  onSubmit?: () => void;
  inputStyle?: StyleProp<TextStyle>;
  onFocus?: () => void;
  onBlur?: () => void;
  ref?: Ref<MentionInputHandle>;
};

/**
 * A phone's field keeps what was typed in it, and takes a text with the same letters for the one that it shows. A look
 * that changes with the text makes it draw the mentions anew.
 */
function useForceNativeTextUpdate(textLength: number): boolean {
  const [isOdd, setIsOdd] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs whenever the length has changed
  useEffect(() => executeAfterStatePropagation(() => setIsOdd((wasOdd) => !wasOdd)), [textLength]);
  return isOdd;
}

/** Places the cursor together with the text to which the place belongs: whoever writes on at once does so there. */
function useCursorPlacement(field: RefObject<FieldHandle | null>): (index: number) => void {
  const wanted = useRef<number>(undefined);
  useLayoutEffect(() => {
    const index = wanted.current;
    wanted.current = undefined;
    if (index !== undefined) field.current?.setSelection(index, index);
  });
  return (index) => {
    wanted.current = index;
  };
}

/** A field of several lines in which people can be mentioned. */
export function TextInputWithMentions({
  mentionAwareText,
  availableMentions,
  onSubmit,
  inputStyle,
  onFocus,
  onBlur,
  ref,
  ...props
}: TextInputWithMentionsProps) {
  const { t } = useTranslation();
  const field = useRef<FieldHandle>(null);
  useImperativeHandle(ref, () => ({
    focus: () => field.current?.focus(),
    blur: () => field.current?.blur(),
  }));
  const [isFocused, markFocused, markBlurred] = useBooleanState();
  const placeCursor = useCursorPlacement(field);
  const { filteredMentions, insertMention } = usePluginMentions(mentionAwareText, availableMentions, placeCursor);
  const isOdd = useForceNativeTextUpdate(mentionAwareText.getTextLength());
  const refresh = isOdd && styles.refreshed;
  return (
    <>
      <TextInputWithAutoSize
        {...props}
        ref={field}
        accessibilityLabel={t('message')}
        disableAutocomplete
        blurOnSubmit={onSubmit !== undefined}
        onSubmitEditing={onSubmit}
        onChangeText={(text) => mentionAwareText.ingestText(text)}
        onSelectionChange={({ nativeEvent }) => mentionAwareText.updateSelection(nativeEvent.selection)}
        onFocus={() => {
          onFocus?.();
          markFocused();
        }}
        onBlur={() => {
          onBlur?.();
          markBlurred();
        }}
        inputStyle={[styles.input, inputStyle]}
      >
        {mentionAwareText.getSegments().map((segment) =>
          segment.type === 'marker' ? (
            <Text key={segment.id} style={[styles.mention, refresh]}>
              {segment.marker.renderText()}
            </Text>
          ) : (
            <Text key={segment.id} style={refresh}>
              {segment.text}
            </Text>
          ),
        )}
      </TextInputWithAutoSize>
      <MentionPaper
        getUsernameFromUserId={mentionAwareText.getUsernameFromUserId}
        mentions={filteredMentions}
        onClickMention={insertMention}
        inputFocused={isFocused}
      />
    </>
  );
}

const styles = StyleSheet.create({
  input: { fontSize: FontSize.BODY, paddingVertical: Spacing.S8, paddingHorizontal: Spacing.S16 },
  mention: { color: Color.BLUE_ZELFOR },
  refreshed: { backgroundColor: Color.TRANSPARENT },
});
