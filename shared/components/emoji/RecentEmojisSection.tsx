/*
 * Draws the recent emojis as a single row of the list: a title, their lines, and the title for the
 * emojis that come next.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { Spacing, Text } from 'shared/uiKit';
import { EmojiLine } from './EmojiLine';
import { RECENT_TITLES_HEIGHT } from './emojiRows';

type RecentEmojisSectionProps = {
  /**
   * Already split into lines of characters. Each line's key is its joined emojis, so lines have to
   * differ.
   */
  lines: readonly (readonly string[])[];
  gap: number;
  onPress: (emoji: string) => void;
};

/** What was picked before, in the skin tone of that time. The other emojis follow under a title of their own. */
export function RecentEmojisSection({ lines, ...line }: RecentEmojisSectionProps) {
  const { t } = useTranslation();
  return (
    <>
      <SectionTitle text={t('emojiSelector.recent')} />
      {lines.map((emojis) => (
        <EmojiLine key={emojis.join()} emojis={emojis} {...line} />
      ))}
      <SectionTitle text={t('emojiSelector.emojis')} />
    </>
  );
}

const SectionTitle = ({ text }: { text: string }) => (
  <Text size="SMALL" color="FONT_MEDIUM_EMPHASIS" numberOfLines={1} style={styles.title}>
    {text}
  </Text>
);

/**
 * The two titles share RECENT_TITLES_HEIGHT equally and stay on one line each, so a long
 * translation can't make the section higher.
 */
const styles = StyleSheet.create({
  title: { height: RECENT_TITLES_HEIGHT / 2, lineHeight: RECENT_TITLES_HEIGHT / 2, paddingHorizontal: Spacing.S16 },
});
