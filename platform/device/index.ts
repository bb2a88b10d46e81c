import { applicationId, nativeApplicationVersion } from 'expo-application';
import { getIsoCountryCodeAsync } from 'expo-cellular';
import Constants from 'expo-constants';
import { randomUUID } from 'expo-crypto';
import { isDevice } from 'expo-device';
import { getCalendars, getLocales } from 'expo-localization';
import { Platform } from 'react-native';
import { expo } from '../../app.json';
import type { Device } from './contract';

export type { Device } from './contract';

/** How the Android emulator calls the machine that it runs on. */
const emulatorHost = '10.0.2.2';

export const device: Device = {
  bundleId: applicationId ?? expo.android.package,
  version: nativeApplicationVersion ?? expo.version,
  operatingSystem: Platform.OS === 'ios' ? 'ios' : 'android',
  isBrowser: false,
  isEmulator: !isDevice,
  getCountry: () => (getLocales()[0].regionCode ?? 'FR').toUpperCase(),
  getLanguage: () => getLocales()[0].languageTag,
  getTimeZone: () => getCalendars()[0].timeZone ?? 'UTC',
  // Android's code is empty without a SIM.
  getCarrierCountryCode: async () => (await getIsoCountryCodeAsync()) || '--',
  randomUuid: randomUUID,
  // A real phone that runs the app from the development server finds the back end beside that.
  developmentHost: Constants.expoConfig?.hostUri?.split(':')[0] || emulatorHost,
};
