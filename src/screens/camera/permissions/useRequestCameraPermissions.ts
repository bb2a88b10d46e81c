/*
 * Fills the three permission signals that the camera screen shares. Each time the screen gains
 * focus, the camera is asked for, the microphone's status is merely read, and the location comes
 * last. A listener reads the camera's status again when a permission is requested.
 */
import { batch } from '@preact/signals-core';
import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { usePermissionRequester } from 'shared/components/permissionRequester';
import { Permissions, permissions } from 'shared/core/runtime/permissions';
import { useLatest } from 'shared/uiKit/hooks';
import { PermissionSignalContext, useSafeContext } from '../state';

const { convertStatusToBoolean } = Permissions;

/**
 * Asks for what pictures need, each time the screen comes to the front: people change their mind in the phone's settings.
 * The microphone can wait for the first film.
 */
export function useRequestCameraPermissions(): void {
  const isFocused = useIsFocused();
  const { hasCameraPermission, hasAudioRecordingPermission, hasLocationPermission } =
    useSafeContext(PermissionSignalContext);
  const request = usePermissionRequester();
  const check = useLatest(async () => {
    const camera = await permissions.request('camera');
    const microphone = await permissions.statusOf('audio_recording');
    // Both are written in one go, so nobody who follows the two runs in between with one new and
    // one old value.
    batch(() => {
      hasCameraPermission.value = convertStatusToBoolean(camera);
      hasAudioRecordingPermission.value = convertStatusToBoolean(microphone);
    });
    // The camera and the microphone are already known by now: however long the user ponders over
    // the location, they don't wait. Only "denied" leads to a question, any other status is
    // converted as it is.
    const location = await permissions.statusOf('location');
    hasLocationPermission.value = convertStatusToBoolean(
      location === 'denied' ? await request('location', 'camera-enable-location') : location,
    );
  });
  useEffect(
    () =>
      permissions.addOnPermissionRequestListener(async () => {
        hasCameraPermission.value = convertStatusToBoolean(await permissions.statusOf('camera'));
      }),
    [hasCameraPermission],
  );
  useEffect(() => {
    if (isFocused) check.current().catch((error) => console.error("Cannot check the camera's permissions", error));
  }, [isFocused, check]);
}
