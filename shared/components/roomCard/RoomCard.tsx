/*
 * Shows one room as a pressable row with its avatar laid over it as a separate press target. The
 * row reads the user's notification filter for the pool from the store and combines it with the
 * card to tell whether the room is muted. Presses go to the handlers with the card, while the
 * avatar deals with its own presses and changes the emoji.
 */
import { device } from 'platform/device';
import { haptics } from 'platform/haptics';
import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { isConversationMuted } from 'shared/core/modules/room';
import { type RoomCard as RoomCardData, RoomCardUtils } from 'shared/core/modules/roomCard';
import { selectUserPoolNotificationFilter } from 'shared/core/modules/userPool';
import { trackEvent } from 'shared/core/runtime/analytics';
import { ColorStyle, Pressable, Spacing } from 'shared/uiKit';
import { PressableRoomAvatar } from './PressableRoomAvatar';
import { RoomCardDisplay } from './RoomCardDisplay';

/**
 * The handlers receive the card, so one function can serve many rows. RoomCard is memoised by
 * shallow comparison, and a new function on each render would make it draw again every time.
 */
export type RoomCardHandlers = {
  onPress?: (roomCard: RoomCardData) => void;
  onLongPress?: (roomCard: RoomCardData) => void;
};

type RoomCardProps = RoomCardHandlers & {
  roomCard: RoomCardData;
  /**
   * Has to be passed even when there is none, unlike the optional props.
   */
  description: string | undefined;
  /**
   * Stops presses on the row; the avatar beside it still reacts.
   */
  disabled?: boolean;
  /** The values of the room's own record. */
  pills?: ReactNode;
};

export const RoomCard = memo(function RoomCard({
  roomCard,
  description,
  disabled = false,
  pills,
  onPress,
  onLongPress,
}: RoomCardProps) {
  const { t } = useTranslation();
  const { roomId, poolId, title } = roomCard;
  const poolFilter = useSelector(selectUserPoolNotificationFilter(poolId));
  // Cards that aren't a member's carry no unread state or notification source here: they show as
  // read, and their muting is worked out with 'inherit'.
  const member = RoomCardUtils.isMemberCard(roomCard) ? roomCard : undefined;

  // Attached only when onLongPress is given, so a row without it sends no event and gives no
  // haptic feedback.
  const handleLongPress = () => {
    const eventName = 'Open Conversation Action Sheet';
    trackEvent({ eventName, room_id: roomId, room_name: title, platform: device.operatingSystem });
    onLongPress?.(roomCard);
    // Comes last and isn't awaited: a device that can't vibrate leaves an entry in the console and
    // the long press has still done its work.
    haptics.impact('light').catch(console.error);
  };
  return (
    <View style={styles.row}>
      <Pressable
        accessibilityHint={t('openRoom')}
        disabled={disabled}
        style={({ pressed }) => [styles.surface, pressed && styles.pressed]}
        onPress={() => onPress?.(roomCard)}
        onLongPress={onLongPress && handleLongPress}
      >
        <RoomCardDisplay
          roomCard={roomCard}
          description={description}
          muted={isConversationMuted(poolFilter, member?.notificationSource ?? 'inherit')}
          unread={member?.unread ?? false}
          pills={pills}
        />
      </Pressable>
      {/* Beside the row and not in it: it does something else when it is pressed. */}
      <View style={styles.avatar}>
        <PressableRoomAvatar roomCard={roomCard} />
      </View>
    </View>
  );
});

/**
 * The avatar layer spans the full height of the row to centre the picture. Its 'box-none' lets a
 * press beside the picture fall through to the row underneath, while the picture itself stays
 * pressable.
 */
const styles = StyleSheet.create({
  row: { flex: 1 },
  avatar: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: Spacing.S12,
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
  surface: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  pressed: { backgroundColor: ColorStyle.BACKGROUND_STANDARD },
});
