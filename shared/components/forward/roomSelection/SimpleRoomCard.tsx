import { StyleSheet, View } from 'react-native';
import { getRoomCardType, isRoomPrivate, RoomAvatar, useHomeDateFormat } from 'shared/components/roomCard';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { Icon, Spacing, Text } from 'shared/uiKit';
import { useFontScale } from 'shared/uiKit/phone/textScale';

type SimpleRoomCardProps = {
  roomCard: RoomCard;
  /** Says that a press leads to the room. */
  withNavigationIndicator?: boolean;
};

/** A room in one line, for those who only have to recognise it. */
export function SimpleRoomCard({ roomCard, withNavigationIndicator }: SimpleRoomCardProps) {
  const { emoji, title, pinned, lastMessageInfo, roomCreatedAt } = roomCard;
  const date = useHomeDateFormat(lastMessageInfo?.createdAt ?? roomCreatedAt);
  // Beside a date in large letters too little of a title is left to tell it from another.
  const hasLargeTexts = useFontScale() >= 1.5;
  return (
    <View style={styles.row}>
      <RoomAvatar
        size="medium"
        emoji={emoji}
        roomCardType={getRoomCardType(roomCard)}
        withPrivateIndicator={isRoomPrivate(roomCard)}
        withNavigationIndicator={withNavigationIndicator}
      />
      <Text
        weight="medium"
        numberOfLines={hasLargeTexts ? 2 : 1}
        ellipsizeMode={hasLargeTexts ? 'tail' : 'middle'}
        style={styles.title}
      >
        {title}
      </Text>
      {pinned && <Icon name="pin-02" size="SMALL" color="FONT_LOW_EMPHASIS" />}
      {!hasLargeTexts && (
        <Text size="MEDIUM" color="FONT_MEDIUM_EMPHASIS" numberOfLines={1}>
          {date}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S12,
    paddingLeft: Spacing.S16,
    paddingVertical: Spacing.S8,
  },
  title: { flex: 1 },
});
