/*
 * Shows the notification choices of one room as a screen. It only passes on the two ids from the
 * route: RoomNotificationPreferences does the rest, and NotificationSection puts that same
 * component into a slide panel, so a change to its props concerns both places.
 */
import { StyleSheet, View } from 'react-native';
import { RoomNotificationPreferences } from 'shared/components/roomCard';
import { ColorStyle } from 'shared/uiKit';
import { keepCovered, ScreenHeader, type ScreenRecord, useRouteService } from 'src/navigation';

/**
 * The pool isn't looked up from the room here, so whoever navigates has to pass two ids that
 * belong together.
 */
export type ConversationNotificationPreferenceParams = { roomId: string; poolId: string };

function ConversationNotificationPreference() {
  const routeService = useRouteService<ConversationNotificationPreferenceParams>();
  return (
    <View style={styles.screen}>
      <RoomNotificationPreferences
        poolId={routeService.getParam('poolId', '')}
        roomId={routeService.getParam('roomId', '')}
        source="room_info_tab"
      />
    </View>
  );
}

export const ConversationNotificationPreferenceScreen: ScreenRecord = {
  Component: ConversationNotificationPreference,
  NavigationOptions: { ...keepCovered, header: () => <ScreenHeader titleKey="notifications.title" /> },
};

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
