import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { useSubscribeToModularFolders } from 'shared/core/modules/modularFolder';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { type RoomSlice, selectRoomPoolId, selectRoomTitle } from 'shared/core/modules/room';
import {
  RoomSchemaVisibilityOptimisticActions,
  RoomSchemaVisibilityOptimisticOperations,
  selectPoolFolderSchemasEnabledForRoom,
} from 'shared/core/modules/roomSchemaVisibility';
import { type SchemaSlice, selectSchemaName } from 'shared/core/modules/schema';
import { trackEvent } from 'shared/core/runtime/analytics';
import { ColorStyle, DefaultLayoutHeader, HeaderIconButton, HeaderSide, Preloader, Spacing, Text } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { keepCovered, type ScreenRecord, useNavigationService, useRouteService } from 'src/navigation';
import { SchemaListWithToggles } from './SchemaListWithToggles';

export type RoomSchemaVisibilityParams = { roomId: string };

type InRoom = { roomId: string; poolId: string };

/** A change shows at once, and is taken back when the back end refuses it. */
function useToggleSchema(roomId: string) {
  const dispatch = useDispatch();
  const { getState } = useStore<RoomSlice & SchemaSlice>();
  return useEnsureOnline((operation: 'show' | 'hide', schemaId: string) => {
    const state = getState();
    trackEvent({
      eventName: operation === 'show' ? 'Enabled Room Schema' : 'Disabled Room Schema',
      room_id: roomId,
      room_name: selectRoomTitle(roomId)(state) ?? '',
      schema_id: schemaId,
      schema_name: selectSchemaName(schemaId)(state) ?? '',
      source: 'folder_tab',
    });
    const change = RoomSchemaVisibilityOptimisticOperations[operation].create({ targetId: roomId, schemaId });
    dispatch(RoomSchemaVisibilityOptimisticActions.addOperation(change));
  }, []);
}

function EditSchemaVisibilityForRoom({ roomId, poolId }: InRoom) {
  const { t } = useTranslation();
  useSubscribeToModularFolders(roomId);
  const offered = useSelector(selectPoolFolderSchemasEnabledForRoom(poolId, roomId));
  const toggleSchema = useToggleSchema(roomId);
  return (
    <>
      <Text size="MEDIUM" color="FONT_LOW_EMPHASIS" style={styles.help}>
        {t('conversationFolder.schemas.selectUsefulReports')}
      </Text>
      <SchemaListWithToggles
        poolId={poolId}
        roomId={roomId}
        selectedSchemaIds={offered.map(({ id }) => id)}
        onShowSchema={(schemaId) => toggleSchema('show', schemaId)}
        onHideSchema={(schemaId) => toggleSchema('hide', schemaId)}
      />
    </>
  );
}

function RoomSchemaVisibility() {
  const roomId = useRouteService<RoomSchemaVisibilityParams>().getParam('roomId', '');
  const poolId = useSelector(selectRoomPoolId(roomId));
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.screen, { paddingBottom: bottom }]}>
      {poolId ? (
        <EditSchemaVisibilityForRoom roomId={roomId} poolId={poolId} />
      ) : (
        <Preloader absoluteFill transparent />
      )}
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

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  help: { padding: Spacing.S16 },
});
