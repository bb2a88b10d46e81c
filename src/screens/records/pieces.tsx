/*
 * Holds small parts that screens of records share: a note about automatic saving and the way to a
 * record's history. The way exists as a hook, for screens that bring their own control, and as a
 * ready button built on that hook, so both navigate and track alike.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { useStore } from 'react-redux';
import { ModularFolderSelectors, type ModularFolderSlice } from 'shared/core/modules/modularFolder';
import { type SchemaSlice, selectSchemaName } from 'shared/core/modules/schema';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Button, Spacing, Text } from 'shared/uiKit';
import { navigationService } from 'src/navigation';

/** What several screens of records show. */

export function AutoSaveInfoText() {
  const { t } = useTranslation();
  return (
    <Text color="FONT_LOW_EMPHASIS" style={styles.note}>
      {t('modularFolderAutoSaveInfoText')}
    </Text>
  );
}

export function useNavigateToModularFolderHistory(
  roomId: string,
  schemaId: string,
  modularFolderId: string,
): () => void {
  // The names are read from the store on a press. Subscribing to them would render the caller
  // again on each change of a title that only the event needs.
  const { getState } = useStore<ModularFolderSlice & SchemaSlice>();
  // A new function on every render, so it shouldn't be relied on as a stable dependency.
  return () => {
    // The route calls the record folderId, while the event below calls the same id record_id.
    navigationService.navigate('ModularFolderHistory', { roomId, schemaId, folderId: modularFolderId });
    trackEvent({
      eventName: 'Click On See Modular Folder History',
      room_id: roomId,
      schema_id: schemaId,
      schema_name: selectSchemaName(schemaId)(getState()) ?? '',
      record_id: modularFolderId,
      record_name: ModularFolderSelectors.selectModularFolderTitle(modularFolderId)(getState()),
    });
  };
}

type ModularFolderHistoryLinkProps = { roomId: string; schemaId: string; modularFolderId: string };

export function NavigateToModularFolderHistory({ roomId, schemaId, modularFolderId }: ModularFolderHistoryLinkProps) {
  const { t } = useTranslation();
  const navigate = useNavigateToModularFolderHistory(roomId, schemaId, modularFolderId);
  return <Button variant="QUATERNARY" icon="layout-alt-02" text={t('history.seeHistory')} onPress={navigate} />;
}

const styles = StyleSheet.create({
  note: { textAlign: 'center', paddingHorizontal: Spacing.S16, paddingVertical: Spacing.S8 },
});
