/*
 * Offers archiving a room and the way back, each as a function or as undefined when the user may
 * not do it. A room can be archived for everybody or for this user alone, and either makes it
 * count as archived. Archiving concerns the user alone and asks first, while unarchiving happens
 * at once and undoes whichever kind is in force.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { GuardHooks } from 'shared/core/modules/actor';
import { useNetwork } from 'shared/core/modules/networkGate';
import { RoomActions, RoomOrCardSelectors } from 'shared/core/modules/room';
import { trackEvent } from 'shared/core/runtime/analytics';

/** Where the user has asked for it. */
export type RoomActionSource = 'room_card_swipe' | 'room_list' | 'room_info_tab';

/** Takes a room off the user's list and brings it back. What the user may not do isn't offered. */
export function useArchive(roomId: string, source: RoomActionSource) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { ensureOnline } = useNetwork();
  const isArchivedForAll = useSelector(RoomOrCardSelectors.selectIsRoomArchivedForAll(roomId)) ?? false;
  const isArchivedForUser = useSelector(RoomOrCardSelectors.selectIsRoomArchivedForUser(roomId));
  const isMember = useSelector(RoomOrCardSelectors.selectIsUserMemberOfRoom(roomId));
  // Matters only for rooms archived for everybody. Members bring back what they archived for
  // themselves without it.
  const mayUnarchiveForAll = GuardHooks.use('Room.unarchive');
  const isArchived = isArchivedForAll || isArchivedForUser;

  const archive = () => {
    // A member gets this function for an archived room too, where it does nothing. Callers pick
    // between the two by isArchived.
    if (isArchived) return;
    newConfirmationAlert({
      title: t('toggleArchiveAlertTitle'),
      message: t('toggleArchiveAlertMessage'),
      confirmText: t('archiveButton'),
      style: 'default',
      // Tracked and dispatched only after the user agrees. The action carries no isForAll here, in
      // contrast to the one below.
      onConfirm() {
        trackEvent({ eventName: 'Archive Conversation', room_id: roomId, source, type: 'for_me' });
        dispatch(RoomActions.changeArchived({ roomId, isArchived: true }));
      },
    });
  };
  const unarchive = () => {
    if (!isArchived) return;
    // If both kinds apply, the one for everybody wins, in the event as in the action.
    const type = isArchivedForAll ? 'for_all' : 'for_me';
    trackEvent({ eventName: 'Unarchive Conversation', room_id: roomId, source, type });
    dispatch(RoomActions.changeArchived({ roomId, isArchived: false, isForAll: isArchivedForAll }));
  };
  return {
    isArchived,
    archive: isMember ? ensureOnline(archive) : undefined,
    unarchive: isMember && (!isArchivedForAll || mayUnarchiveForAll) ? ensureOnline(unarchive) : undefined,
  };
}
