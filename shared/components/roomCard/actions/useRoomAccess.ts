/*
 * Decides whether the user may leave or enter a room and returns a function for each, or undefined
 * where it isn't allowed. Callers take the presence of a function as the permission. Both send the
 * same request, with the user's own id among the removed or the added. Leaving asks for
 * confirmation first, entering goes ahead at once.
 */
import { device } from 'platform/device';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { useNetwork } from 'shared/core/modules/networkGate';
import { changeRoomUsersRequest, RoomOrCardSelectors } from 'shared/core/modules/room';
import {
  selectCurrentUserAtLeastAdmin,
  selectCurrentUserAtLeastStandard,
  selectCurrentUserId,
} from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';
import type { RoomActionSource } from '../useArchive';

type Room = {
  poolId: string;
  roomId: string;
  source: RoomActionSource;
  /** Called once the user has been asked and the change is on its way. */
  onLeaveConfirm?: () => void;
  /**
   * Entering asks nothing, so this runs in the same call that sends the request.
   */
  onJoinConfirm?: () => void;
};

/** Colleagues may leave a room. Administrators see rooms that they are not in, and may enter them. */
export function useRoomAccess({ poolId, roomId, source, onLeaveConfirm, onJoinConfirm }: Room) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { ensureOnline } = useNetwork();
  const userId = useSelector(selectCurrentUserId);
  const isColleague = useSelector(selectCurrentUserAtLeastStandard(poolId));
  const isAdministrator = useSelector(selectCurrentUserAtLeastAdmin(poolId));
  const isMember = useSelector(RoomOrCardSelectors.selectIsUserMemberOfRoom(roomId));
  const isEveryoneRoom = useSelector(RoomOrCardSelectors.selectIsEveryoneRoom(roomId));
  // Used for analytics alone, where a room without a known title still has to be named by a
  // string.
  const title = useSelector(RoomOrCardSelectors.selectRoomTitle(roomId)) ?? '';
  const track = (eventName: 'Join Room' | 'Leave Room') =>
    trackEvent({ eventName, room_id: roomId, room_name: title, platform: device.operatingSystem, source });

  const leaveRoom = () => {
    // Without a signed-in user there is no id to remove, so not even the question is shown.
    if (!userId) return;
    newConfirmationAlert({
      title: t('leaveTicketAlertTitle'),
      message: t('leaveTicketAlertMessage'),
      confirmText: t('leaveTicketAlertButton'),
      // Runs only when the user agrees. The callback comes last and doesn't wait for the back end,
      // so a screen may close while the request is still under way.
      onConfirm() {
        track('Leave Room');
        dispatch(changeRoomUsersRequest({ roomId, removedUserIds: [userId] }));
        onLeaveConfirm?.();
      },
    });
  };
  const joinRoom = () => {
    if (!userId) return;
    track('Join Room');
    dispatch(changeRoomUsersRequest({ roomId, addedUserIds: [userId] }));
    onJoinConfirm?.();
  };
  // At most one of the two is present, since one needs membership and the other its absence. An
  // administrator who is a member can leave, one who isn't can enter. The room for everyone offers
  // neither.
  return {
    leaveRoom: isColleague && isMember && !isEveryoneRoom ? ensureOnline(leaveRoom) : undefined,
    joinRoom: isAdministrator && !isMember && !isEveryoneRoom ? ensureOnline(joinRoom) : undefined,
  };
}
