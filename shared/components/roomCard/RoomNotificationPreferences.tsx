/*
 * Connects the generic choice of notifications to one room. The pool's filter and the room's own
 * come from the store and go down to the choice, and what the user picks goes back through
 * useRoomNotificationFilter.
 */
import { useSelector } from 'react-redux';
import { NotificationPreferences } from 'shared/components/notificationPreferences';
import { RoomOrCardSelectors } from 'shared/core/modules/room';
import { selectUserPoolNotificationFilter } from 'shared/core/modules/userPool';
import type { RoomActionSource } from './useArchive';
import { useRoomNotificationFilter } from './useRoomNotificationFilter';

export type RoomNotificationPreferencesProps = {
  poolId: string;
  roomId: string;
  source: RoomActionSource;
  /**
   * Called right after the change has been handed over, without waiting for its outcome.
   */
  onChanged?: () => void;
};

/** Which messages of a room may disturb the user. There is nothing to choose for who isn't in it. */
export function RoomNotificationPreferences({ poolId, roomId, source, onChanged }: RoomNotificationPreferencesProps) {
  // The selectors run before the early return below, since hooks must be called in the same order
  // on each render.
  const poolFilter = useSelector(selectUserPoolNotificationFilter(poolId));
  const roomFilter = useSelector(RoomOrCardSelectors.selectRoomNotificationFilter(roomId));
  const { changeNotificationFilter } = useRoomNotificationFilter({ roomId, source });
  // The missing function is the sign that this user can't choose, so no separate check of
  // membership is needed here.
  if (!changeNotificationFilter) return null;
  return (
    <NotificationPreferences
      type="room"
      poolNotificationFilter={poolFilter}
      option={roomFilter}
      onChange={(chosen) => {
        changeNotificationFilter(chosen);
        onChanged?.();
      }}
    />
  );
}
