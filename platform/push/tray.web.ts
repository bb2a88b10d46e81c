/*
 * Shows, clears and watches the browser's notifications. Showing and clearing both wait for the
 * service worker's registration and do nothing where there is none. Permission changes come from
 * the browser's own event, so no earlier state is kept for comparison.
 */
import { getServiceWorker } from '../internal/browser/serviceWorker';
import type { PushNotification, PushService } from './contract';

/** Notifications belong to the service worker: a browser on a phone takes them from nobody else. */
async function getRegistration(): Promise<ServiceWorkerRegistration | undefined> {
  // `ready` stays pending for as long as no worker is active, so a page without one must be turned
  // away first.
  return (await getServiceWorker()) && navigator.serviceWorker.ready;
}

export const openTray = async (): Promise<void> => {};

export async function showInTray({ id, title, text, data }: PushNotification): Promise<void> {
  if (typeof Notification === 'undefined' || Notification.permission !== 'granted') return;
  const registration = await getRegistration();
  // The id as tag makes a repeated notification replace the one on display.
  await registration?.showNotification(title, { body: text, data, tag: id, icon: '/icon.svg' });
}

export const clearTray: PushService['clearNotifications'] = async (isObsolete = () => true) => {
  const registration = await getRegistration();
  for (const notification of (await registration?.getNotifications()) ?? []) {
    if (isObsolete(notification.data ?? {})) notification.close();
  }
};

export function onPermissionChange(listener: (isGranted: boolean) => void): () => void {
  let status: PermissionStatus | undefined;
  // The query may answer after the caller has unsubscribed; this flag then keeps the listener from
  // being attached with nobody left to remove it.
  let isStopped = false;
  const report = () => listener(status?.state === 'granted');
  navigator.permissions?.query({ name: 'notifications' }).then((found) => {
    if (isStopped) return;
    status = found;
    status.addEventListener('change', report);
  });
  return () => {
    isStopped = true;
    status?.removeEventListener('change', report);
  };
}

/** A browser has no token of its own for remote notifications. */
export const onDeviceToken = (_listener: (token: string) => void) => () => {};
