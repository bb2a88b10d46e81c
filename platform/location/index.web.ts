import type { DeviceLocation } from './contract';

export type * from './contract';

export const deviceLocation: DeviceLocation = {
  async watch(onPosition, onError) {
    const id = navigator.geolocation.watchPosition(onPosition, onError, { enableHighAccuracy: true });
    return () => navigator.geolocation.clearWatch(id);
  },
};
