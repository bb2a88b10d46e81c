// Each part by itself: the package as a whole registers for remote notifications, which Expo's own app forbids.
import { dismissAllNotificationsAsync } from 'expo-notifications/build/dismissAllNotificationsAsync';
import { dismissNotificationAsync } from 'expo-notifications/build/dismissNotificationAsync';
import { getDevicePushTokenAsync } from 'expo-notifications/build/getDevicePushTokenAsync';
import { getPresentedNotificationsAsync } from 'expo-notifications/build/getPresentedNotificationsAsync';
import { AndroidImportance } from 'expo-notifications/build/NotificationChannelManager.types';
import { setNotificationHandler } from 'expo-notifications/build/NotificationsHandler';
import { scheduleNotificationAsync } from 'expo-notifications/build/scheduleNotificationAsync';
import { setNotificationChannelAsync } from 'expo-notifications/build/setNotificationChannelAsync';
import { addPushTokenListener } from 'expo-notifications/build/TokenEmitter';
import type { DevicePushToken } from 'expo-notifications/build/Tokens.types';
import { AppState } from 'react-native';
import { createListeners } from '../internal/listeners';
import { devicePermissions } from '../permissions';
import type { PushNotification, PushService } from './contract';

/**
 * openTray creates the channel under this id and showInTray names it in each trigger, so the two
 * must keep agreeing.
 */
const channelId = 'messages';
const deviceTokenListeners = createListeners<[string]>();

/**
 * Resolves once the channel stands. The device's registration goes on by itself, so a phone that
 * is slow to get its token, or gets none, doesn't hold up whoever waits for this.
 */
export async function openTray(): Promise<void> {
  setNotificationHandler({
    // The app has decided before it hands a notification over.
    handleNotification: async () => ({
      shouldShowBanner: true,
      shouldShowList: true,
      shouldPlaySound: true,
      shouldSetBadge: false,
    }),
  });
  await setNotificationChannelAsync(channelId, { name: 'Zelfor', importance: AndroidImportance.HIGH });
  void registerDevice();
}

/** Only phones that the maker's own push service knows have a token for it. */
async function registerDevice(): Promise<void> {
  const report = ({ data }: DevicePushToken) => deviceTokenListeners.notify(String(data));
  try {
    // Listening comes before asking, so a token that is replaced while the request is under way is
    // still reported.
    addPushTokenListener(report);
    report(await getDevicePushTokenAsync());
  } catch {}
}

/**
 * A trigger with nothing but a channel shows the notification at once. The server's id becomes the
 * identifier, by which clearTray can later dismiss this one alone.
 */
export async function showInTray({ id, title, text, data = {} }: PushNotification): Promise<void> {
  await scheduleNotificationAsync({ identifier: id, content: { title, body: text, data }, trigger: { channelId } });
}

/**
 * Without a test the whole tray is emptied in one call. With one, each notification still on
 * display is judged by its payload, and one without data counts as an empty record.
 */
export const clearTray: PushService['clearNotifications'] = async (isObsolete) => {
  if (!isObsolete) return dismissAllNotificationsAsync();
  for (const { request } of await getPresentedNotificationsAsync()) {
    if (isObsolete(request.content.data ?? {})) await dismissNotificationAsync(request.identifier);
  }
};

/** The phone does not tell. But the permission changes only while another window than the app's is in front. */
export function onPermissionChange(listener: (isGranted: boolean) => void): () => void {
  // Undefined until the first check has answered, which therefore only sets the starting point.
  // From then on, granted, denied, denied calls the listener once, with false.
  let last: boolean | undefined;
  const check = async () => {
    const isGranted = (await devicePermissions.statusOf('notification')) === 'granted';
    if (last !== undefined && last !== isGranted) listener(isGranted);
    last = isGranted;
  };
  // Without this early check, the first return to the app would have nothing to compare with, and
  // a change made just before it would go unreported.
  void check();
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'active') void check();
  });
  return () => subscription.remove();
}

export const onDeviceToken = (listener: (token: string) => void): (() => void) => deviceTokenListeners.add(listener);
