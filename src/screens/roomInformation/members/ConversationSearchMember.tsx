/*
 * A screen that lists the members of the room in its route, with a search field, and a header from
 * which they can be edited. The header and the body are separate components: each reads the roomId
 * from the route and the room from the store. The edit button leads to the route
 * ConversationEditMember for the same room.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { GuardHooks } from 'shared/core/modules/actor';
import { selectRoom, selectRoomTitle } from 'shared/core/modules/room';
import { trackEvent } from 'shared/core/runtime/analytics';
import { ColorStyle, HeaderIconButton } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { keepCovered, ScreenHeader, type ScreenRecord, useNavigationService, useRouteService } from 'src/navigation';
import { useLeaveWhenLost } from 'src/screens/conversation/useLeaveWhenLost';
import { InfosLoader } from '../InfosLoader';
import { MembersWithSearch } from './Members';
import { useRoomMembers } from './useRoomMembers';

const useRoomId = () => useRouteService<{ roomId: string }>().getParam('roomId', '');

/** Everybody is in the room of everybody: there is nothing to edit. */
function EditMembersButton({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  const room = useSelector(selectRoom(roomId));
  const title = useSelector(selectRoomTitle(roomId)) ?? '';
  const mayEditMembers = GuardHooks.use('Room.editMembers');
  // Stands below the hooks, since React needs them in the same order at each render. Until the
  // room is in the store its type is unknown, so the button stays away then too.
  if (!room || room.type === 'everyone' || !mayEditMembers) return null;
  const editMembers = () => {
    const eventName = 'View Room Edit Members';
    trackEvent({ eventName, room_id: roomId, room_name: title, source: 'room_info_sheet' });
    navigationService.navigate('ConversationEditMember', { roomId });
  };
  return (
    <HeaderIconButton id="ide2e-members-edit" icon="edit-05" accessibilityLabel={t('edit')} onPress={editMembers} />
  );
}

/**
 * A component of its own, because reading the route takes a hook, which may only run while a
 * component renders.
 */
const SearchMemberHeader = () => (
  <ScreenHeader titleKey="members" headerRight={<EditMembersButton roomId={useRoomId()} />} />
);

/** Who is in the room. The conversation below keeps the list up to date. */
function SearchMember() {
  const roomId = useRoomId();
  useLeaveWhenLost(roomId);
  const { bottom } = useSafeAreaInsets();
  const room = useSelector(selectRoom(roomId));
  // An empty list has two meanings, told apart below by the room's own members. With no room yet,
  // or with a room of 3 members and 0 rows, the loader shows. With a room of 0 members the list
  // shows, and says that there are no results.
  const members = useRoomMembers({ roomId });
  // The room and its members arrive one after the other.
  const isLoading = members.length === 0 && (!room || Object.keys(room.members).length > 0);
  return (
    <View style={[styles.screen, { paddingBottom: bottom }]}>
      {isLoading ? <InfosLoader /> : <MembersWithSearch items={members} />}
    </View>
  );
}

export const ConversationSearchMember: ScreenRecord = {
  Component: SearchMember,
  NavigationOptions: { ...keepCovered, header: () => <SearchMemberHeader /> },
};

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
