/*
 * Draws the bar above the editor's field, with a label that says what is being edited and a button
 * to close. It has no state of its own: what closing means is up to `onClose`.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { UserMessage } from 'shared/core/domain/message';
import { ColorStyle, Icon, Pressable, Spacing, Text } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { getEditMessageMenuLabel } from './getEditMessageMenuLabel';

/**
 * Without a message the label is empty, but the bar and its button still show.
 */
type MessageTextEditorHeaderProps = { message?: UserMessage; onClose: () => void };

export function MessageTextEditorHeader({ message, onClose }: MessageTextEditorHeaderProps) {
  const { t } = useTranslation();
  return (
    <View style={styles.bar}>
      <Text color="WHITE" nativeID="message-text-editor-header-text" style={styles.label}>
        {message && getEditMessageMenuLabel(t, message)}
      </Text>
      <Pressable
        accessibilityLabel={t('close')}
        hitSlop={Spacing.S4}
        style={dimmedWhilePressed(styles.close)}
        onPress={onClose}
      >
        <Icon name="x-close" size="MEDIUM" color="WHITE" />
      </Pressable>
    </View>
  );
}

/**
 * A long label shrinks instead of pushing the button out of the row. The button carries its own
 * padding, so that the padding can be pressed too.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: Spacing.S16,
    backgroundColor: ColorStyle.ACTION_CTA,
  },
  label: { flexShrink: 1, paddingVertical: Spacing.S8 },
  close: { paddingVertical: Spacing.S8, paddingHorizontal: Spacing.S16 },
});
