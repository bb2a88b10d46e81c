import { links } from 'platform/links';
import { i18n } from 'shared/core/localisation';
import { trackEvent } from 'shared/core/runtime/analytics';
import type { Coordinates } from 'shared/core/runtime/helpers';
import { showAlertHere } from 'shared/core/runtime/showAlertHere';

/** Opens a map app of the phone on the place. */
export async function navigateToPosition({ latitude, longitude }: Coordinates): Promise<void> {
  try {
    await links.open(`geo:${latitude},${longitude}?q=${latitude},${longitude}`);
  } catch (error) {
    console.error('Itinerary ::', error instanceof Error ? error.message : error);
    showAlertHere({ title: i18n.t('noMapAppsOnDevice'), buttons: [{ text: i18n.t('close'), style: 'cancel' }] });
  }
}

/** From where in the app somebody is led to a place. */
export type PlaceContext = { source: string; roomId?: string; mediaId?: string };

export function openItinerary(coords: Coordinates, { roomId, source }: PlaceContext): void {
  trackEvent({ eventName: 'Start GPS Navigation', room_id: roomId, source });
  void navigateToPosition(coords);
}
