import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { Api } from 'shared/core/backend/api';
import { GuardHooks } from 'shared/core/modules/actor';
import { useOptimisticApi } from 'shared/core/modules/apiCalls';
import { useNetwork } from 'shared/core/modules/networkGate';
import { RoomArchiveStateActions, RoomOrCardSelectors } from 'shared/core/modules/room';
import { trackEvent } from 'shared/core/runtime/analytics';

/** Where the user has asked for it. */
export type RoomActionSource = 'room_card_swipe' | 'room_list' | 'room_info_tab';

const setArchived = (roomId: string) => RoomArchiveStateActions.setArchived({ roomId });
const setUnarchived = (roomId: string) => RoomArchiveStateActions.setUnarchived({ roomId });
const archiving = { success: setArchived, rollback: setUnarchived };
const unarchiving = { success: setUnarchived, rollback: setArchived };

const archiveForMe = (roomId: string, source: RoomActionSource) => {
  trackEvent({ eventName: 'Archive Conversation', room_id: roomId, source, type: 'for_me' });
  return Api.setArchive({ roomId, isArchived: true });
};
const unarchiveForMe = (roomId: string, source: RoomActionSource) => {
  trackEvent({ eventName: 'Unarchive Conversation', room_id: roomId, source, type: 'for_me' });
  return Api.setArchive({ roomId, isArchived: false });
};
const unarchiveForAll = (roomId: string, source: RoomActionSource) => {
  trackEvent({ eventName: 'Unarchive Conversation', room_id: roomId, source, type: 'for_all' });
  return Api.archiveRoom({ roomId, isArchivedForAll: false });
};

/** Takes a room off the user's list and brings it back. What the user may not do isn't offered. */
export function useArchive(roomId: string, source: RoomActionSource) {
  const { t } = useTranslation();
  const { ensureOnline } = useNetwork();
  const isArchivedForAll = useSelector(RoomOrCardSelectors.selectIsRoomArchivedForAll(roomId)) ?? false;
  const isArchivedForUser = useSelector(RoomOrCardSelectors.selectIsRoomArchivedForUser(roomId));
  const isMember = useSelector(RoomOrCardSelectors.selectIsUserMemberOfRoom(roomId));
  const mayUnarchiveForAll = GuardHooks.use('Room.unarchive');
  const isArchived = isArchivedForAll || isArchivedForUser;

  const [runArchiveForMe, archivingForMe] = useOptimisticApi(archiveForMe, archiving);
  const [runUnarchiveForMe, unarchivingForMe] = useOptimisticApi(unarchiveForMe, unarchiving);
  const [runUnarchiveForAll, unarchivingForAll] = useOptimisticApi(unarchiveForAll, unarchiving);
  const loading = archivingForMe.loading || unarchivingForMe.loading || unarchivingForAll.loading;

  const archive = () => {
    if (loading || isArchived) return;
    newConfirmationAlert({
      title: t('toggleArchiveAlertTitle'),
      message: t('toggleArchiveAlertMessage'),
      confirmText: t('archiveButton'),
      style: 'default',
      onConfirm: () => void runArchiveForMe(roomId, source),
    });
  };
  const unarchive = () => {
    if (loading || !isArchived) return;
    void (isArchivedForAll ? runUnarchiveForAll : runUnarchiveForMe)(roomId, source);
  };
  return {
    isArchived,
    loading,
    archive: isMember ? ensureOnline(archive) : undefined,
    unarchive: isMember && (!isArchivedForAll || mayUnarchiveForAll) ? ensureOnline(unarchive) : undefined,
  };
}
