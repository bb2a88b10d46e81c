/*
 * Fills the page with the picture for an empty list and, below it, the button for a first room.
 */
import { StyleSheet, View } from 'react-native';
import { EmptyState } from 'shared/uiKit';
import { AddRoomButton } from './AddRoomButton';

/** Greets somebody who has just made a workspace. */
export const RoomListEmptyState = ({ onPressCreate }: { onPressCreate: () => void }) => (
  <View style={styles.page}>
    <View style={styles.above} />
    <EmptyState type="roomList" />
    <View style={styles.button}>
      <AddRoomButton onPress={onPressCreate} />
    </View>
    <View style={styles.below} />
  </View>
);

/**
 * The spacers share the free height one to two: of 300 points, 100 go above and 200 below.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  above: { flex: 1 },
  button: { flexDirection: 'row', justifyContent: 'center', marginTop: 24 },
  below: { flex: 2 },
});
