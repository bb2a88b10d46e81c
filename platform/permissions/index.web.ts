import { createListeners } from '../internal/listeners';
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

const changes = createListeners();
/** The browser forgets to tell of a change when nobody holds the status. */
const followed = new Map<PermissionName, globalThis.PermissionStatus>();

/** What there has to be before a permission means anything. */
const neededDevices: Partial<Record<PermissionType, MediaDeviceKind>> = {
  camera: 'videoinput',
  audio_recording: 'audioinput',
};

async function hasDevice(wanted: MediaDeviceKind): Promise<boolean> {
  // Missing on pages that came without encryption from another machine.
  const devices = (await navigator.mediaDevices?.enumerateDevices()) ?? [];
  return devices.some(({ kind }) => kind === wanted);
}

/** Not every browser keeps a yes: it says that it would ask again, and doesn't while the page is open. */
const agreed = new Set<PermissionType>();

async function statusOf(type: PermissionType): Promise<PermissionStatus> {
  if (type === 'photo_library') return 'granted';
  const neededDevice = neededDevices[type];
  if (neededDevice && !(await hasDevice(neededDevice))) return 'unavailable';
  const name = browserPermissions[type];
  if (!name || !navigator.permissions) return 'unavailable';
  try {
    const status = await navigator.permissions.query({ name });
    status.onchange = () => {
      agreed.delete(type);
      changes.notify();
    };
    followed.set(name, status);
    return status.state === 'prompt' && agreed.has(type) ? 'granted' : statuses[status.state];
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
    const status = await statusOf(type);
    // Only an open question is worth the time that it takes to open a camera.
    if (status !== 'denied') return status;
    try {
      await questions[type]?.();
      if (neededDevices[type]) agreed.add(type);
    } catch {
      // The answer was no. The status knows whether for good.
    }
    return statusOf(type);
  },
  /** A page can't open the browser's settings: they are behind the sign beside the address. */
  openSettings: async () => false,
  subscribe: changes.add,
};
