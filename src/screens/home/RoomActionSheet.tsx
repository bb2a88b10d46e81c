import { useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { NotificationSheet, useRoomCardActions } from 'shared/components/roomCard';
import { type RoomCard, RoomCardActions, selectRoomCard } from 'shared/core/modules/roomCard';
import { LegacyActionSheet } from 'shared/uiKit';
import { useLatest } from 'shared/uiKit/hooks';

type RoomActionSheetProps = {
  poolId: string;
  /** The one that was pressed long. Without it the sheet is closed. */
  roomCard: RoomCard | undefined;
  onClose: () => void;
};

/** The card as it is by now. A colleague may delete the room meanwhile: then there is nothing left to do to it. */
function useCurrentCard({ roomCard: pressed, onClose }: RoomActionSheetProps): RoomCard | undefined {
  const dispatch = useDispatch();
  const roomId = pressed?.roomId;
  useEffect(() => {
    if (!roomId) return;
    dispatch(RoomCardActions.subscribeToRoomMemberCard({ roomId }));
    return () => void dispatch(RoomCardActions.unsubscribeFromRoomMemberCard({ roomId }));
  }, [dispatch, roomId]);
  const roomCard = useSelector(selectRoomCard(roomId));
  const isGone = roomId !== undefined && !roomCard;
  const close = useLatest(onClose);
  useEffect(() => {
    if (isGone) close.current();
  }, [isGone, close]);
  return roomCard;
}

/** What can be done to a room, below the list. */
export function RoomActionSheet(props: RoomActionSheetProps) {
  const { poolId, onClose } = props;
  const { t } = useTranslation();
  const roomCard = useCurrentCard(props);
  // The sheet keeps its options while it goes away.
  const shown = useRef(roomCard);
  if (roomCard) shown.current = roomCard;
  const notifications = NotificationSheet.use({ poolId, source: 'room_list' });
  const items = useRoomCardActions({
    roomCard: shown.current,
    openNotificationsSheet: (roomId) => notifications.open({ roomId }),
  });
  return (
    <>
      <LegacyActionSheet
        open={roomCard !== undefined}
        onClose={onClose}
        title={t('actions')}
        options={items.map(({ icon, label, onClick }) => ({ icon, label, onPress: onClick }))}
      />
      {notifications.element}
    </>
  );
}
