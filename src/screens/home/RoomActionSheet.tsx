import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { NotificationSheet, useRoomCardActions } from 'shared/components/roomCard';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { LegacyActionSheet } from 'shared/uiKit';

type RoomActionSheetProps = {
  poolId: string;
  /** The one that was pressed long. Without it the sheet is closed. */
  roomCard: RoomCard | undefined;
  onClose: () => void;
};

/** What can be done to a room, below the list. */
export function RoomActionSheet({ poolId, roomCard, onClose }: RoomActionSheetProps) {
  const { t } = useTranslation();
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
