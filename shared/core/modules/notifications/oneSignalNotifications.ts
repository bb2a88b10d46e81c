import { push } from 'platform/push';
import type { PushPayload } from 'platform/push/contract';
import { getEnvironment } from '../../runtime/environment';
import { Permissions, permissions } from '../../runtime/permissions';

type NotificationListener = (payload: PushPayload | undefined, show: () => void, cancel: () => void) => void;

/** The way to the push notification service. Listeners are removed with the function that adding them returns. */
export class OneSignalNotifications {
  private initialization?: Promise<void>;

  ensureInitialized(): Promise<void> {
    this.initialization ??= push.initialise(getEnvironment().ONESIGNAL.APP_ID);
    return this.initialization;
  }

  async login(userId: string): Promise<void> {
    await this.ensureInitialized();
    await push.login(userId);
  }

  async logout(): Promise<void> {
    await this.ensureInitialized();
    await push.logout();
  }

  setLanguage(language: string): void {
    push.setLanguage(language);
  }

  /** A notification that arrives while the app is open waits until the listener shows or cancels it. */
  addNotificationListener(listener: NotificationListener): () => void {
    return push.onForegroundNotification(listener);
  }

  addNotificationClickListener(listener: (payload: PushPayload | undefined) => void): () => void {
    return push.onClick(listener);
  }

  /** Also tells the present state, a moment later. */
  addPermissionChangeListener(listener: (isGranted: boolean) => void): () => void {
    const remove = push.onPermissionChange(listener);
    let isRemoved = false;
    setTimeout(async () => {
      try {
        const status = await permissions.statusOf('notification');
        if (!isRemoved) listener(Permissions.convertStatusToBoolean(status));
      } catch (error) {
        console.error('Cannot read the permission for notifications', error);
      }
    }, 0);
    return () => {
      isRemoved = true;
      remove();
    };
  }
}

export const notifications = new OneSignalNotifications();
