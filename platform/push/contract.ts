/**
 * Additional data of a notification: a flat record. Its `link` names the place in the app that a click leads to, such
 * as "conversations/abc"; it opens like any other link into the app.
 */
export type PushPayload = Readonly<Record<string, unknown>>;

/** A notification as it arrives on the device. */
export type PushNotification = { id: string; title: string; text: string; data?: PushPayload };

export interface PushService {
  initialise(appId: string): Promise<void>;
  login(userId: string): Promise<void>;
  logout(): Promise<void>;
  setLanguage(language: string): void;
  /** Takes notifications of the app out of the device's tray: every one, or those that have nothing more to say. */
  clearNotifications(isObsolete?: (payload: PushPayload) => boolean): Promise<void>;
  /** A notification that arrives in the foreground waits until `show` or `cancel` was called. */
  onForegroundNotification(
    listener: (payload: PushPayload | undefined, show: () => void, cancel: () => void) => void,
  ): () => void;
  onClick(listener: (payload: PushPayload | undefined) => void): () => void;
  onPermissionChange(listener: (isGranted: boolean) => void): () => void;
  /** The device's own token for remote notifications, reported on every registration. */
  onDeviceToken(listener: (token: string) => void): () => void;
}
