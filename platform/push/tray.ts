import {
  AndroidImportance,
  addPushTokenListener,
  dismissAllNotificationsAsync,
  getDevicePushTokenAsync,
  scheduleNotificationAsync,
  setNotificationChannelAsync,
  setNotificationHandler,
} from 'expo-notifications';
import { AppState } from 'react-native';
import { createListeners } from '../internal/listeners';
import { devicePermissions } from '../permissions';
import type { PushNotification } from './contract';

const channelId = 'messages';
const deviceTokenListeners = createListeners<[string]>();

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
  addPushTokenListener(({ data }) => deviceTokenListeners.notify(String(data)));
  // Only phones that are registered with the maker's own push service have a token.
  getDevicePushTokenAsync().then(
    ({ data }) => deviceTokenListeners.notify(String(data)),
    () => {},
  );
}

export async function showInTray({ id, title, text, data = {} }: PushNotification): Promise<void> {
  await scheduleNotificationAsync({ identifier: id, content: { title, body: text, data }, trigger: { channelId } });
}

export const clearTray = (): Promise<void> => dismissAllNotificationsAsync();

/** The phone does not tell. But the permission changes only while another window than the app's is in front. */
export function onPermissionChange(listener: (isGranted: boolean) => void): () => void {
  let last: boolean | undefined;
  const check = async () => {
    const isGranted = (await devicePermissions.statusOf('notification')) === 'granted';
    if (last !== undefined && last !== isGranted) listener(isGranted);
    last = isGranted;
  };
  void check();
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'active') void check();
  });
  return () => subscription.remove();
}

export const onDeviceToken = (listener: (token: string) => void): (() => void) => deviceTokenListeners.add(listener);
