/*
 * Puts together the screen with the records of one schema in a room. The page reads the route and
 * owns the search text, which the header writes and the list is filtered by. Both stand inside the
 * selection provider, so starting a selection in the header also changes what the list shows above
 * and below its rows. The body passes two gates, that the schema exists and that it is loaded,
 * before the component that subscribes to the records is mounted.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { DoesNotExist } from 'shared/components/modular/availability';
import {
  MODULAR_FOLDERS_SELECTION_PORTAL,
  ModularFoldersSelectionProvider,
  useIsModularFoldersSelectionEnabled,
} from 'shared/components/modular/selection';
import { NetworkBanner } from 'shared/components/networkBanner';
import { useSubscribeToModularFolders } from 'shared/core/modules/modularFolder';
import { selectSchemaExists, selectSchemaLoaded, selectSchemaName } from 'shared/core/modules/schema';
import { useTrackEventOnceConditionnally, useTrackPage } from 'shared/core/modules/tracking';
import { ColorStyle, PortalHost, Preloader } from 'shared/uiKit';
import { keepCovered, type ScreenRecord, useRouteService } from 'src/navigation';
import { useLeaveWhenLost } from 'src/screens/conversation/useLeaveWhenLost';
import { useCreateRecord } from '../useCreateRecord';
import { ModularFolderList } from './ModularFolderList';
import { ModularFoldersScreenHeader } from './ModularFoldersHeader';
import { ModularFoldersMapButton } from './ModularFoldersMapButton';
import { ModularFolderQuickCreator } from './quickCreator';
import { ModularFolderListSelectionFooter, ModularFolderListSelectionHeader } from './selection';
import { useFilteredModularFolders } from './useFilteredModularFolders';

export type ModularFoldersParams = { roomId: string; schemaId: string };

/**
 * The route's params with the search text, which isn't part of the route and is lost when the page
 * goes away.
 */
type ModularFoldersProps = ModularFoldersParams & { searchText: string };

function useTrackSearchModularFolders({ roomId, schemaId, searchText }: ModularFoldersProps, schemaName: string) {
  const event = { eventName: 'Search ModularFolders', room_id: roomId, schema_id: schemaId, schema_name: schemaName };
  // The condition holds from the first character typed, so opening the screen without searching
  // sends no search event.
  useTrackEventOnceConditionnally(event, searchText.length > 0);
}

function ModularFolders(props: ModularFoldersProps) {
  const { roomId, schemaId, searchText } = props;
  useTrackPage('ModularFolders', { identifier: roomId });
  useSubscribeToModularFolders(roomId);
  // The name is used for tracking and for creating a record, which both get an empty string while
  // there is none.
  const schemaName = useSelector(selectSchemaName(schemaId)) ?? '';
  useTrackSearchModularFolders(props, schemaName);
  // The map button, the selection header and the list all get these filtered folders, so they
  // agree on what is shown.
  const { isLoaded, folders } = useFilteredModularFolders(roomId, schemaId, searchText);
  const isSelecting = useIsModularFoldersSelectionEnabled();
  // Tells where the creation was started from; the schema is given later, when the quick creator
  // asks for a record.
  const createRecord = useCreateRecord(roomId, 'information_panel');
  return (
    <>
      {/* Says what a list is waiting for that the phone has never had. */}
      {!isLoaded && <NetworkBanner />}
      <ModularFolderList
        roomId={roomId}
        schemaId={schemaId}
        folders={folders}
        isLoading={!isLoaded}
        isFiltered={searchText !== ''}
        header={
          isSelecting ? (
            <ModularFolderListSelectionHeader folders={folders} />
          ) : (
            <ModularFoldersMapButton roomId={roomId} schemaId={schemaId} folders={folders} />
          )
        }
        footer={
          isSelecting ? (
            <ModularFolderListSelectionFooter roomId={roomId} schemaId={schemaId} />
          ) : (
            <ModularFolderQuickCreator onAddRecord={() => createRecord({ schemaId, schemaName })} />
          )
        }
      />
    </>
  );
}

function ModularFoldersOrDoesNotExist(props: ModularFoldersProps) {
  // Both selectors run before the first return, as hooks must. Existence is checked first: a
  // schema that doesn't exist would otherwise leave the user in front of a loader.
  const exists = useSelector(selectSchemaExists(props.schemaId));
  const isLoaded = useSelector(selectSchemaLoaded(props.schemaId));
  if (!exists) return <DoesNotExist />;
  return isLoaded ? <ModularFolders {...props} /> : <Preloader absoluteFill transparent />;
}

function ModularFoldersPage() {
  const routeService = useRouteService<ModularFoldersParams>();
  // An object of exactly the two params, so that it can be spread into the header and the body.
  const room = { roomId: routeService.getParam('roomId', ''), schemaId: routeService.getParam('schemaId', '') };
  useLeaveWhenLost(room.roomId);
  // Kept at the page because header and body are siblings, and this is their nearest common parent
  // besides the provider.
  const [searchText, setSearchText] = useState('');
  return (
    <ModularFoldersSelectionProvider>
      <View style={styles.screen}>
        <View style={styles.header}>
          <ModularFoldersScreenHeader {...room} onSearch={setSearchText} />
        </View>
        <View style={styles.body}>
          <ModularFoldersOrDoesNotExist {...room} searchText={searchText} />
        </View>
      </View>
      <PortalHost hostname={MODULAR_FOLDERS_SELECTION_PORTAL} />
    </ModularFoldersSelectionProvider>
  );
}

/** The records of one kind in a room. */
export const ModularFoldersScreen: ScreenRecord = {
  Component: ModularFoldersPage,
  NavigationOptions: { ...keepCovered, headerShown: false },
};

/**
 * The header lies above the body, so what it lets hang over its lower edge isn't covered by the
 * list.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  header: { zIndex: 1 },
  body: { flex: 1 },
});
