/*
 * Shows the field in which the words of a message are changed, and dispatches the request that
 * changes them. `useCorrection` holds the text being written and keeps it when the editor merely
 * unmounts. The header's button and a submit that goes through both end in `close`, which drops
 * it.
 */
import { device } from 'platform/device';
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { InputPartitionHelper } from 'shared/core/domain/inputPartition';
import type { UserMessage } from 'shared/core/domain/message';
import { actions, utils } from 'shared/core/modules/message';
import { ColorStyle, Spacing } from 'shared/uiKit';
import { dismissNativeKeyboard } from 'shared/uiKit/hooks';
import { type MentionInputHandle, MentionPortalRenderer, TextMessageInput } from '../../composer/mentions';
import { useStopEditingMessageText } from './context';
import { MessageTextEditorHeader } from './MessageTextEditorHeader';
import { useCorrection } from './useCorrection';

/** Android shows no keyboard for a field that is hardly there. */
const FOCUS_DELAY_MS = device.operatingSystem === 'android' ? 100 : 0;

type MessageTextEditorProps = { roomId: string; message: UserMessage };

/** In the composer's place while the words of a message are changed. Each message needs an editor of its own. */
export function MessageTextEditor({ roomId, message }: MessageTextEditorProps) {
  const dispatch = useDispatch();
  const stopEditing = useStopEditingMessageText();
  const words = utils.getMessageInputPartitions(message);
  const {
    mentionAwareText,
    availableMentions,
    text: written,
    forget,
  } = useCorrection({ roomId, messageId: message.id, words });
  // Without `forget`, the next editor for this message would start from the correction that was
  // just sent or abandoned.
  const close = () => {
    forget();
    stopEditing();
  };

  const input = useRef<MentionInputHandle>(null);
  // The focus waits for a timer even where the delay is 0, so it comes after the first render. The
  // cleanup keeps it from firing once the editor is gone.
  useEffect(() => {
    const timer = setTimeout(() => input.current?.focus(), FOCUS_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);

  // A message of another type may lose its words if it has some: a photo captioned "The pier" can
  // be submitted empty, which sends `[]`. A text message can't, and a photo without a caption has
  // nothing to lose.
  const canBeCleared = message.type !== 'text' && InputPartitionHelper.isNotEmpty(words);
  const submit = () => {
    const text = InputPartitionHelper.trimInputPartitions(written);
    // The button is disabled by the untrimmed length, so " \n" with its two characters gets this
    // far in a text message. Trimming leaves nothing of it, and the editor stays open.
    if (message.type === 'text' && text.length === 0) return;
    const { id: messageId, type: messageType } = message;
    dispatch(actions.MessageActions.editMessageTextRequest({ roomId, messageId, text, messageType }));
    dismissNativeKeyboard();
    close();
  };
  return (
    <View nativeID="message-text-editor" testID="message-text-editor" style={styles.editor}>
      <MessageTextEditorHeader message={message} onClose={close} />
      <View style={styles.input}>
        <TextMessageInput
          ref={input}
          large
          isEditingMessage
          mentionAwareText={mentionAwareText}
          availableMentions={availableMentions}
          isSubmitDisabled={mentionAwareText.getTextLength() === 0 && !canBeCleared}
          onPublish={submit}
        />
      </View>
      <MentionPortalRenderer style={styles.mentions} />
    </View>
  );
}

/**
 * The negative margin takes back the one below the input, so what the portal renders begins at the
 * field's lower edge.
 */
const styles = StyleSheet.create({
  editor: { backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  input: { margin: Spacing.S8 },
  mentions: { marginTop: -Spacing.S8 },
});
