import type { Ref } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { AvailableMention, MentionAwareText } from 'shared/core/domain/inputPartition';
import { AnimatedGrowingBox, ColorStyle, FadeIn, Spacing, TEXT_INPUT_MAX_HEIGHT } from 'shared/uiKit';
import { usePrevious } from 'shared/uiKit/hooks';
import { ACTION_SIZE, ActionButton } from './ActionButton';
import { composerElements } from './elements';
import { type MentionInputHandle, TextInputWithMentions, useConversationHeight } from './mentions';

const ROOM_FOR_BUTTON = ACTION_SIZE + Spacing.S8;
const { leading, trailing } = composerElements;
/** What the bar needs for everything but the field. */
const roomBeside = {
  emptyField: 2 * Spacing.S8 + (leading.length + trailing.length) * ROOM_FOR_BUTTON,
  field: 2 * Spacing.S8 + (leading.length + 1) * ROOM_FOR_BUTTON,
};

/** Of the room above the keyboard. A small phone has to show the answered message too. */
const LARGEST_SHARE = 0.4;

export type GrowingTextMessageInputProps = {
  mentionAwareText: MentionAwareText;
  availableMentions: readonly AvailableMention[];
  /** Of the whole bar. */
  parentWidth: number;
  onPublishMessage: () => void;
  ref?: Ref<MentionInputHandle>;
};

/** The composer's field. Its send button comes with the first character. */
export function GrowingTextMessageInput({
  mentionAwareText,
  availableMentions,
  parentWidth,
  onPublishMessage,
  ref,
}: GrowingTextMessageInputProps) {
  const { t } = useTranslation();
  const isEmpty = mentionAwareText.getTextLength() === 0;
  const maxHeight = Math.max(ACTION_SIZE, Math.min(TEXT_INPUT_MAX_HEIGHT, LARGEST_SHARE * useConversationHeight()));
  // A phone that is turned has no time for animations.
  const isAnimated = usePrevious(parentWidth) === parentWidth;
  return (
    <View style={styles.row}>
      <AnimatedGrowingBox
        width={parentWidth - (isEmpty ? roomBeside.emptyField : roomBeside.field)}
        animated={isAnimated}
      >
        <TextInputWithMentions
          ref={ref}
          nativeID="room-text-message-input"
          placeholder={t('messageInputPlaceholder')}
          mentionAwareText={mentionAwareText}
          availableMentions={availableMentions}
          containerStyle={[styles.field, { maxHeight }]}
          inputStyle={styles.text}
        />
      </AnimatedGrowingBox>
      <FadeIn visible={!isEmpty} style={styles.sendButton}>
        <ActionButton
          id="room-text-message-submit"
          accessibilityLabel={t('send')}
          icon="send-03-fill"
          iconSize="MEDIUM"
          iconColor="WHITE"
          backgroundColor="BLUE_SAVOY"
          onPress={onPublishMessage}
        />
      </FadeIn>
    </View>
  );
}

const styles = StyleSheet.create({
  // Above what comes back on the right once the text is sent: a second tap on the button must not press that.
  row: { flex: 1, flexDirection: 'row', zIndex: 1, pointerEvents: 'box-none' },
  field: {
    flexGrow: 1,
    minHeight: ACTION_SIZE,
    borderRadius: ACTION_SIZE / 2,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
  // One line is as high as the buttons beside it.
  text: { paddingVertical: Spacing.S12 },
  sendButton: { position: 'absolute', right: 0, bottom: 0 },
});
