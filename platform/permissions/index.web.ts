import type { DevicePermissions, PermissionStatus, PermissionType } from './contract';

export type * from './contract';

/** Names of the browser's own permissions. Pictures need none: the user hands over each one in a dialog. */
const browserPermissions: Partial<Record<PermissionType, PermissionName>> = {
  camera: 'camera',
  audio_recording: 'microphone',
  location: 'geolocation',
  notification: 'notifications',
};

/** "prompt": the browser will ask when the app does. */
const statuses = { granted: 'granted', prompt: 'denied', denied: 'blocked' } as const;

async function statusOf(type: PermissionType): Promise<PermissionStatus> {
  if (type === 'photo_library') return 'granted';
  const name = browserPermissions[type];
  if (!name || !navigator.permissions) return 'unavailable';
  try {
    return statuses[(await navigator.permissions.query({ name })).state];
  } catch {
    return 'unavailable';
  }
}

async function openDevice(constraints: MediaStreamConstraints): Promise<void> {
  const stream = await navigator.mediaDevices.getUserMedia(constraints);
  for (const track of stream.getTracks()) track.stop();
}

/** A browser asks its question only when the thing itself is used. */
const questions: Partial<Record<PermissionType, () => Promise<unknown>>> = {
  camera: () => openDevice({ video: true }),
  audio_recording: () => openDevice({ audio: true }),
  location: () => new Promise((resolve, reject) => navigator.geolocation.getCurrentPosition(resolve, reject)),
  notification: () => Notification.requestPermission(),
};

export const devicePermissions: DevicePermissions = {
  statusOf,
  async request(type) {
    try {
      await questions[type]?.();
    } catch (error) {
      if (error instanceof DOMException && error.name === 'NotFoundError') return 'unavailable';
    }
    return statusOf(type);
  },
  /** A page can't open the browser's settings: they are behind the sign beside the address. */
  async openSettings() {},
};
