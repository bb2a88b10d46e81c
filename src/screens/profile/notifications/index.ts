export { NotificationPreferences } from 'shared/components/notificationPreferences';
export { NotificationPanel } from './NotificationPanel';
export { usePoolNotificationFilter } from './usePoolNotificationFilter';
