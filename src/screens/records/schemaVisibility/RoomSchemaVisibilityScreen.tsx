import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { EditSchemaVisibilityForRoom } from 'shared/components/roomSchemas';
import { useSubscribeToModularFolders } from 'shared/core/modules/modularFolder';
import { ColorStyle, DefaultLayoutHeader, HeaderIconButton, HeaderSide } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { keepCovered, type ScreenRecord, useNavigationService, useRouteService } from 'src/navigation';

export type RoomSchemaVisibilityParams = { roomId: string };

function RoomSchemaVisibility() {
  const roomId = useRouteService<RoomSchemaVisibilityParams>().getParam('roomId', '');
  const { bottom } = useSafeAreaInsets();
  useSubscribeToModularFolders(roomId);
  return (
    <View style={[styles.screen, { paddingBottom: bottom }]}>
      <EditSchemaVisibilityForRoom roomId={roomId} source="folder_tab" showModularFolderCount />
    </View>
  );
}

function RoomSchemaVisibilityHeader() {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  return (
    <DefaultLayoutHeader
      headerTitle={t('conversationFolder.schemas.conversationSchemas')}
      headerLeft={
        <HeaderSide>
          <HeaderIconButton
            icon="chevron-left"
            accessibilityLabel={t('close')}
            onPress={() => navigationService.goBack()}
          />
        </HeaderSide>
      }
    />
  );
}

/** What a room offers to fill in, out of all that its pool has. */
export const RoomSchemaVisibilityScreen: ScreenRecord = {
  Component: RoomSchemaVisibility,
  NavigationOptions: { ...keepCovered, header: () => <RoomSchemaVisibilityHeader /> },
};

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
