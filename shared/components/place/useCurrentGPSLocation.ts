import { useEffect, useState } from 'react';
import { usePermissionRequester } from 'shared/components/permissionRequester';
import { geolocationService } from 'shared/core/positionWatcher';
import type { Coordinates } from 'shared/core/runtime/helpers';
import { Permissions } from 'shared/core/runtime/permissions';
import { wait } from 'shared/core/runtime/sagaHelpers';

export type CurrentGPSLocation = {
  /** Whether the phone has been asked. */
  fetched: boolean;
  coordinates?: Coordinates;
};

/** How often a phone that has not found itself yet is asked again. */
const ASK_AGAIN_MS = 1000;

export const hasCurrentGPSLocation = (location?: CurrentGPSLocation): boolean => location?.fetched === true;

/**
 * Asks once where the phone is, and for the permission to know. Nobody waits long for the answer: `fetched` comes
 * without coordinates then, and those follow if the phone still finds them while the screen is there.
 */
export function useCurrentGPSLocation(): CurrentGPSLocation {
  const [location, setLocation] = useState<CurrentGPSLocation>({ fetched: false });
  const requestPermission = usePermissionRequester();

  // biome-ignore lint/correctness/useExhaustiveDependencies: the phone is asked once while the screen is there
  useEffect(() => {
    let isShown = true;
    let isWatching = false;
    const tell = (coordinates?: Coordinates | null) => {
      if (isShown) setLocation({ fetched: true, coordinates: coordinates ?? undefined });
    };

    async function locate(): Promise<void> {
      const status = await requestPermission('location', 'map-edit-location');
      if (!isShown || !Permissions.convertStatusToBoolean(status)) return tell();
      isWatching = true;
      await geolocationService.watchGeolocation();
      let position = await geolocationService.getWatchedPosition();
      tell(position);
      while (!position && isShown) {
        await wait(ASK_AGAIN_MS);
        position = await geolocationService.getWatchedPosition(0);
        if (position) tell(position);
      }
    }
    locate().catch((error) => {
      console.error('Cannot find the current position', error);
      tell();
    });

    return () => {
      isShown = false;
      if (isWatching) geolocationService.unwatchGeolocation().catch(console.error);
    };
  }, []);
  return location;
}
