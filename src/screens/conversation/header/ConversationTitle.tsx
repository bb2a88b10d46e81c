/*
 * Shows the name of a conversation on one line, with a lock before it if the room is private. Room
 * and card are selected together, and either is enough to draw the title.
 */
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { RoomOrCardSelectors } from 'shared/core/modules/room';
import { Icon, type IconProps, Spacing, Text } from 'shared/uiKit';

export const PrivateConversation = ({ iconSize }: { iconSize: IconProps['size'] }) => (
  <Icon name="lock-03-fill" size={iconSize} color="FONT_HIGH_EMPHASIS" />
);

/** The list of rooms knows a title before the room itself has come, which without network it may never do. */
export function ConversationTitle({ roomId }: { roomId: string }) {
  const [room, roomCard] = useSelector(RoomOrCardSelectors.selectRoomOrRoomCard(roomId));
  const title = useSelector(RoomOrCardSelectors.selectRoomTitle(roomId)) ?? '';
  // The room goes first, the card fills in for it, and with neither nothing is drawn. A missing
  // title alone still draws the row, with empty text.
  const known = room ?? roomCard;
  if (!known) return null;
  return (
    <View accessibilityLabel={title} style={styles.row}>
      {known.visibility === 'private' && <PrivateConversation iconSize="MEDIUM" />}
      <Text
        id="conversation-title"
        weight="medium"
        size="TITLE"
        numberOfLines={1}
        ellipsizeMode="middle"
        style={styles.title}
      >
        {title}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S4 },
  title: { flexShrink: 1 },
});
