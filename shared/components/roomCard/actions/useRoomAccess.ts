import { device } from 'platform/device';
import { useDispatch, useSelector } from 'react-redux';
import { useNetwork } from 'shared/core/modules/networkGate';
import { changeRoomUsersRequest, RoomOrCardSelectors } from 'shared/core/modules/room';
import { selectCurrentUserAtLeastAdmin, selectCurrentUserId } from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';
import type { RoomActionSource } from '../useArchive';

type Room = { poolId: string; roomId: string; source: RoomActionSource };

/** Administrators see rooms that they are not in, and may enter them. */
export function useRoomAccess({ poolId, roomId, source }: Room) {
  const dispatch = useDispatch();
  const { ensureOnline } = useNetwork();
  const userId = useSelector(selectCurrentUserId);
  const isAdministrator = useSelector(selectCurrentUserAtLeastAdmin(poolId));
  const isMember = useSelector(RoomOrCardSelectors.selectIsUserMemberOfRoom(roomId));
  const isEveryoneRoom = useSelector(RoomOrCardSelectors.selectIsEveryoneRoom(roomId));
  const title = useSelector(RoomOrCardSelectors.selectRoomTitle(roomId)) ?? '';
  const joinRoom = () => {
    if (!userId) return;
    const platform = device.operatingSystem;
    trackEvent({ eventName: 'Join Room', room_id: roomId, room_name: title, platform, source });
    dispatch(changeRoomUsersRequest({ roomId, addedUserIds: [userId] }));
  };
  return { joinRoom: isAdministrator && !isMember && !isEveryoneRoom ? ensureOnline(joinRoom) : undefined };
}
