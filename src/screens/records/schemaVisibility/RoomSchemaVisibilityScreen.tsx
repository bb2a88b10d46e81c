/*
 * Shows the screen on which the schemas a room offers are chosen. The room comes from the route,
 * and the editing itself is left to the shared EditSchemaVisibilityForRoom.
 */
import { StyleSheet, View } from 'react-native';
import { EditSchemaVisibilityForRoom } from 'shared/components/roomSchemas';
import { useSubscribeToModularFolders } from 'shared/core/modules/modularFolder';
import { ColorStyle } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { keepCovered, ScreenHeader, type ScreenRecord, useRouteService } from 'src/navigation';

export type RoomSchemaVisibilityParams = { roomId: string };

function RoomSchemaVisibility() {
  const roomId = useRouteService<RoomSchemaVisibilityParams>().getParam('roomId', '');
  const { bottom } = useSafeAreaInsets();
  // The editor is asked to show how many records there are, so the room's records are subscribed
  // to for as long as this screen is mounted.
  useSubscribeToModularFolders(roomId);
  return (
    <View style={[styles.screen, { paddingBottom: bottom }]}>
      <EditSchemaVisibilityForRoom roomId={roomId} source="folder_tab" showModularFolderCount />
    </View>
  );
}

/** What a room offers to fill in, out of all that its pool has. */
export const RoomSchemaVisibilityScreen: ScreenRecord = {
  Component: RoomSchemaVisibility,
  NavigationOptions: {
    ...keepCovered,
    // Stands after the spread, so it wins over a header that keepCovered might bring.
    header: () => <ScreenHeader titleKey="conversationFolder.schemas.conversationSchemas" />,
  },
};

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
