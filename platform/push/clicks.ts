import type { NotificationResponse } from 'expo-notifications';
// The package as a whole registers for remote notifications as soon as it loads, which Expo's own app forbids.
import {
  addNotificationResponseReceivedListener,
  getLastNotificationResponse,
} from 'expo-notifications/build/NotificationsEmitter';
import { storage } from '../storage';
import type { PushPayload } from './contract';

const payloadOf = ({ notification }: NotificationResponse): PushPayload => notification.request.content.data ?? {};

const HANDED_OVER_KEY = 'startingClick';

/** Android tells of it again when the app comes back after its process ended, whoever uses the phone by then. */
async function isNew({ notification }: NotificationResponse): Promise<boolean> {
  const { identifier } = notification.request;
  try {
    if ((await storage.getItem<string>(HANDED_OVER_KEY)) === identifier) return false;
    await storage.setItem(HANDED_OVER_KEY, identifier);
  } catch (error) {
    console.error('Cannot tell whether a click is an old one', error);
  }
  return true;
}

async function readStartingClick(): Promise<PushPayload | undefined> {
  const response = getLastNotificationResponse();
  return response && (await isNew(response)) ? payloadOf(response) : undefined;
}

let startingClick: Promise<PushPayload | undefined> | undefined;

/** The click that started the app: it came before anybody could listen. */
export function getStartingClick(): Promise<PushPayload | undefined> {
  startingClick ??= readStartingClick();
  return startingClick;
}

export function onTrayClick(listener: (payload: PushPayload | undefined) => void): () => void {
  const subscription = addNotificationResponseReceivedListener((response) => listener(payloadOf(response)));
  return () => subscription.remove();
}
