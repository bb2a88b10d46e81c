/*
 * Draws a bar with the words searched for, the place of the current result among all, and buttons
 * to its neighbours. The query and the current result live in the shared context, the list comes
 * from `useCurrentResults`, and a step asks `showResult` for the neighbour. Local state remembers
 * only which result is awaited, to show a spinner when it takes long.
 */
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Button, ColorStyle, Preloader, Pressable, Spacing, styleObject, Text } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import { useIsSlow } from '../useIsSlow';
import { SearchConversationContext, type SearchResult } from './SearchConversationContext';
import { useCurrentResults } from './useCurrentResults';
import { useShowResult } from './useShowResult';

/** Leads from the message that was found to the next one, without the panel in between. */
export function ResultSteps({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  const { query, result, setResult, setSearching } = useMeshContext(SearchConversationContext);
  const results = useCurrentResults(roomId);
  const { showResult, giveUp } = useShowResult(roomId);
  const [awaited, setAwaited] = useState<SearchResult>();
  // The wait is over as soon as the awaited result is the current one, even if the promise of
  // `showResult` is still pending.
  const isComing = awaited !== undefined && awaited !== result;
  const isSlow = useIsSlow(isComing);
  const step = async (target: SearchResult) => {
    setAwaited(target);
    await showResult(target);
    // Somebody may press again before the first step ends. If the second result is awaited when
    // the first promise settles, the state must stay, or the spinner would stop too early.
    setAwaited((current) => (current === target ? undefined : current));
  };
  // The next visit begins with the messages alone. The panel still has what was found.
  useEffect(() => () => setResult(undefined), [setResult]);
  // Results are compared by identity, so an equal copy isn't found. Without a current result, or
  // with one from another room, this is -1 and the bar isn't drawn.
  const at = results.findIndex(({ searchResult, message }) => searchResult === result && message.roomId === roomId);
  if (at < 0) return null;
  /** Older messages stand higher in the conversation, and later among the results. */
  const renderStep = (icon: 'chevron-up' | 'chevron-down', label: string, index: number) => {
    // Past either end there is no target, and the button is disabled. At the first of three
    // results `at` is 0: the bar says "1 / 3", up leads to index 1, and down would need index -1.
    const target = results[index]?.searchResult;
    return (
      <Button
        icon={icon}
        accessibilityLabel={label}
        variant="TERTIARY"
        size="SMALL"
        disabled={!target}
        onPress={() => target && void step(target)}
      />
    );
  };
  return (
    <View style={styles.bar}>
      <Pressable accessibilityLabel={t('searchSimple')} style={styles.words} onPress={() => setSearching(true)}>
        <Text size="MEDIUM" numberOfLines={1} style={styles.query}>
          {query}
        </Text>
        {isSlow ? (
          <Preloader size="small" />
        ) : (
          <Text size="SMALL" color="FONT_MEDIUM_EMPHASIS" style={styles.place}>{`${at + 1} / ${results.length}`}</Text>
        )}
      </Pressable>
      {renderStep('chevron-up', t('next'), at + 1)}
      {renderStep('chevron-down', t('previous'), at - 1)}
      <Button
        icon="x-close"
        accessibilityLabel={t('close')}
        variant="TERTIARY"
        size="SMALL"
        onPress={() => {
          giveUp();
          // With no current result `at` becomes -1 and the bar disappears. The query is left as it
          // is.
          setResult(undefined);
        }}
      />
    </View>
  );
}

/**
 * The bar lies over the top of what is beneath it and doesn't push it down. A long query is cut
 * short before the count loses any room, and the minimum height limits how far the row shrinks
 * when the spinner replaces the count.
 */
const styles = StyleSheet.create({
  bar: {
    ...styleObject.borderBottom,
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S8,
    paddingVertical: Spacing.S4,
    paddingHorizontal: Spacing.S12,
    backgroundColor: ColorStyle.BACKGROUND_LIGHT,
  },
  words: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: Spacing.S8, minHeight: 32 },
  query: { flexShrink: 1 },
  place: { flexShrink: 0 },
});
