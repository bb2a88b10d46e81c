import { sharing } from 'platform/sharing';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { i18n } from 'shared/core/localisation';
import { formatAddress } from 'shared/core/runtime/helpers';
import { shareMessage } from './sharing';

/** What others have written into the address must not become a part of the link's own. */
const encode = (text: string) => encodeURIComponent(text).replaceAll('%2C', ',');

export function getGoogleMapsUrlFromCoords({ address, coords }: Geolocation): string {
  const place = address?.description || `${coords.latitude} ${coords.longitude}`;
  return `https://www.google.com/maps/search/?api=1&query=${encode(place)}`;
}

/** The ground from above, for bare coordinates. */
export const getGoogleLegacyMapsUrlFromCoords = ({ latitude, longitude }: Geolocation['coords']): string =>
  `https://maps.google.com/maps?t=k&q=loc:${latitude}+${longitude}`;

export async function shareGoogleMapsGeolocation(geolocation: Geolocation): Promise<void> {
  const url = getGoogleMapsUrlFromCoords(geolocation);
  const message = `${formatAddress(geolocation)}\n${url}`;
  await shareMessage({ message, url, title: i18n.t('sharingPosition') });
}

/** Also of a place with an address: other apps take them as they are. */
export const copyGeolocationToClipboard = ({ coords }: Geolocation): Promise<void> =>
  sharing.copyToClipboard(`${coords.latitude}, ${coords.longitude}`);
