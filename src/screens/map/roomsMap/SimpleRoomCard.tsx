/*
 * Draws a room card at a fixed height, for the list of a cluster and for the tooltip of a marker.
 * What the card itself lacks is looked up in the store: its creator, the name of the last sender
 * and the pill columns of its schema. The first two go into the description.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getRoomCardHeight, RoomCardContainer, useRoomDescription } from 'shared/components/roomCard';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { selectRoomSchemaPillColumns } from 'shared/core/modules/schema';
import { selectUser, selectUsername } from 'shared/core/modules/user';
import { ColorStyle, Spacing } from 'shared/uiKit';
import { useFontScale } from 'shared/uiKit/phone/textScale';

const ROOM_CARD_WIDTH = 360;

type SimpleRoomCardProps = { roomCard: RoomCard; onPress: () => void };

/** The card of the home list, of which a map only needs that it opens the room. */
export function SimpleRoomCard({ roomCard, onPress }: SimpleRoomCardProps) {
  const { poolId, roomCreatedBy, lastMessageInfo } = roomCard;
  const creator = useSelector(selectUser(roomCreatedBy));
  // A room without a last message has no senderId. The selector is called all the same, because
  // hooks have to run in each render.
  const lastSender = { username: useSelector(selectUsername(lastMessageInfo?.senderId)) };
  // This is the height that RoomCardListForMap tells its list for a row, so both have to ask
  // getRoomCardHeight with the same font scale.
  return (
    <View style={[styles.card, { height: getRoomCardHeight(useFontScale()) }]}>
      <RoomCardContainer
        roomCard={roomCard}
        description={useRoomDescription(roomCard, creator, lastSender)}
        pillColumns={useSelector(selectRoomSchemaPillColumns(poolId))}
        onPress={onPress}
      />
    </View>
  );
}

/** The same above its marker on a map. */
export function RoomCardTooltip(props: SimpleRoomCardProps) {
  const { width } = useWindowDimensions();
  // The card is 360 wide at most. In a window narrower than 360 + S16 it takes the window's width
  // less S16.
  return (
    <View style={{ width: Math.min(ROOM_CARD_WIDTH, width - Spacing.S16) }}>
      <SimpleRoomCard {...props} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: 10, overflow: 'hidden', backgroundColor: ColorStyle.BACKGROUND_LIGHT },
});
