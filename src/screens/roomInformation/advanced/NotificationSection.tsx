/*
 * Shows a card that sums up how the room notifies the user, and a slide panel to change it. The
 * summary is worked out from two filters, the room's and the pool's, and the panel's own component
 * makes the changes. Nothing shows to somebody who has no filter to change.
 */
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { ActionCard } from 'shared/components/actionCard';
import { RoomNotificationPreferences, useRoomNotificationFilter } from 'shared/components/roomCard';
import { getNotificationDescription, RoomOrCardSelectors } from 'shared/core/modules/room';
import { selectUserPoolNotificationFilter } from 'shared/core/modules/userPool';
import { SlidePanel } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { useDisplayed } from './CompactActionGroup';

type NotificationSectionProps = {
  poolId: string;
  roomId: string;
  portalHostname: string;
  setDisplayed: () => void;
};

/** Which messages of the room may disturb the user. */
export function NotificationSection({ poolId, roomId, portalHostname, setDisplayed }: NotificationSectionProps) {
  const { t } = useTranslation();
  const [isOpen, open, close] = useBooleanState();
  const poolFilter = useSelector(selectUserPoolNotificationFilter(poolId));
  // A room without a filter of its own counts as 'inherit'. The description gets the pool's filter
  // as well, so it can tell what is inherited.
  const roomFilter = useSelector(RoomOrCardSelectors.selectRoomNotificationFilter(roomId)) ?? 'inherit';
  const { changeNotificationFilter } = useRoomNotificationFilter({ roomId, source: 'room_info_tab' });
  // The function isn't called here: that the hook offers one at all is the sign that the user may
  // choose.
  const isMember = changeNotificationFilter !== undefined;
  useDisplayed(isMember, setDisplayed);
  if (!isMember) return null;
  return (
    <>
      <ActionCard
        text={t('notifications.title')}
        iconName="bell-04"
        description={getNotificationDescription(t, roomFilter, poolFilter)}
        showBracket
        action={open}
      />
      <SlidePanel
        name="RoomNotificationPreferences"
        title={t('notifications.title')}
        open={isOpen}
        onClose={close}
        portalHostname={portalHostname}
      >
        <RoomNotificationPreferences poolId={poolId} roomId={roomId} source="room_info_tab" />
      </SlidePanel>
    </>
  );
}
