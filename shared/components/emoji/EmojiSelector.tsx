import { lazy, Suspense, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { untilLoaded } from 'shared/core/runtime/untilLoaded';
import { SearchBar, Spacing } from 'shared/uiKit';
import { EmojiListSkeleton } from './EmojiListSkeleton';
import { EMOJI_WIDTH, evenlySpread } from './evenlySpread';
import { SkinToneSelector } from './SkinToneSelector';
import type { SkinToneVariant } from './skinTones';

// The emojis and their words are a tenth of the app. Few people need them when it starts.
const EmojiList = lazy(() => untilLoaded(() => import('./EmojiList')));

const SMALLEST_GAP = 8;

type EmojiSelectorProps = {
  width: number;
  poolLanguage: string | undefined;
  recentEmojis: readonly string[];
  /** While what is around moves, the emojis wait: there are too many of them to draw meanwhile. */
  isAnimating: boolean;
  onEmojiSelected: (emoji: string) => void;
};

/** All emojis, to be searched. */
export function EmojiSelector({ width, isAnimating, ...emojis }: EmojiSelectorProps) {
  const { t } = useTranslation();
  const [searchText, setSearchText] = useState('');
  const [skinTone, setSkinTone] = useState<SkinToneVariant>('default');
  const grid = evenlySpread(width - 2 * Spacing.S16, EMOJI_WIDTH, SMALLEST_GAP);
  const skeleton = <EmojiListSkeleton {...grid} />;
  return (
    <View style={styles.selector}>
      <View style={styles.header}>
        <View style={styles.field}>
          <SearchBar isStatic placeholder={t('search')} value={searchText} onChange={setSearchText} />
        </View>
        <SkinToneSelector selected={skinTone} onSelect={setSkinTone} />
      </View>
      {isAnimating ? (
        skeleton
      ) : (
        <Suspense fallback={skeleton}>
          <EmojiList {...emojis} {...grid} searchText={searchText} skinTone={skinTone} />
        </Suspense>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  selector: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8, paddingHorizontal: Spacing.S16 },
  field: { flex: 1 },
});
