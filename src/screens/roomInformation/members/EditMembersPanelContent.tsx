/*
 * Draws the editor in which members of a pool are chosen for a room. The choice starts as who is
 * in the room, follows what others change there, and on submit goes through useConfirmedSelection
 * to the parent's onSubmit and onClose. Somebody without colleagues gets an invitation in place of
 * the list.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { InviteRoomMemberFlow } from 'shared/components/invitationDialog';
import { NoColleagues, type SelectableUser, SelectRoomMembers, useSelectableUsers } from 'shared/components/members';
import type { User } from 'shared/core/domain/user';
import { useTrackPage } from 'shared/core/modules/tracking';
import { selectArePoolUsersComing, selectCurrentUserId } from 'shared/core/modules/user';
import { ColorStyle, DefaultLayoutHeader, HeaderIconButton, HideWhenKeyboard } from 'shared/uiKit';
import { InfosLoader } from '../InfosLoader';
import { useConcurrentUserSelectionUpdate } from './useConcurrentUserSelectionUpdate';
import { useConfirmedSelection } from './useConfirmedSelection';

type EditMembersProps = {
  /**
   * Without it there is nothing to invite people to, so even somebody alone gets the list, and the
   * choice is submitted without a question about guests.
   */
  roomId?: string;
  poolId: string;
  /** Who is in the room. */
  selectedUserIds: readonly string[];
  /** The members of the pool whom the user may see. */
  availableUsers: Readonly<Record<string, User>>;
  /**
   * Counts as false when left out. Then the list's onSubmit merely closes the editor, and nothing
   * is sent.
   */
  allowEdition?: boolean;
  /** Given everybody who is to be in the room. */
  onSubmit: (userIds: readonly string[]) => void;
  onClose: () => void;
};

/** For somebody who has no colleagues yet. At first they may only be on their way. */
function Alone({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  const [isInviting, setInviting] = useState(false);
  // Comes after the state hooks because it can return early, and hooks must not be skipped between
  // renders.
  if (useSelector(selectArePoolUsersComing)) return <InfosLoader />;
  return (
    <>
      <NoColleagues actions={[{ text: t('createRoom.roomMembers.invite'), onPress: () => setInviting(true) }]} />
      <InviteRoomMemberFlow open={isInviting} onClose={() => setInviting(false)} roomId={roomId} source="room" />
    </>
  );
}

function EditMembers(props: EditMembersProps & { currentUserId: string }) {
  const { roomId, poolId, selectedUserIds, availableUsers, allowEdition = false, onClose, currentUserId } = props;
  const { t } = useTranslation();
  useTrackPage('EditRoomMembers', { identifier: roomId });
  const { preselectedUsers, hiddenUserIds, users } = useSelectableUsers({
    selectedUserIds,
    availableUsers,
    canViewAllUsers: allowEdition,
    currentUserId,
    poolId,
  });
  // The preselected users count only at the first render, as with each initial state. Later
  // changes have to come through the hook below: if a and b were in the room, the user has added c
  // and a colleague removes a, the choice becomes b and c.
  const [selectedUsers, setSelectedUsers] = useState<readonly SelectableUser[]>(preselectedUsers);
  useConcurrentUserSelectionUpdate({ preselectedUsers, setSelectedUsers });
  // Needs the hidden ids so that it can put them back into the submitted list. Whoever is missing
  // from that list counts as removed in EditMembersOfRoom, so members out of sight would otherwise
  // be thrown out.
  const submit = useConfirmedSelection({ ...props, preselectedUsers, hiddenUserIds, selectedUsers });
  // With 1 user or none there is nobody else to choose: the title has no count, and a known room
  // offers the invitation. From 2 on the title counts the choice.
  const isAlone = users.length <= 1;
  return (
    <View style={styles.panel}>
      <HideWhenKeyboard>
        <DefaultLayoutHeader
          headerTitle={isAlone ? t('members') : t('newTicketMembersTitle', { count: selectedUsers.length })}
          headerLeft={
            <HeaderIconButton
              id="ide2e-select-members-back"
              icon="chevron-left"
              accessibilityLabel={t('close')}
              onPress={onClose}
            />
          }
        />
      </HideWhenKeyboard>
      {isAlone && roomId ? (
        <Alone roomId={roomId} />
      ) : (
        <SelectRoomMembers
          poolId={poolId}
          roomId={roomId}
          currentUserId={currentUserId}
          users={users}
          selectedUsers={selectedUsers}
          setSelectedUsers={setSelectedUsers}
          allowEdition={allowEdition}
          freezeCurrentUser
          source="room"
          onSubmit={allowEdition ? submit : onClose}
        />
      )}
    </View>
  );
}

/** Lets people be taken into a room and out of it. What colleagues change meanwhile shows, and stays. */
export function EditMembersPanelContent(props: EditMembersProps) {
  // Nothing is drawn until the id is known. The hooks with the choice live in the inner component,
  // so they start with a real id.
  const currentUserId = useSelector(selectCurrentUserId);
  return currentUserId ? <EditMembers {...props} currentUserId={currentUserId} /> : null;
}

const styles = StyleSheet.create({ panel: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
