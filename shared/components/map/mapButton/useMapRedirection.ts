import { useCallback } from 'react';
import { navigationService } from 'shared/core/runtime/navigationService';
import type { MapContext } from './types';

/** Opens a map over the current screen. A second touch while it comes in doesn't open another. */
export function useMapRedirection({ context }: { context: MapContext }) {
  const toggleMap = useCallback(() => {
    if (navigationService.getLocation() !== 'Map') navigationService.navigate('Map', { context, push: true });
  }, [context]);
  return { toggleMap };
}
