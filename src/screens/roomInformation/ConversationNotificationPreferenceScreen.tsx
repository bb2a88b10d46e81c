import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { RoomNotificationPreferences } from 'shared/components/roomCard';
import { ColorStyle, DefaultLayoutHeader, HeaderIconButton } from 'shared/uiKit';
import { keepCovered, type ScreenRecord, useNavigationService, useRouteService } from 'src/navigation';

export type ConversationNotificationPreferenceParams = { roomId: string; poolId: string };

function NotificationPreferenceHeader() {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  return (
    <DefaultLayoutHeader
      headerTitle={t('notifications.title')}
      headerLeft={
        <HeaderIconButton
          icon="chevron-left"
          accessibilityLabel={t('close')}
          onPress={() => navigationService.goBack()}
        />
      }
    />
  );
}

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
  NavigationOptions: { ...keepCovered, header: () => <NotificationPreferenceHeader /> },
};

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
