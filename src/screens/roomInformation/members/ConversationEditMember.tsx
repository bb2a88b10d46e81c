import { useDispatch, useSelector } from 'react-redux';
import type { Room } from 'shared/core/domain/room';
import { GuardHooks } from 'shared/core/modules/actor';
import { changeRoomUsersRequest, selectRoom, selectRoomMemberIds, selectRoomPoolId } from 'shared/core/modules/room';
import { selectRoomSchema } from 'shared/core/modules/schema';
import { selectAllPoolUsers } from 'shared/core/modules/user';
import { withDependencyWrapper } from 'shared/uiKit';
import { useLatest } from 'shared/uiKit/hooks';
import { keepCovered, type ScreenRecord, useNavigationService, useRouteService } from 'src/navigation';
import { useLeaveWhenLost } from 'src/screens/conversation/useLeaveWhenLost';
import { InfosLoader } from '../InfosLoader';
import { EditMembersPanelContent } from './EditMembersPanelContent';

/** Sends who comes and who goes, by who is in the room when it's asked for. */
function useChangeRoomMembers({ id: roomId, members }: Room) {
  const dispatch = useDispatch();
  const latestMembers = useLatest(members);
  return (userIds: readonly string[]) => {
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

function EditMembersOfRoom({ room }: { room: Room }) {
  const navigationService = useNavigationService();
  return (
    <EditMembersPanelContent
      roomId={room.id}
      poolId={room.poolId}
      selectedUserIds={useSelector(selectRoomMemberIds(room.id))}
      availableUsers={useSelector(selectAllPoolUsers(room.poolId, true))}
      allowEdition={GuardHooks.use('Room.editMembers')}
      onSubmit={useChangeRoomMembers(room)}
      onClose={() => navigationService.goBack()}
    />
  );
}

const EditMembersOfKnownRoom = withDependencyWrapper<{ roomId: string }, { room: Room }>(
  EditMembersOfRoom,
  ({ roomId }) => {
    const room = useSelector(selectRoom(roomId));
    const schema = useSelector(selectRoomSchema(useSelector(selectRoomPoolId(roomId))));
    return room && schema && { room };
  },
  { Fallback: InfosLoader },
);

function EditMember() {
  const roomId = useRouteService<{ roomId: string }>().getParam('roomId', '');
  useLeaveWhenLost(roomId);
  return <EditMembersOfKnownRoom roomId={roomId} />;
}

/** Draws its own header, which counts who is chosen. */
export const ConversationEditMember: ScreenRecord = {
  Component: EditMember,
  NavigationOptions: { ...keepCovered, headerShown: false },
};
