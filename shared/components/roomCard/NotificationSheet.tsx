import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { NotificationPreferences } from 'shared/components/notificationPreferences';
import type { NotificationFilter } from 'shared/core/domain/room';
import { RoomActions, RoomOrCardSelectors } from 'shared/core/modules/room';
import { selectUserPoolNotificationFilter } from 'shared/core/modules/userPool';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Sheet } from 'shared/uiKit';
import type { RoomActionSource } from './useArchive';

type Room = { poolId: string; roomId: string; source: RoomActionSource };

/** Which messages of a room may disturb the user. There is nothing to choose for who isn't in it. */
function RoomNotificationPreferences({ poolId, roomId, source, onChanged }: Room & { onChanged: () => void }) {
  const dispatch = useDispatch();
  const poolFilter = useSelector(selectUserPoolNotificationFilter(poolId));
  const roomFilter = useSelector(RoomOrCardSelectors.selectRoomNotificationFilter(roomId));
  const isMember = useSelector(RoomOrCardSelectors.selectIsUserMemberOfRoom(roomId));
  const title = useSelector(RoomOrCardSelectors.selectRoomTitle(roomId)) ?? '';
  const change = (notificationFilter: NotificationFilter) => {
    const eventName = 'Edit Conversation Notifications Settings';
    trackEvent({ eventName, notification_setting: notificationFilter, room_id: roomId, room_name: title, source });
    dispatch(RoomActions.changeNotificationFilter({ roomId, notificationFilter }));
    onChanged();
  };
  if (!isMember) return null;
  return (
    <NotificationPreferences type="room" poolNotificationFilter={poolFilter} option={roomFilter} onChange={change} />
  );
}

const sheet = Sheet({ native: 'bottom', web: 'popup' });

function NotificationSettings({ onClose, ...room }: Room & { onClose: () => void }) {
  const { t } = useTranslation();
  return (
    <sheet.Paper>
      <sheet.Header onClose={onClose}>{t('notifications.preferences')}</sheet.Header>
      <sheet.Content noPadding>
        <RoomNotificationPreferences {...room} onChanged={onClose} />
      </sheet.Content>
    </sheet.Paper>
  );
}

export const NotificationSheet = sheet.create(() => NotificationSettings);
