/*
 * Connects the editor of members to the store for one room. Selectors supply who is in the room
 * and who could be, and the editor hands back everybody who is to be in it. That full list becomes
 * one request with those added and those removed. The same editor serves a whole screen or, by
 * EditMembersPanel, a sliding panel.
 */
import { useDispatch, useSelector } from 'react-redux';
import type { Room } from 'shared/core/domain/room';
import { GuardHooks } from 'shared/core/modules/actor';
import { changeRoomUsersRequest, selectRoomMemberIds } from 'shared/core/modules/room';
import { selectAllPoolUsers } from 'shared/core/modules/user';
import { SlidePanel } from 'shared/uiKit';
import { useLatest } from 'shared/uiKit/hooks';
import { EditMembersPanelContent } from './EditMembersPanelContent';

/** Sends who comes and who goes, by who is in the room when it's asked for. */
function useChangeRoomMembers({ id: roomId, members }: Room) {
  const dispatch = useDispatch();
  const latestMembers = useLatest(members);
  return (userIds: readonly string[]) => {
    // Read at the call and not at the render, as a confirmation may lie between the two. With a
    // and b in the room and b and c given, c is added and a is removed.
    const before = latestMembers.current;
    dispatch(
      changeRoomUsersRequest({
        roomId,
        addedUserIds: userIds.filter((userId) => !(userId in before)),
        removedUserIds: Object.keys(before).filter((userId) => !userIds.includes(userId)),
      }),
    );
  };
}

type EditMembersOfRoomProps = { room: Room; onClose: () => void };

export const EditMembersOfRoom = ({ room, onClose }: EditMembersOfRoomProps) => (
  <EditMembersPanelContent
    roomId={room.id}
    poolId={room.poolId}
    selectedUserIds={useSelector(selectRoomMemberIds(room.id))}
    availableUsers={useSelector(selectAllPoolUsers(room.poolId, true))}
    allowEdition={GuardHooks.use('Room.editMembers')}
    onSubmit={useChangeRoomMembers(room)}
    onClose={onClose}
  />
);

type EditMembersPanelProps = EditMembersOfRoomProps & { portalHostname: string; isVisible: boolean };

export const EditMembersPanel = ({ room, portalHostname, isVisible, onClose }: EditMembersPanelProps) => (
  <SlidePanel name="RoomEditMembers" portalHostname={portalHostname} open={isVisible} onClose={onClose}>
    <EditMembersOfRoom room={room} onClose={onClose} />
  </SlidePanel>
);
