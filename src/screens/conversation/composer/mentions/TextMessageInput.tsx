/*
 * Puts the mention-aware field and a round button in one row and leads the return key and the
 * button to the same publish function. The text lives in the mentionAwareText that the parent
 * passes, which is why onPublish carries no argument. Loading and disabled states are props too,
 * so nothing is stored here.
 */
import type { Ref } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { AvailableMention, MentionAwareText } from 'shared/core/domain/inputPartition';
import {
  alphaHex,
  ColorStyle,
  Icon,
  type IconProps,
  Preloader,
  Pressable,
  Spacing,
  TEXT_INPUT_MAX_HEIGHT,
} from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { keepFocus, type TextInputProps } from 'shared/uiKit/textInput';
import { type MentionInputHandle, TextInputWithMentions } from './TextInputWithMentions';

type RoundButtonProps = {
  large: boolean;
  onPress: () => void;
  accessibilityLabel: string;
  disabled: boolean;
  loading: boolean;
  icon: IconProps['name'];
};

/**
 * Loading blocks the press as disabled does, but only disabled fades the background: a loading
 * button keeps its full color and shows the spinner in place of the icon.
 */
const RoundButton = ({ large, loading, icon, disabled, ...props }: RoundButtonProps) => (
  <Pressable
    {...props}
    disabled={disabled || loading}
    aria-busy={loading}
    style={dimmedWhilePressed([styles.button, large && styles.largeButton, disabled && styles.disabledButton], 0.6)}
  >
    {loading ? (
      <Preloader absoluteFill transparent size="small" color="WHITE" />
    ) : (
      <Icon id="room-text-message-submit" name={icon} size={large ? 24 : 20} color="WHITE" />
    )}
  </Pressable>
);

type TextMessageInputProps = {
  mentionAwareText: MentionAwareText;
  availableMentions: readonly AvailableMention[];
  /**
   * Brings the button and the least height of the field to 44, so that they match while there is
   * one line of text; the button is 36 otherwise.
   */
  large?: boolean;
  /** The button confirms, and sends nothing new. */
  isEditingMessage?: boolean;
  placeholder?: string;
  /**
   * Only names the key: onSubmit is passed whatever the value, so return publishes instead of
   * beginning a new line.
   */
  returnKeyType?: TextInputProps['returnKeyType'];
  onPublish: () => void;
  onFocus?: () => void;
  onBlur?: () => void;
  isLoading?: boolean;
  /**
   * Stops publishing while the field can still be edited; isLoading is what locks the field.
   */
  isSubmitDisabled?: boolean;
  ref?: Ref<MentionInputHandle>;
};

/** A field for the words of a message, with a button that is always there. */
export function TextMessageInput({
  large = false,
  isEditingMessage = false,
  placeholder,
  returnKeyType = 'done',
  onPublish,
  isLoading = false,
  isSubmitDisabled = false,
  ...props
}: TextMessageInputProps) {
  const { t } = useTranslation();
  // The return key doesn't go through the button, whose disabled state therefore can't stop it.
  // Without this test the key would publish while isSubmitDisabled is set.
  const publish = () => {
    if (!isSubmitDisabled) onPublish();
  };
  // The row aligns its children to the end, so the button stays beside the last line while the
  // field grows.
  return (
    <View style={styles.row} {...keepFocus}>
      <View style={styles.input}>
        <TextInputWithMentions
          {...props}
          nativeID="room-text-message-input"
          placeholder={placeholder ?? t('messageInputPlaceholder')}
          returnKeyType={returnKeyType}
          editable={!isLoading}
          onSubmit={publish}
          containerStyle={[styles.field, large && styles.largeField]}
          inputStyle={large && styles.largeText}
        />
      </View>
      <RoundButton
        large={large}
        icon={isEditingMessage ? 'check' : 'send-03-fill'}
        accessibilityLabel={t('send')}
        disabled={isSubmitDisabled}
        loading={isLoading}
        onPress={publish}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-end' },
  input: { flex: 1 },
  field: {
    maxHeight: TEXT_INPUT_MAX_HEIGHT,
    borderRadius: 20,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
  largeField: { minHeight: 44, borderRadius: 22 },
  largeText: { paddingVertical: Spacing.S12 },
  button: {
    width: 36,
    height: 36,
    marginLeft: 10,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: ColorStyle.ACTION_CTA,
  },
  largeButton: { width: 44, height: 44, borderRadius: 22 },
  disabledButton: { backgroundColor: alphaHex(ColorStyle.ACTION_CTA, 0.6) },
});
