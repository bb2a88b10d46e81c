export { NotificationPreferences } from './NotificationPreferences';
export { useSubscribedToUserPool } from './useSubscribedToUserPool';
