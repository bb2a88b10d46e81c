/*
 * Hands a place over to a map app through a `geo:` link, and records that navigation was started.
 */
import { links } from 'platform/links';
import { trackEvent } from 'shared/core/runtime/analytics';
import type { Coordinates } from 'shared/core/runtime/helpers';

/** Opens a map app of the phone on the place. */
export async function navigateToPosition({ latitude, longitude }: Coordinates): Promise<void> {
  try {
    // Latitude comes first in both pairs: 48.85 and 2.35 give `geo:48.85,2.35?q=48.85,2.35`.
    await links.open(`geo:${latitude},${longitude}?q=${latitude},${longitude}`);
  } catch (error) {
    // The error ends here, so callers can drop the promise.
    console.error('Itinerary ::', error instanceof Error ? error.message : error);
  }
}

export function openItinerary(coords: Coordinates, { roomId, source }: { roomId?: string; source: string }): void {
  trackEvent({ eventName: 'Start GPS Navigation', room_id: roomId, source });
  void navigateToPosition(coords);
}
