/*
 * Turns a message into a few words by its type. Texts and captions are partitions and go through
 * PartitionTextView, while places, file names and fixed labels are plain strings in a Text. Both
 * ways share one style and one limit of lines, so a quote looks the same whatever it sums up.
 */
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import type { InputPartition, UserMessage } from 'shared/core/domain/message';
import { formatAddress } from 'shared/core/runtime/helpers';
import { FontSize, Icon, Spacing, Text } from 'shared/uiKit';
import { PartitionTextView } from '../text/PartitionTextView';

type MessageSummaryProps = {
  message: UserMessage;
  /** Dark letters. */
  dark: boolean;
  textStyle?: StyleProp<TextStyle>;
  numberOfLines?: number;
  /** Calls a video by its file's name. */
  withFilename?: boolean;
};

/** What a message of any kind says, in words. */
export function MessageSummary({ message, dark, textStyle, numberOfLines, withFilename }: MessageSummaryProps) {
  const { t } = useTranslation();
  // The caller's style comes last, so a font size in it would win over the one here.
  const style = [styles.text, textStyle];
  const renderWords = (partitions: readonly InputPartition[]) => (
    <PartitionTextView partitions={partitions} dark={dark} textStyle={style} numberOfLines={numberOfLines} />
  );
  // Undefined is allowed, since a document or a video may lack its attachment. The text is then
  // empty.
  const renderText = (text: string | undefined) => (
    <Text style={style} numberOfLines={numberOfLines}>
      {text}
    </Text>
  );

  switch (message.type) {
    case 'text':
      return renderWords(message.text);
    case 'geolocation':
      return renderText(formatAddress(message.geolocation));
    // A caption with no partitions has length 0 and counts as none, so the label for a photo is
    // shown instead of a blank line.
    case 'image':
      return message.attachment?.caption?.length ? renderWords(message.attachment.caption) : renderText(t('photo'));
    case 'document':
      return renderText(message.attachment?.original.filename);
    case 'video':
      return renderText(withFilename ? message.attachment?.original.filename : t('video'));
    // The label tells whether a transcription follows. With none, or an empty string for one, the
    // bold label is all the text there is.
    case 'audio': {
      const transcription = message.attachment?.transcription;
      return (
        <View style={styles.voice}>
          <Icon name="microphone-01" size="MEDIUM" color={dark ? 'FONT_HIGH_EMPHASIS' : 'WHITE'} />
          <Text style={[style, styles.voiceText]} numberOfLines={numberOfLines}>
            <Text weight="bold">{transcription ? t('transcription') : t('vocalMessage')}</Text>
            {/* Lines are counted by the whole: a part that counted its own would begin a new one. */}
            {transcription && <PartitionTextView partitions={transcription} dark={dark} textStyle={style} />}
          </Text>
        </View>
      );
    }
  }
}

/**
 * Both the row and its text shrink, so that a long transcription wraps beside the microphone.
 */
const styles = StyleSheet.create({
  text: { fontSize: FontSize.MEDIUM },
  voice: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: Spacing.S4 },
  voiceText: { flexShrink: 1 },
});
