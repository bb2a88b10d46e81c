export { type HapticKind, HapticService } from './hapticService';
export { notifications, OneSignalNotifications } from './oneSignalNotifications';
export { notificationsSaga } from './workflows';
