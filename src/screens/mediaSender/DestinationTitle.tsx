import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { RoomOrCardSelectors } from 'shared/core/modules/room';
import { Text } from 'shared/uiKit';

/** For people who find their photos again after a restart, where nothing else says for whom they were. */
export function DestinationTitle({ roomId }: { roomId: string }) {
  const title = useSelector(RoomOrCardSelectors.selectRoomTitle(roomId));
  return (
    <Text
      color="WHITE"
      weight="medium"
      numberOfLines={1}
      ellipsizeMode="middle"
      accessibilityRole="header"
      accessibilityLabel={title}
      style={styles.title}
    >
      {title}
    </Text>
  );
}

const styles = StyleSheet.create({ title: { flexShrink: 1 } });
