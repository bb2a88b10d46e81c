/*
 * Draws the text part of a room's row and works out how tall such a row must be. A list takes the
 * height from getRoomCardHeight and the row stretches to fill it, so both have to agree on when
 * letters count as large. Title and date share the header, while the description, pills and marks
 * stand below. From that threshold on, the date leaves the header and opens the description
 * instead.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { getSmallPillHeight } from 'shared/components/pills';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { Color, Icon, IconSize, Spacing, Text } from 'shared/uiKit';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { RoomCardDate, RoomCardHeader, TITLE_LINE_HEIGHT } from './RoomCardHeader';

/**
 * Together with LINE_HEIGHT this is the part of a row that scales with the letters: 24 + 20 = 44
 * at a scale of 1.
 */
const TITLE_HEIGHT = 24;
const LINE_HEIGHT = 20;

/**
 * Height and layout both ask this. If they disagreed, a title could take its second line in a row
 * that was given no room for it.
 */
const areTextsLarge = (fontScale: number) => fontScale >= 1.5;

/** Grows with the texts that people have enlarged. */
export function getRoomCardHeight(fontScale: number): number {
  // Counts only what goes beyond a scale of 1, so the growth is 0 there and negative for smaller
  // letters.
  const growth = (fontScale - 1) * (TITLE_HEIGHT + LINE_HEIGHT) + getSmallPillHeight(fontScale) - getSmallPillHeight(1);
  // At 1.5 the lines add 0.5 * 44 = 22 and the second line of the title adds 21 * 1.5 = 31.5:
  // 141.5 in all, plus what a pill has grown.
  return 88 + growth + (areTextsLarge(fontScale) ? TITLE_LINE_HEIGHT * fontScale : 0);
}

type RoomCardDisplayProps = {
  roomCard: RoomCard;
  description: string | undefined;
  muted: boolean;
  unread: boolean;
  /**
   * Any truthy node cuts the description from two lines to one, even an element that draws
   * nothing.
   */
  pills?: ReactNode;
};

/** What a row tells of its room, beside the room's picture. It fills the height that the list gives it. */
export function RoomCardDisplay({ roomCard, description, muted, unread, pills }: RoomCardDisplayProps) {
  const { t } = useTranslation();
  const { title, pinned, lastMessageInfo, roomCreatedAt } = roomCard;
  const hasLargeTexts = areTextsLarge(useFontScale());
  // A room without messages is dated by its creation. Header and description get the same object,
  // as the date stands in one or the other.
  const date = { createdAt: lastMessageInfo?.createdAt ?? roomCreatedAt, isUnread: unread };
  return (
    <View style={styles.row}>
      <View style={styles.body}>
        <RoomCardHeader title={title} hasLargeTexts={hasLargeTexts} {...date} />
        <View style={styles.details}>
          <View style={styles.texts}>
            <Text size="MEDIUM" color="FONT_MEDIUM_EMPHASIS" numberOfLines={pills ? 1 : 2} style={styles.description}>
              {hasLargeTexts && <RoomCardDate {...date} />}
              {hasLargeTexts && ' '}
              {description}
            </Text>
            {pills}
          </View>
          {(unread || muted || pinned) && (
            <View style={styles.marks}>
              {unread && (
                <View style={styles.mark}>
                  <View style={styles.dot} role="img" accessibilityLabel={t('roomFilters.unread')} testID="unread" />
                </View>
              )}
              {muted && <Icon name="bell-off-03" size="SMALL" color="FONT_LOW_EMPHASIS" style={styles.mark} />}
              {pinned && <Icon name="pin-02" size="SMALL" color="FONT_LOW_EMPHASIS" style={styles.mark} />}
            </View>
          )}
        </View>
      </View>
    </View>
  );
}

const DOT = 10;

const styles = StyleSheet.create({
  row: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: Spacing.S72,
    paddingRight: Spacing.S12,
  },
  // A title's line has more room above its letters than a pill has below it.
  body: { flex: 1, paddingBottom: 5 },
  details: { flexDirection: 'row', gap: Spacing.S8 },
  texts: { flex: 1 },
  description: { lineHeight: LINE_HEIGHT },
  marks: { width: IconSize.SMALL, alignItems: 'center' },
  // Each stands beside a line of the texts.
  mark: { height: LINE_HEIGHT, lineHeight: LINE_HEIGHT, justifyContent: 'center' },
  dot: { width: DOT, height: DOT, borderRadius: DOT / 2, backgroundColor: Color.BLUE_SAVOY },
});
