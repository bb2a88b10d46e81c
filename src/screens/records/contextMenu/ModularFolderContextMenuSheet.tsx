/*
 * Builds the action sheet for one record: duplicate, share, see the history, delete. What it
 * offers depends on the person's permissions, on locked columns and on where the menu was opened.
 * Duplicating and deleting dispatch offline actions and go on without waiting for an answer, while
 * sharing is left to the caller through onShareReport. The source also decides whether the screen
 * must be left after a deletion, and it goes into the tracking of copies.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { GuardHooks } from 'shared/core/modules/actor';
import {
  ModularFolderSelectors,
  type ModularFolderSlice,
  OfflineModularFolderActions,
} from 'shared/core/modules/modularFolder';
import { selectSchemaName } from 'shared/core/modules/schema';
import { trackEvent } from 'shared/core/runtime/analytics';
import { ActionSheet, ActionSheetContent, ActionSheetItem } from 'shared/uiKit';
import { useNavigationService } from 'src/navigation';
import { AutoSaveInfoText, useNavigateToModularFolderHistory } from '../pieces';

/** Where the menu was opened: on the card of a record, or on the record's own screen. */
export type ContextMenuSource = 'card' | 'information_panel';

type ContextMenuProps = {
  roomId: string;
  schemaId: string;
  modularFolderId: string;
  source: ContextMenuSource;
  onShareReport: () => void;
};

/** Makes a copy and opens it, with or without network. */
function useDuplicate({ roomId, schemaId, modularFolderId, source }: ContextMenuProps) {
  const dispatch = useDispatch();
  // Read at the moment of the tap. A subscription would redraw the menu with each change of the
  // title, which it doesn't show.
  const { getState } = useStore<ModularFolderSlice>();
  const navigationService = useNavigationService();
  const schemaName = useSelector(selectSchemaName(schemaId)) ?? '';
  return () => {
    // This is the title of the original, taken before the copy exists.
    const title = ModularFolderSelectors.selectModularFolderTitle(modularFolderId)(getState());
    const { payload } = dispatch(OfflineModularFolderActions.duplicate({ modularFolderId }));
    // The dispatched action already carries the ids of the copies, so the new record can be opened
    // at once. Without an id there is nothing to open, and nothing is tracked either.
    const [folderId] = payload.ids;
    if (!folderId) return;
    // The screen of a record may be the one that shows.
    navigationService.navigate('ModularFolderDetails', { roomId, schemaId, folderId, push: true });
    trackEvent({
      eventName: 'Duplicate Object Record',
      room_id: roomId,
      schema_id: schemaId,
      schema_name: schemaName,
      record_title: title,
      from: source,
    });
  };
}

function useDelete({ modularFolderId, source }: ContextMenuProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const navigationService = useNavigationService();
  // Tapping the item only asks. The record stays untouched until the person confirms.
  return () =>
    newConfirmationAlert({
      title: t('modularFolderDeleteAlertTitle.details'),
      confirmText: t('del'),
      onConfirm() {
        dispatch(OfflineModularFolderActions.delete({ id: modularFolderId }));
        // The record's own screen would be left showing something that is gone. From a card,
        // people are still on the screen they started from and stay there.
        if (source === 'information_panel') navigationService.goBack();
      },
    });
}

function ContextMenu(props: ContextMenuProps) {
  const { roomId, schemaId, modularFolderId, source, onShareReport } = props;
  const { t } = useTranslation();
  const isOnScreen = source === 'information_panel';
  const mayCreate = GuardHooks.use('ModularFolder.create');
  const mayDelete = GuardHooks.use('ModularFolder.delete');
  // One locked column is enough to take deletion away, even from those who have the permission.
  // Duplicating and sharing don't depend on it.
  const isLocked = useSelector(ModularFolderSelectors.selectModularFolderHasAtLeastOneLockedColumn(modularFolderId));
  // The hooks run whether or not their items are drawn, since permissions and locks may change
  // between renders and the order of hooks may not.
  const duplicate = useDuplicate(props);
  const remove = useDelete(props);
  const seeHistory = useNavigateToModularFolderHistory(roomId, schemaId, modularFolderId);
  return (
    <ActionSheetContent>
      {isOnScreen && <AutoSaveInfoText />}
      {mayCreate && <ActionSheetItem icon="copy-06" label={t('duplicate')} onClick={duplicate} />}
      <ActionSheetItem icon="share-02" label={t('shareExportNative')} onClick={onShareReport} />
      {isOnScreen && <ActionSheetItem icon="clock-rewind" label={t('history.seeHistory')} onClick={seeHistory} />}
      {mayDelete && !isLocked && <ActionSheetItem icon="trash-03" label={t('del')} destructive onClick={remove} />}
    </ActionSheetContent>
  );
}

/**
 * The props arrive in two parts: useModularFolderContextMenu gives the room, the schema, the
 * source and onShareReport up front, and the id of the record each time it opens the sheet.
 */
export const ModularFolderContextMenuSheet = ActionSheet().create<ContextMenuProps>(() => ContextMenu);
