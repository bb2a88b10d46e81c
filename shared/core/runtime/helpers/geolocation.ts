import i18n from 'i18next';

export type Coordinates = { latitude: number; longitude: number };

type Place = { coords?: Partial<Coordinates> | null; address?: { description?: string } | null };

export const hasGeolocation = <Geolocation extends Place>(
  geolocation: Geolocation | null | undefined,
): geolocation is Geolocation & { coords: Coordinates } =>
  typeof geolocation?.coords?.latitude === 'number' && typeof geolocation.coords.longitude === 'number';

/** How a place is shown: its address, else its coordinates, else a text that says there is neither. */
export function formatAddress(geolocation: Place | null | undefined, fallback = true): string {
  if (geolocation?.address?.description) return geolocation.address.description;
  if (geolocation?.coords) return `${geolocation.coords.latitude}, ${geolocation.coords.longitude}`;
  return fallback ? i18n.t('addressNotRecognized') : '';
}
