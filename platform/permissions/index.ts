// The package as a whole registers for remote notifications as soon as it loads, which Expo's own app forbids.
import { getPermissionsAsync, requestPermissionsAsync } from 'expo-notifications/build/NotificationPermissions';
// biome-ignore lint/correctness/useReactNativePlatformComponents: the phones that the app is made for are all Android.
import { Linking, type Permission, PermissionsAndroid, Platform } from 'react-native';
import type { DevicePermissions, PermissionStatus, PermissionType } from './contract';

export type * from './contract';

const { PERMISSIONS, RESULTS } = PermissionsAndroid;

const systemVersion = Number(Platform.Version);

function getPhotoLibraryPermissions(): readonly [Permission, ...Permission[]] {
  if (systemVersion >= 33) return [PERMISSIONS.READ_MEDIA_IMAGES, PERMISSIONS.READ_MEDIA_VIDEO];
  if (systemVersion >= 30) return [PERMISSIONS.READ_EXTERNAL_STORAGE];
  // Before Android 11, an app had to be allowed to add a photo.
  return [PERMISSIONS.WRITE_EXTERNAL_STORAGE, PERMISSIONS.READ_EXTERNAL_STORAGE];
}

/** The first one decides; the others are asked for along with it. */
const androidPermissions: Readonly<
  Record<Exclude<PermissionType, 'notification'>, readonly [Permission, ...Permission[]]>
> = {
  camera: [PERMISSIONS.CAMERA],
  audio_recording: [PERMISSIONS.RECORD_AUDIO],
  location: [PERMISSIONS.ACCESS_FINE_LOCATION, PERMISSIONS.ACCESS_COARSE_LOCATION],
  photo_library: getPhotoLibraryPermissions(),
  read_contacts: [PERMISSIONS.READ_CONTACTS],
};

/** What the user gives instead of the whole: some of the pictures, roughly where the phone is. */
const limitedForms: Partial<Record<PermissionType, Permission>> = {
  location: PERMISSIONS.ACCESS_COARSE_LOCATION,
  ...(systemVersion >= 34 && { photo_library: PERMISSIONS.READ_MEDIA_VISUAL_USER_SELECTED }),
};

/** Android says that it won't ask again only when it is asked. */
const blocked = new Set<PermissionType>();

function toNotificationStatus({ granted, canAskAgain }: { granted: boolean; canAskAgain: boolean }): PermissionStatus {
  return granted ? 'granted' : canAskAgain ? 'denied' : 'blocked';
}

async function statusOf(type: PermissionType): Promise<PermissionStatus> {
  if (type === 'notification') return toNotificationStatus(await getPermissionsAsync());
  if (await PermissionsAndroid.check(androidPermissions[type][0])) return 'granted';
  const limited = limitedForms[type];
  if (limited && (await PermissionsAndroid.check(limited))) return 'limited';
  return blocked.has(type) ? 'blocked' : 'denied';
}

export const devicePermissions: DevicePermissions = {
  statusOf,
  async request(type) {
    if (type === 'notification') return toNotificationStatus(await requestPermissionsAsync());
    const wanted = androidPermissions[type];
    const answers = await PermissionsAndroid.requestMultiple([...wanted]);
    if (answers[wanted[0]] === RESULTS.NEVER_ASK_AGAIN) blocked.add(type);
    else blocked.delete(type);
    return statusOf(type);
  },
  async openSettings() {
    await Linking.openSettings();
    return true;
  },
};
