import { useEffect } from 'react';
import { geolocationService } from 'shared/core/positionWatcher';
import { PermissionSignalContext, useSafeContext, useSignalValue } from '../state';

const log = (error: unknown) => console.error('Cannot follow the position', error);

/** Follows the position while the camera is open, also beneath the media sender: captures know where they were taken. */
export function useWatchGeolocationWithinCamera(): void {
  const isAllowed = useSignalValue(useSafeContext(PermissionSignalContext).hasLocationPermission);
  useEffect(() => {
    if (!isAllowed) return;
    geolocationService.watchGeolocation().catch(log);
    return () => void geolocationService.unwatchGeolocation().catch(log);
  }, [isAllowed]);
}
