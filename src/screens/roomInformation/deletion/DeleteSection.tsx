/*
 * Offers the deletion of a room to those who may do it. DeleteSection decides and tells the group,
 * and DeleteRoomButton opens the sheet that asks for confirmation.
 */
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { Room } from 'shared/core/domain/room';
import { selectRoomTitle } from 'shared/core/modules/room';
import { selectCurrentUserAccountOwner } from 'shared/core/modules/user';
import { CompactAction, useDisplayed } from '../advanced/CompactActionGroup';
import { DeleteRoomSheet } from './DeleteRoomSheet';

/**
 * Being a component of its own, it reads the title and prepares the sheet only where deletion is
 * offered. The element has to be rendered along with the action, as the sheet appears through it.
 */
export function DeleteRoomButton({ room: { id: roomId } }: { room: Room }) {
  const { t } = useTranslation();
  const roomName = useSelector(selectRoomTitle(roomId)) ?? '';
  const { open, element } = DeleteRoomSheet.use({ roomId, roomName });
  return (
    <>
      <CompactAction
        id="room-details-delete-room"
        destructive
        text={t('deleteRoom.card')}
        icon="trash-03"
        onPress={open}
      />
      {element}
    </>
  );
}

/** Only owners of a workspace delete what is in it, and never the room of everybody. */
export function DeleteSection({ room, setDisplayed }: { room: Room; setDisplayed: () => void }) {
  const isOwner = useSelector(selectCurrentUserAccountOwner(room.poolId));
  const isShown = isOwner && room.type !== 'everyone';
  useDisplayed(isShown, setDisplayed);
  return isShown ? <DeleteRoomButton room={room} /> : null;
}
