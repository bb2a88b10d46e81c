/*
 * Shows a sheet with a strip of counts per emoji above a list of names, one line for each
 * reaction. The grouped reactions come in as a prop, and the chosen emoji is the one piece of
 * state. It narrows the lines but leaves the strip and its total as they are. Pressing an emoji's
 * pill sets it, and pressing the first pill clears it.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { ColorStyle, PixelSize, Pressable, Radius, ScrollView, Sheet, Spacing, Text } from 'shared/uiKit';
import { orderReactionDescriptionsEntriesByCount, type ReactionDescriptions } from './describeReactions';

const sheet = Sheet({ native: 'bottom', web: 'anchored' });

type ReactionCountPillProps = { emoji: string; count: number; selected: boolean };

/**
 * Has no press handler of its own: the sheet wraps it in a Pressable. It serves for the total too,
 * where a translated word takes the place of the emoji.
 */
export const ReactionCountPill = ({ emoji, count, selected }: ReactionCountPillProps) => (
  <View style={[styles.tab, selected && styles.selectedTab]}>
    <Text color={selected ? 'WHITE' : 'FONT_HIGH_EMPHASIS'}>{`${emoji} ${count}`}</Text>
  </View>
);

/**
 * A long name shrinks and is cut to one line, so that the emoji keeps its room at the end of the
 * row.
 */
export const ReactionLine = ({ name, emoji }: { name: string; emoji: string }) => (
  <View style={styles.line}>
    <Text numberOfLines={1} style={styles.name}>
      {name}
    </Text>
    <Text>{emoji}</Text>
  </View>
);

function ReactionsDetails({ reactions, onClose }: { reactions: ReactionDescriptions; onClose: () => void }) {
  const { t } = useTranslation();
  /** The only emoji whose people are listed. */
  const [filter, setFilter] = useState<string>();
  const entries = Object.entries(reactions);
  // `sort` works in place, so it gets a copy: the lines below keep the order of `entries`, while
  // the pills go from the highest count to the lowest. Equal counts stay in the order they had, as
  // the sort is stable.
  const tabs = [...entries].sort(orderReactionDescriptionsEntriesByCount);
  // Counts reactions, not emojis: two 👍 and one ❤️ give 3.
  const total = entries.reduce((sum, [, { count }]) => sum + count, 0);
  const shown = filter === undefined ? entries : entries.filter(([emoji]) => emoji === filter);
  return (
    <sheet.Paper>
      <sheet.Header onClose={onClose}>{t('reactions.title')}</sheet.Header>
      <View style={styles.block}>
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          style={styles.tabStrip}
          contentContainerStyle={styles.tabs}
        >
          <Pressable accessibilityLabel={t('reactions.seeAll')} onPress={() => setFilter(undefined)}>
            <ReactionCountPill emoji={t('reactions.all')} count={total} selected={filter === undefined} />
          </Pressable>
          {tabs.map(([emoji, { count }]) => (
            <Pressable
              key={emoji}
              accessibilityLabel={t('reactions.filterBy', { emoji })}
              onPress={() => setFilter(emoji)}
            >
              <ReactionCountPill emoji={emoji} count={count} selected={filter === emoji} />
            </Pressable>
          ))}
        </ScrollView>
        <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.lines}>
          {shown.flatMap(([emoji, { names }]) =>
            // biome-ignore lint/suspicious/noArrayIndexKey: two people may have the same name
            names.map((name, index) => <ReactionLine key={`${emoji}${index}`} name={name} emoji={emoji} />),
          )}
        </ScrollView>
      </View>
    </sheet.Paper>
  );
}

/** Who reacted, and how. */
export const ReactionsDetailsSheet = sheet.create(() => ReactionsDetails);

/**
 * The strip neither grows nor shrinks, so within the block's 400 it's the list of names that gives
 * way and scrolls.
 */
const styles = StyleSheet.create({
  block: { maxHeight: 400, gap: Spacing.S8 },
  tabStrip: { flexGrow: 0, flexShrink: 0 },
  tabs: { gap: Spacing.S8, paddingHorizontal: Spacing.S16 },
  tab: {
    height: PixelSize.S32,
    justifyContent: 'center',
    paddingHorizontal: Spacing.S12,
    borderRadius: Radius.MAXIMUM,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
  selectedTab: { backgroundColor: ColorStyle.ACTION_CTA },
  lines: { paddingHorizontal: Spacing.S16, paddingBottom: Spacing.S16 },
  line: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8, minHeight: PixelSize.S40 },
  name: { flexGrow: 1, flexShrink: 1 },
});
