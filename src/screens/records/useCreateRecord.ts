import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { showError } from 'shared/core/modules/alert';
import { OfflineModularFolderActions } from 'shared/core/modules/modularFolder';
import { selectRoomIsExternal } from 'shared/core/modules/room';
import { trackEvent } from 'shared/core/runtime/analytics';
import { useIsInFront, useNavigationService } from 'src/navigation';

type Kind = { schemaId: string; schemaName: string };

/** Makes an empty record and opens it, with or without network. `from` names the place for the analytics. */
export function useCreateRecord(roomId: string, from: 'information_panel' | 'messages') {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const navigationService = useNavigationService();
  const isShared = useSelector(selectRoomIsExternal(roomId));
  const isInFront = useIsInFront();
  return ({ schemaId, schemaName }: Kind) => {
    // The second tap of a hasty finger comes before the new record has covered the button.
    if (!isInFront()) return;
    trackEvent({
      eventName: 'Create Object Record',
      room_id: roomId,
      is_shared: isShared,
      schema_id: schemaId,
      schema_name: schemaName,
      record_title: null,
      from,
    });
    let folderId: string | undefined;
    try {
      const { payload } = dispatch(OfflineModularFolderActions.create({ roomId, schemaId, properties: [{}] }));
      [folderId] = payload.ids;
    } catch (error) {
      console.error('Create record', error);
      dispatch(showError({ title: t('modularFolderAddError') }));
      return;
    }
    if (folderId) navigationService.navigate('ModularFolderDetails', { roomId, schemaId, folderId });
  };
}
