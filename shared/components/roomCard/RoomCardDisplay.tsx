import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { Color, Icon, Spacing, Text } from 'shared/uiKit';
import { RoomAvatar } from './RoomAvatar';
import { RoomCardHeader } from './RoomCardHeader';
import { getRoomCardType, isRoomPrivate } from './utils';

export const ROOM_CARD_HEIGHT = 88;

type RoomCardDisplayProps = {
  roomCard: RoomCard;
  description: string | undefined;
  muted: boolean;
  unread: boolean;
  pills?: ReactNode;
};

/** One row of a room list. */
export function RoomCardDisplay({ roomCard, description, muted, unread, pills }: RoomCardDisplayProps) {
  const { title, emoji, pinned, lastMessageInfo, roomCreatedAt } = roomCard;
  return (
    <View style={styles.row}>
      <RoomAvatar
        size="large"
        roomCardType={getRoomCardType(roomCard)}
        emoji={emoji}
        withPrivateIndicator={isRoomPrivate(roomCard)}
      />
      <View style={styles.body}>
        <RoomCardHeader title={title} createdAt={lastMessageInfo?.createdAt ?? roomCreatedAt} isUnread={unread} />
        <View style={styles.details}>
          <View style={styles.texts}>
            <Text size="MEDIUM" color="FONT_LOW_EMPHASIS" numberOfLines={pills ? 1 : 2} style={styles.description}>
              {description}
            </Text>
            {pills}
          </View>
          <View style={styles.marks}>
            {unread && <View style={styles.dot} testID="unread" />}
            {muted && <Icon name="bell-off-03" size="SMALL" color="FONT_LOW_EMPHASIS" />}
            {pinned && <Icon name="pin-02" size="SMALL" color="FONT_LOW_EMPHASIS" />}
          </View>
        </View>
      </View>
    </View>
  );
}

const DOT = 10;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: ROOM_CARD_HEIGHT,
    paddingHorizontal: Spacing.S12,
    gap: Spacing.S12,
  },
  body: { flex: 1 },
  details: { flexDirection: 'row', gap: Spacing.S8 },
  texts: { flex: 1 },
  description: { lineHeight: 20 },
  marks: { alignItems: 'center', gap: Spacing.S4, paddingTop: Spacing.S4 },
  dot: { width: DOT, height: DOT, borderRadius: DOT / 2, backgroundColor: Color.BLUE_SAVOY },
});
