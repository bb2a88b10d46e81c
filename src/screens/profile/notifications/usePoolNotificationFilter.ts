/*
 * Gives back a function that tracks a new notification filter for a pool and then dispatches it to
 * the store.
 */
import { useDispatch } from 'react-redux';
import type { NotificationFilter } from 'shared/core/domain/room';
import { UserPoolActions } from 'shared/core/modules/userPool';
import { trackEvent } from 'shared/core/runtime/analytics';

/** `source` says where in the app the person is. */
export function usePoolNotificationFilter({ poolId, source }: { poolId: string; source: string }) {
  const dispatch = useDispatch();
  const changeNotificationFilter = (value: NotificationFilter) => {
    // Without a pool there is nothing to change. Returning ahead of both calls keeps the tracking
    // in step with the actual changes.
    if (!poolId) return;
    trackEvent({ eventName: 'Edit General Notification Settings', notification_setting: value, source });
    dispatch(UserPoolActions.changeNotificationFilter({ poolId, notificationFilter: value }));
  };
  return { changeNotificationFilter };
}
