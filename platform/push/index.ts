import { AppState } from 'react-native';
import { identity } from '../identity';
import { followTogether } from '../internal/followTogether';
import { createListeners } from '../internal/listeners';
import { getStartingClick, onTrayClick } from './clicks';
import type { PushNotification, PushPayload, PushService } from './contract';
import { clearTray, onDeviceToken, onPermissionChange, openTray, showInTray } from './tray';

export type * from './contract';

const foregroundListeners = createListeners<[payload: PushPayload | undefined, show: () => void, cancel: () => void]>();
let language: string | undefined;
let registration: { userId: string; end(): void } | undefined;

function receive(notification: PushNotification): void {
  let isDecided = false;
  const decide = (isShown: boolean) => () => {
    if (isShown && !isDecided) void showInTray(notification);
    isDecided = true;
  };
  if (AppState.currentState === 'active' && foregroundListeners.size > 0) {
    foregroundListeners.notify(notification.data, decide(true), decide(false));
  } else {
    decide(true)();
  }
}

async function createHeaders(): Promise<Record<string, string> | undefined> {
  const token = await identity.getToken();
  return token ? { Authorization: `Bearer ${token}`, ...(language && { 'Accept-Language': language }) } : undefined;
}

/** News may still have been on its way when the back end was last heard of. */
const DELIVERY_TIME_MS = 60_000;

/** Takes in the user's notifications, each once, also those that were sent into a connection that had died. */
function followNotifications(): () => void {
  let heardAt: number | undefined;
  const receivedIds = new Set<string>();
  return followTogether('/outside/push', {
    async headers() {
      const headers = await createHeaders();
      if (!headers || heardAt === undefined) return headers;
      return { ...headers, 'X-Missed-Milliseconds': String(Date.now() - heardAt + DELIVERY_TIME_MS) };
    },
    onOpen() {
      heardAt = Date.now();
    },
    onValue(value) {
      const notification = value as PushNotification;
      heardAt = Date.now();
      if (receivedIds.has(notification.id)) return;
      receivedIds.add(notification.id);
      receive(notification);
    },
  });
}

export const push: PushService = {
  initialise: () => openTray(),
  async login(userId) {
    if (registration?.userId === userId) return;
    registration?.end();
    registration = { userId, end: followNotifications() };
  },
  async logout() {
    registration?.end();
    registration = undefined;
  },
  setLanguage(newLanguage) {
    language = newLanguage;
  },
  clearNotifications: (isObsolete) => clearTray(isObsolete),
  onForegroundNotification: (listener) => foregroundListeners.add(listener),
  onClick(listener) {
    void getStartingClick().then((startingClick) => startingClick && listener(startingClick));
    return onTrayClick(listener);
  },
  onPermissionChange: (listener) => onPermissionChange(listener),
  onDeviceToken: (listener) => onDeviceToken(listener),
};
