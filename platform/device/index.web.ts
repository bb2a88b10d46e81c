/*
 * Describes a browser that plays the Android app, with the app's name and version from its
 * settings and the locale from the browser.
 */
import { expo } from '../../app.json';
import type { Device } from './contract';

export type { Device } from './contract';

/** `crypto.randomUUID` is missing on pages that came without encryption from another machine. */
function randomUuid(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  const hexadecimal = Array.from(bytes, (byte, index) => {
    // Marks the bytes as a random UUID of version 4: 0xff becomes 0x4f at index 6 and 0xbf at
    // index 8.
    const marked = index === 6 ? (byte & 0x0f) | 0x40 : index === 8 ? (byte & 0x3f) | 0x80 : byte;
    return marked.toString(16).padStart(2, '0');
  }).join('');
  return hexadecimal.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}

export const device: Device = {
  bundleId: expo.android.package,
  version: expo.version,
  operatingSystem: 'android',
  isBrowser: true,
  isEmulator: false,
  // A language without a region gets its likeliest one: "en" gives "US".
  getCountry: () => new Intl.Locale(navigator.language).maximize().region ?? 'FR',
  getLanguage: () => navigator.language,
  getTimeZone: () => Intl.DateTimeFormat().resolvedOptions().timeZone,
  getCarrierCountryCode: async () => '--',
  randomUuid,
  developmentHost: location.hostname,
};
