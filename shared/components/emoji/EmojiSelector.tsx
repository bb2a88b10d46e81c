import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { WindowedList, type WindowedListHandle } from 'shared/components/windowedList';
import { ScrollView, SearchBar, Spacing, Text } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { EmojiCell } from './EmojiCell';
import { buildEmojiRows, type EmojiRow, getEmojiRowHeight, getEmojiRowKey, RECENT_TITLES_HEIGHT } from './emojiRows';
import { charFromEmojiObject, type SkinToneVariant } from './emojis';
import { EMOJI_WIDTH, evenlySpread } from './evenlySpread';
import { SkinToneSelector } from './SkinToneSelector';

const SMALLEST_GAP = 8;

type EmojiSelectorProps = {
  width: number;
  /** People search in the language of their workspace. */
  poolLanguage: string | undefined;
  /** Most recent first. */
  recentEmojis: readonly string[];
  onEmojiSelected: (emoji: string) => void;
};

/** All emojis, to be searched. */
export default function EmojiSelector({ width, poolLanguage, recentEmojis, onEmojiSelected }: EmojiSelectorProps) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  const [searchText, setSearchText] = useState('');
  const [skinTone, setSkinTone] = useState<SkinToneVariant>('default');
  const { numColumns, gap } = evenlySpread(width - 2 * Spacing.S16, EMOJI_WIDTH, SMALLEST_GAP);
  const rows = useMemo(
    () => buildEmojiRows({ searchText, language: poolLanguage, recent: recentEmojis, numColumns }),
    [searchText, poolLanguage, recentEmojis, numColumns],
  );

  const list = useRef<WindowedListHandle<EmojiRow>>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what fits best comes first
  useEffect(() => list.current?.scrollToTop(), [searchText]);

  const renderRow = useCallback(
    (row: EmojiRow) => {
      const renderLine = (emojis: readonly string[]) => (
        <View key={emojis.join()} style={[styles.line, { gap }]}>
          {emojis.map((emoji) => (
            <EmojiCell key={emoji} emoji={emoji} onPress={onEmojiSelected} />
          ))}
        </View>
      );
      if (row.kind === 'emojis') return renderLine(row.emojis.map((emoji) => charFromEmojiObject(emoji, skinTone)));
      return (
        <>
          <Text size="SMALL" color="FONT_MEDIUM_EMPHASIS" numberOfLines={1} style={styles.title}>
            {t('emojiSelector.recent')}
          </Text>
          {row.lines.map(renderLine)}
          <Text size="SMALL" color="FONT_MEDIUM_EMPHASIS" numberOfLines={1} style={styles.title}>
            {t('emojiSelector.emojis')}
          </Text>
        </>
      );
    },
    [gap, skinTone, onEmojiSelected, t],
  );
  return (
    <View style={styles.selector}>
      <View style={styles.header}>
        <View style={styles.field}>
          <SearchBar isStatic placeholder={t('search')} value={searchText} onChange={setSearchText} />
        </View>
        <SkinToneSelector selected={skinTone} onSelect={setSkinTone} />
      </View>
      <WindowedList
        ref={list}
        ScrollComponent={ScrollView}
        rows={rows}
        keyOf={getEmojiRowKey}
        heightOf={getEmojiRowHeight}
        renderRow={renderRow}
        contentContainerStyle={{ paddingBottom: bottom }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  selector: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8, paddingHorizontal: Spacing.S16 },
  field: { flex: 1 },
  line: { flexDirection: 'row', paddingHorizontal: Spacing.S16 },
  title: { height: RECENT_TITLES_HEIGHT / 2, lineHeight: RECENT_TITLES_HEIGHT / 2, paddingHorizontal: Spacing.S16 },
});
