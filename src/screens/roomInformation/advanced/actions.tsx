/*
 * Holds the one-tap actions of a room: visibility, pinning, archiving, and joining or leaving.
 * They share one pattern: hooks find out whether the action is open to the user, useDisplayed
 * tells the group, and the component returns null or a CompactAction. The hooks must all stay
 * above the early return, or their order would change between renders.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { useArchive, useRoomAccess, useRoomPinning } from 'shared/components/roomCard';
import type { Room } from 'shared/core/domain/room';
import { useNetwork } from 'shared/core/modules/networkGate';
import { selectIsCurrentUserRoomMember, selectRoomIsExternal, updateRoomVisibility } from 'shared/core/modules/room';
import { selectCurrentUserAtLeastStandard, selectCurrentUserIsSuperadmin } from 'shared/core/modules/user';
import { navigationService } from 'src/navigation';
import { CompactAction, useDisplayed } from './CompactActionGroup';

/**
 * It's a dependency of the effect in useDisplayed, so it should keep its identity between renders,
 * as the memoized setters of DetailsAdvancedSections do.
 */
type SectionProps = { room: Room; setDisplayed: () => void };

/** Opens a private room to the colleagues or, where guests are in it, to the administrators alone. */
export function VisibilitySwitch({ room, setDisplayed }: SectionProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { ensureOnline } = useNetwork();
  const { id: roomId, poolId, type } = room;
  const hasGuests = useSelector(selectRoomIsExternal(roomId));
  const isSuperadmin = useSelector(selectCurrentUserIsSuperadmin);
  const isMember = useSelector(selectIsCurrentUserRoomMember(roomId));
  const isColleague = useSelector(selectCurrentUserAtLeastStandard(poolId));
  // A superadmin sees the switch without being in the room. Others have to be members and at least
  // standard users of the pool, so a member below that doesn't see it. For a room of type
  // 'everyone' nobody does.
  const isShown = type !== 'everyone' && (isSuperadmin || (isMember && isColleague));
  useDisplayed(isShown, setDisplayed);
  if (!isShown) return null;
  const isPrivate = room.visibility === 'private';
  // The value to set when a private room is opened. Both 'administrator' and 'pool' count as not
  // private: a room with guests goes from 'private' to 'administrator', and the next change takes
  // it back to 'private'.
  const opened = hasGuests ? 'administrator' : 'pool';
  const askForChange = () =>
    newConfirmationAlert({
      title: t(isPrivate ? 'turnTicketPublicAlertTitle' : 'turnTicketPrivateAlertTitle'),
      message: t(isPrivate ? 'turnTicketPublicAlertMessage' : 'turnTicketPrivateAlertMessage'),
      style: 'default',
      onConfirm: () => void dispatch(updateRoomVisibility({ roomId, visibility: isPrivate ? opened : 'private' })),
    });
  // The network check wraps the question, not the answer, so it comes before the alert and not
  // after the user has confirmed.
  return (
    <CompactAction
      id="room-details-visibility-switch"
      text={t(isPrivate ? 'makePublic' : 'makePrivate')}
      icon={isPrivate ? 'lock-unlocked-01' : 'lock-01'}
      onPress={ensureOnline(askForChange)}
    />
  );
}

export function PinningSection({ roomId, setDisplayed }: { roomId: string; setDisplayed: () => void }) {
  const { t } = useTranslation();
  // The label for screen readers is given separately below, because CompactAction would otherwise
  // take the visible text for it.
  const { isPinnable, isPinned, pin, unpin } = useRoomPinning(roomId);
  useDisplayed(isPinnable, setDisplayed);
  if (!isPinnable) return null;
  return (
    <CompactAction
      text={t(isPinned ? 'roomPinning.unpinRoom' : 'roomPinning.pinRoom')}
      accessibilityLabel={t(isPinned ? 'roomPinning.unpin' : 'roomPinning.pin')}
      icon="pin-02"
      onPress={isPinned ? unpin : pin}
    />
  );
}

export function ArchiveSection({ room, setDisplayed }: SectionProps) {
  const { t } = useTranslation();
  const { isArchived, archive, unarchive } = useArchive(room.id, 'room_info_tab');
  // Only the function that fits the present state counts. If the hook doesn't offer that one, the
  // action is hidden.
  const change = isArchived ? unarchive : archive;
  useDisplayed(change !== undefined, setDisplayed);
  if (!change) return null;
  // The same word is a translation key and an icon name, so it can't be renamed for one of them
  // alone.
  const name = isArchived ? 'unarchive' : 'archive';
  return <CompactAction id="room-details-archive-room" text={t(name)} icon={name} onPress={change} />;
}

/** Whoever leaves has nothing more to do here. */
export function JoinLeaveSection({ room: { id: roomId, poolId }, setDisplayed }: SectionProps) {
  const { t } = useTranslation();
  const { leaveRoom, joinRoom } = useRoomAccess({
    poolId,
    roomId,
    source: 'room_info_tab',
    onLeaveConfirm: () => navigationService.navigate('Home'),
  });
  useDisplayed(Boolean(leaveRoom ?? joinRoom), setDisplayed);
  // Leaving is tested first, in the same order as in the line for useDisplayed: if both functions
  // were given, only leaving would show.
  if (leaveRoom) {
    return (
      <CompactAction
        id="room-details-leave-room"
        destructive
        text={t('leaveConversation')}
        icon="log-out-02"
        onPress={leaveRoom}
      />
    );
  }
  if (!joinRoom) return null;
  return (
    <CompactAction id="room-details-join-room" text={t('enterConversation')} icon="log-in-02" onPress={joinRoom} />
  );
}
