/*
 * A screen for changing who is in the room that the route names. A wrapper looks the room up in
 * the store and hands it to the editor, with InfosLoader as the fallback. Closing the editor goes
 * back one step in the navigation.
 */
import { useSelector } from 'react-redux';
import type { Room } from 'shared/core/domain/room';
import { selectRoom, selectRoomPoolId } from 'shared/core/modules/room';
import { selectRoomSchema } from 'shared/core/modules/schema';
import { withDependencyWrapper } from 'shared/uiKit';
import { keepCovered, type ScreenRecord, useNavigationService, useRouteService } from 'src/navigation';
import { useLeaveWhenLost } from 'src/screens/conversation/useLeaveWhenLost';
import { InfosLoader } from '../InfosLoader';
import { EditMembersOfRoom } from './EditMembersOfRoom';

function EditMembers({ room }: { room: Room }) {
  const navigationService = useNavigationService();
  return <EditMembersOfRoom room={room} onClose={() => navigationService.goBack()} />;
}

const EditMembersOfKnownRoom = withDependencyWrapper<{ roomId: string }, { room: Room }>(
  EditMembers,
  ({ roomId }) => {
    const room = useSelector(selectRoom(roomId));
    // The schema is waited for but not handed on: the result counts as complete only with both,
    // and carries just the room. The id of the pool is read first, since the schema is selected by
    // it.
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
