import { Accuracy, watchPositionAsync } from 'expo-location';
import type { DeviceLocation } from './contract';

export type * from './contract';

const UPDATE_INTERVAL_MS = 10_000;

export const deviceLocation: DeviceLocation = {
  async watch(onPosition, onError) {
    const { remove } = await watchPositionAsync(
      {
        accuracy: Accuracy.High,
        timeInterval: UPDATE_INTERVAL_MS,
        distanceInterval: 0,
        mayShowUserSettingsDialog: true,
      },
      onPosition,
      onError,
    );
    return remove;
  },
};
