/*
 * Shows what happened to one modular folder, both as a full screen and as a view that can stand
 * inside another one. The page passes the folder id from the route to the view, which looks the
 * record up in the store and hands its ids to the inner list. That list subscribes to the history
 * while it is mounted and reads the loading state and the ordered entries through selectors. Rows
 * are drawn by the renderer chosen for the type of the entry, under the provider whose context
 * these renderers read.
 */
import { FlashList } from '@shopify/flash-list';
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { ModularDisplayRequirementsProvider } from 'shared/components/modular/details';
import { OfflineModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { ModularFolderHistoryActions, type ModularFolderHistoryEntry } from 'shared/core/modules/modularFolderHistory';
import { useNetwork } from 'shared/core/modules/networkGate';
import { Color, ColorStyle, EmptyState, Preloader, Spacing, Text } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { keepCovered, ScreenHeader, type ScreenRecord, useRouteService } from 'src/navigation';
import { getModularFolderHistoryEntryRenderer } from './entries';
import { selectModularFolderHistoryFirstLoading, selectOrderedModularFolderHistory } from './selectors';

export type ModularFolderHistoryParams = { roomId: string; schemaId: string; folderId: string };

const EmptyModularFolderHistory = () => (
  <View style={styles.empty}>
    <EmptyState type="modularFolderHistory" />
  </View>
);

/** It comes by itself once the network is back. */
function NotYetReceived() {
  const { t } = useTranslation();
  return (
    <View style={styles.empty}>
      <Text color="FONT_MEDIUM_EMPHASIS" style={styles.notice}>
        {t('offlineDefaultMessage')}
      </Text>
    </View>
  );
}

const Separator = () => <View style={styles.separator} />;
/**
 * Kept outside of the component, so that the list gets the same function with every render.
 */
const renderEntry = ({ item }: { item: ModularFolderHistoryEntry }) => getModularFolderHistoryEntryRenderer(item);

function History({ id, schemaId }: { id: string; schemaId: string }) {
  const dispatch = useDispatch();
  // When an id changes, React runs the cleanup with the old id before it subscribes with the new
  // one, so that the two actions stay in pairs. The `void` keeps the result of `dispatch` from
  // being returned by the cleanup.
  useEffect(() => {
    dispatch(ModularFolderHistoryActions.subscribe({ schemaId, modularFolderId: id }));
    return () => void dispatch(ModularFolderHistoryActions.unsubscribe({ modularFolderId: id }));
  }, [dispatch, schemaId, id]);
  const isLoading = useSelector(selectModularFolderHistoryFirstLoading(id));
  const entries = useSelector(selectOrderedModularFolderHistory(id));
  const { isOnline } = useNetwork();
  // This has to come before the check for an empty list: while the first load is pending, no
  // entries doesn't mean that nothing happened.
  if (isLoading) return isOnline ? <Preloader absoluteFill transparent /> : <NotYetReceived />;
  if (entries.length === 0) return <EmptyModularFolderHistory />;
  return (
    <FlashList
      data={entries}
      renderItem={renderEntry}
      keyExtractor={(entry) => entry.id}
      getItemType={(entry) => entry.type}
      ItemSeparatorComponent={Separator}
    />
  );
}

/** Everything that happened to a record. */
export function ModularFolderHistory({ modularFolderId = '' }: { modularFolderId?: string }) {
  const record = useSelector(OfflineModularFolderSelectors.select(modularFolderId));
  // The list is only mounted with a record that was found, so its subscription has a `schemaId`
  // from the start.
  if (!record) return null;
  return (
    <ModularDisplayRequirementsProvider>
      <View style={styles.body}>
        <History id={record.id} schemaId={record.schemaId} />
      </View>
    </ModularDisplayRequirementsProvider>
  );
}

function ModularFolderHistoryPage() {
  // Of the route's parameters only this one is read here. The schema's id is taken from the record
  // in the store.
  const folderId = useRouteService<ModularFolderHistoryParams>().getParam('folderId');
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.screen, { paddingBottom: bottom }]}>
      <ModularFolderHistory modularFolderId={folderId} />
    </View>
  );
}

export const ModularFolderHistoryScreen: ScreenRecord = {
  Component: ModularFolderHistoryPage,
  NavigationOptions: { ...keepCovered, header: () => <ScreenHeader titleKey="history.history" backKey="back" /> },
};

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  body: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_STANDARD },
  empty: { flex: 1, justifyContent: 'center', backgroundColor: Color.WHITE },
  notice: { textAlign: 'center', padding: Spacing.S24 },
  separator: { height: 1, backgroundColor: ColorStyle.SEPARATOR },
});
