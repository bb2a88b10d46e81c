export type PermissionType =
  'camera' | 'audio_recording' | 'location' | 'notification' | 'photo_library' | 'read_contacts';
export type PermissionStatus = 'unavailable' | 'blocked' | 'denied' | 'limited' | 'granted';

export interface DevicePermissions {
  statusOf(type: PermissionType): Promise<PermissionStatus>;
  request(type: PermissionType): Promise<PermissionStatus>;
  /**
   * Leads to the system settings, the only place where a blocked permission can be given. Answers whether it could: people
   * open those of a browser themselves.
   */
  openSettings(): Promise<boolean>;
  /**
   * Calls when the user has changed one beside the app, until the answer is called. Only browsers allow that: a phone's
   * settings hide the app.
   */
  subscribe?(listener: () => void): () => void;
}
