import type { NotificationResponse } from 'expo-notifications';
// The package as a whole registers for remote notifications as soon as it loads, which Expo's own app forbids.
import {
  addNotificationResponseReceivedListener,
  getLastNotificationResponse,
} from 'expo-notifications/build/NotificationsEmitter';
import type { PushPayload } from './contract';

const payloadOf = ({ notification }: NotificationResponse): PushPayload => notification.request.content.data ?? {};

/** The click that started the app: it came before anybody could listen. */
export function getStartingClick(): PushPayload | undefined {
  const response = getLastNotificationResponse();
  return response ? payloadOf(response) : undefined;
}

export function onTrayClick(listener: (payload: PushPayload | undefined) => void): () => void {
  const subscription = addNotificationResponseReceivedListener((response) => listener(payloadOf(response)));
  return () => subscription.remove();
}
