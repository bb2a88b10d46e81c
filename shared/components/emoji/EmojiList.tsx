/*
 * Turns the search, the language and the recent emojis into rows, and gives them to a windowed
 * list that gets a key and a height for each. It is the default export because EmojiSelector loads
 * it with lazy, which needs one.
 */
import { useCallback, useEffect, useMemo, useRef } from 'react';
import { WindowedList, type WindowedListHandle } from 'shared/components/windowedList';
import { ScrollView } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { EmojiLine } from './EmojiLine';
import { buildEmojiRows, type EmojiRow, getEmojiRowHeight, getEmojiRowKey } from './emojiRows';
import { charFromEmojiObject } from './emojis';
import { RecentEmojisSection } from './RecentEmojisSection';
import type { SkinToneVariant } from './skinTones';

type EmojiListProps = {
  searchText: string;
  /** People search in the language of their workspace. */
  poolLanguage: string | undefined;
  skinTone: SkinToneVariant;
  /** Most recent first. */
  recentEmojis: readonly string[];
  /**
   * Both numColumns and gap come from one call of evenlySpread, so they fit the same width.
   */
  numColumns: number;
  gap: number;
  onEmojiSelected: (emoji: string) => void;
};

/** The emojis that are found, or else all of them. */
export default function EmojiList(props: EmojiListProps) {
  const { searchText, poolLanguage, skinTone, recentEmojis, numColumns, gap, onEmojiSelected } = props;
  // Added below the last row, since the sheet around the list leaves out its own bottom inset.
  const { bottom } = useSafeAreaInsets();
  // The skin tone is missing here on purpose of the split: rows hold emoji objects, and the tone
  // is applied only when a line is drawn. Another tone therefore doesn't run the search again.
  const rows = useMemo(
    () => buildEmojiRows({ searchText, language: poolLanguage, recent: recentEmojis, numColumns }),
    [searchText, poolLanguage, recentEmojis, numColumns],
  );

  const list = useRef<WindowedListHandle<EmojiRow>>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what fits best comes first
  useEffect(() => list.current?.scrollToTop(), [searchText]);

  const renderRow = useCallback(
    (row: EmojiRow) => {
      const line = { gap, onPress: onEmojiSelected };
      // Recent emojis are finished characters and keep their tone. The others are objects that
      // still have to be turned into characters.
      if (row.kind === 'recent') return <RecentEmojisSection lines={row.lines} {...line} />;
      return <EmojiLine emojis={row.emojis.map((emoji) => charFromEmojiObject(emoji, skinTone))} {...line} />;
    },
    [gap, skinTone, onEmojiSelected],
  );
  return (
    <WindowedList
      ref={list}
      ScrollComponent={ScrollView}
      rows={rows}
      keyOf={getEmojiRowKey}
      heightOf={getEmojiRowHeight}
      renderRow={renderRow}
      contentContainerStyle={{ paddingBottom: bottom }}
    />
  );
}
