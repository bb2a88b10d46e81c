/*
 * Lets the maker of a new room choose its members from the pool, or invite somebody while there is
 * nobody to choose. The outer component holds the layout back until the current user's id is known
 * and, for a user who seems alone, until no more pool users are coming. The layout then takes its
 * first selection once and notes later changes in the context of the begun room. Submitting
 * dispatches the selection and opens the next step without waiting for a result.
 */
import { use, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { InviteRoomMemberFlow } from 'shared/components/invitationDialog';
import { NoColleagues, SelectRoomMembers, useSelectableUsers } from 'shared/components/members';
import { changeRoomUsersRequest } from 'shared/core/modules/room';
import { selectAllPoolUsers, selectArePoolUsersComing, selectCurrentUserId } from 'shared/core/modules/user';
import { Preloader } from 'shared/uiKit';
import { BegunRoomContext } from './begunRoom';
import { StepLayout } from './StepLayout';
import { CreateRoomPanelEnum } from './steps';

const source = 'room_creation';

type AloneProps = {
  roomId: string;
  isInviting: boolean;
  setInviting: (isInviting: boolean) => void;
  onInvited: () => void;
  onLater: () => void;
};

/** For somebody who has no colleagues yet. */
function Alone({ roomId, isInviting, setInviting, onInvited, onLater }: AloneProps) {
  const { t } = useTranslation();
  return (
    <>
      <NoColleagues
        actions={[
          { text: t('createRoom.roomMembers.invite'), onPress: () => setInviting(true) },
          { text: t('createRoom.roomMembers.later'), onPress: onLater },
        ]}
      />
      <InviteRoomMemberFlow
        open={isInviting}
        roomId={roomId}
        source={source}
        inviteType="internal"
        onClose={() => {
          // The layout passes addMembers as onInvited, so closing the flow submits the current
          // selection and goes on.
          setInviting(false);
          onInvited();
        }}
      />
    </>
  );
}

type LayoutProps = { roomId: string; poolId: string; onMembersAdded: () => void };

function RoomMembersLayout({ roomId, poolId, onMembersAdded, currentUserId }: LayoutProps & { currentUserId: string }) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { begun, note } = use(BegunRoomContext);
  // State without a setter keeps the preselection of the first render: the ids noted earlier, or
  // else the current user alone. An empty noted list stays empty, since ?? replaces only null and
  // undefined.
  const [selectedUserIds] = useState(begun.userIds ?? [currentUserId]);
  const availableUsers = useSelector(selectAllPoolUsers(poolId, true));
  const { users, preselectedUsers } = useSelectableUsers({
    selectedUserIds,
    availableUsers,
    canViewAllUsers: true,
    currentUserId,
    poolId,
  });
  const [selectedUsers, setSelectedUsers] = useState<typeof users>(preselectedUsers);
  const [isInviting, setInviting] = useState(false);
  const addMembers = () => {
    // Sends the whole current selection, including preselected users who are still in it.
    dispatch(changeRoomUsersRequest({ roomId, addedUserIds: selectedUsers.map(({ id }) => id) }));
    onMembersAdded();
  };
  // Whoever is inviting goes on when the first colleague has come.
  if (users.length <= 1 || isInviting) {
    // With one user there is nobody to choose. When an invitation brings the count to 2,
    // isInviting still keeps this branch, so the open flow isn't unmounted halfway.
    return (
      <Alone
        roomId={roomId}
        isInviting={isInviting}
        setInviting={setInviting}
        onInvited={addMembers}
        onLater={onMembersAdded}
      />
    );
  }
  return (
    <View testID="ide2e-create-room-members" style={styles.fill}>
      <SelectRoomMembers
        poolId={poolId}
        roomId={roomId}
        currentUserId={currentUserId}
        users={users}
        selectedUsers={selectedUsers}
        setSelectedUsers={(selection) => {
          setSelectedUsers([...selection]);
          // Ids are enough, as the first selection is rebuilt from them on return.
          note({ userIds: selection.map(({ id }) => id) });
        }}
        allowEdition
        freezeCurrentUser
        source={source}
        buttonLabel={t('createRoom.roomMembers.next')}
        onSubmit={addMembers}
      />
    </View>
  );
}

/** Who joins the new room. */
export function RoomMembers({ onClose, ...layout }: LayoutProps & { onClose: () => void }) {
  const { t } = useTranslation();
  const currentUserId = useSelector(selectCurrentUserId);
  // Nobody is alone only because their colleagues are still on their way.
  const isAlone = Object.keys(useSelector(selectAllPoolUsers(layout.poolId, true))).length <= 1;
  // With two users known, the list is shown even if more are coming; with one or none, the
  // preloader stays until the selector turns false.
  const areColleaguesComing = useSelector(selectArePoolUsersComing) && isAlone;
  return (
    <StepLayout title={t('createRoom.roomMembers.title')} onClose={onClose} step={CreateRoomPanelEnum.MEMBERS}>
      {areColleaguesComing && <Preloader absoluteFill transparent />}
      {currentUserId && !areColleaguesComing && <RoomMembersLayout {...layout} currentUserId={currentUserId} />}
    </StepLayout>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
