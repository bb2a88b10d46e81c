/*
 * Shows chosen people as a horizontal strip of avatars that can be pressed to remove them.
 * AvatarList sorts its entries and gives each to an AvatarListItem, along with whether that one
 * may be removed. It owns no selection: a press only hands the entry to onPress, and the strip
 * changes when the caller passes new items. When the count grows from a strip that wasn't empty,
 * it scrolls to its end.
 */
import { useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { FlatList, StyleSheet, View } from 'react-native';
import { Avatar, type AvatarProps, Collapsible, PixelSize, Pressable, Spacing, Text } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

export type AvatarEntry = { id: string; displayName: string; initials?: string; thumbnailUri?: string };

const colors = { color: 'FONT_HIGH_EMPHASIS', backgroundColor: 'BACKGROUND_STANDARD' } as const;

/**
 * The thumbnail wins over initials. Where initials are missing, the first two characters of the
 * name stand in: Dan becomes Da.
 */
function getPicture({ displayName, initials, thumbnailUri }: AvatarEntry): AvatarProps {
  if (thumbnailUri) return { type: 'image', source: { uri: thumbnailUri } };
  return { type: 'initials', initials: initials ?? displayName.slice(0, 2), ...colors };
}

type AvatarListItemProps = {
  content: AvatarEntry;
  onPress?: (content: AvatarEntry) => void;
  isRemovable: boolean;
  /**
   * Without it, everybody gets the same user icon.
   */
  displayUserThumbnailOrInitials?: boolean;
  isCurrentUser: boolean;
};

/** Somebody who is chosen. Pressed, they are no longer. */
export function AvatarListItem(props: AvatarListItemProps) {
  const { content, onPress, isRemovable, displayUserThumbnailOrInitials, isCurrentUser } = props;
  const { t } = useTranslation();
  const name = isCurrentUser ? `${content.displayName} (${t('you')})` : content.displayName;
  // A missing onPress makes the whole list read-only, a frozen id just one person. The cross and
  // the press both hang on this.
  const canBeRemoved = isRemovable && onPress !== undefined;
  const picture: AvatarProps = displayUserThumbnailOrInitials
    ? getPicture(content)
    : { type: 'icon', name: 'user-01', ...colors };
  return (
    <Pressable
      accessibilityLabel={name}
      disabled={!canBeRemoved}
      onPress={() => onPress?.(content)}
      style={dimmedWhilePressed(styles.item)}
    >
      <Avatar {...picture} topIndicatorIconName={canBeRemoved ? 'x-close' : undefined} />
      <Text size="MINI" weight="bold" numberOfLines={1} style={styles.name}>
        {name}
      </Text>
    </Pressable>
  );
}

/** Frozen people first, then the others by their ids: nobody moves when somebody is added. */
export const userSortForAvatarList =
  (frozenUserIds: readonly string[], count: number) =>
  ({ id }: AvatarEntry): readonly [rank: number, id: string] => {
    // The rank is the place in frozenUserIds. Whoever isn't in it gets count, which must be no
    // smaller than the number of frozen ids to rank behind them all: with ['me'] and 4 people, me
    // gets 0 and the others 4.
    const rank = frozenUserIds.indexOf(id);
    return [rank === -1 ? count : rank, id];
  };

function sortEntries(items: readonly AvatarEntry[], frozenUserIds: ReadonlySet<string>): AvatarEntry[] {
  const getKeys = userSortForAvatarList([...frozenUserIds], items.length);
  // sort works in place, so it gets a copy of the caller's array.
  return [...items].sort((one, other) => {
    const [rank, id] = getKeys(one);
    const [otherRank, otherId] = getKeys(other);
    // Equal ranks give 0, which lets the ids decide. They compare by code units, independent of
    // the device's language.
    return rank - otherRank || (id < otherId ? -1 : Number(id > otherId));
  });
}

type AvatarListProps = {
  items: readonly AvatarEntry[];
  onPress?: (content: AvatarEntry) => void;
  displayUserThumbnailOrInitials?: boolean;
  frozenUserIds?: ReadonlySet<string>;
  currentUserId?: string;
};

const nobody: ReadonlySet<string> = new Set();
/**
 * styles is declared further down, which works because it is read only when a gap renders.
 */
const Gap = () => <View style={styles.gap} />;

/** Who is chosen, side by side. */
export function AvatarList(props: AvatarListProps) {
  const { items, onPress, displayUserThumbnailOrInitials, frozenUserIds = nobody, currentUserId } = props;
  const list = useRef<FlatList<AvatarEntry>>(null);
  const count = items.length;
  const previousCount = useRef(count);
  useEffect(() => {
    // From 0 to 3 the strip just opens, from 3 to 4 it scrolls, from 4 to 3 it stays where it is.
    const isGrowing = previousCount.current > 0 && count > previousCount.current;
    previousCount.current = count;
    if (!isGrowing) return;
    // The newcomer has to be laid out first.
    const timer = setTimeout(() => list.current?.scrollToEnd());
    // Cancels a scroll still waiting when the count changes again or the list unmounts.
    return () => clearTimeout(timer);
  }, [count]);
  return (
    <Collapsible open={count > 0}>
      <FlatList
        ref={list}
        horizontal
        persistentScrollbar
        testID="ide2e-selected-users-horizontal"
        keyboardShouldPersistTaps="handled"
        style={styles.strip}
        contentContainerStyle={styles.content}
        ItemSeparatorComponent={Gap}
        data={sortEntries(items, frozenUserIds)}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <AvatarListItem
            content={item}
            onPress={onPress}
            isRemovable={!frozenUserIds.has(item.id)}
            displayUserThumbnailOrInitials={displayUserThumbnailOrInitials}
            isCurrentUser={item.id === currentUserId}
          />
        )}
      />
    </Collapsible>
  );
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0 },
  // Names that are enlarged need more.
  content: { minHeight: PixelSize.S40 + 2 * Spacing.S16, alignItems: 'center', paddingHorizontal: Spacing.S8 },
  gap: { width: Spacing.S8 },
  item: { width: 70, alignItems: 'center' },
  name: { marginTop: Spacing.S4, textAlign: 'center' },
});
