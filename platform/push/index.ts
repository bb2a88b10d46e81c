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

export const push: PushService = {
  initialise: () => openTray(),
  async login(userId) {
    if (registration?.userId === userId) return;
    registration?.end();
    const end = followTogether('/outside/push', {
      headers: createHeaders,
      onValue: (value) => receive(value as PushNotification),
    });
    registration = { userId, end };
  },
  async logout() {
    registration?.end();
    registration = undefined;
  },
  setLanguage(newLanguage) {
    language = newLanguage;
  },
  clearNotifications: () => clearTray(),
  onForegroundNotification: (listener) => foregroundListeners.add(listener),
  onClick(listener) {
    const startingClick = getStartingClick();
    if (startingClick) listener(startingClick);
    return onTrayClick(listener);
  },
  onPermissionChange: (listener) => onPermissionChange(listener),
  onDeviceToken: (listener) => onDeviceToken(listener),
};
