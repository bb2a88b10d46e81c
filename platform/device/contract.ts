export interface Device {
  readonly bundleId: string;
  readonly version: string;
  /** Of the phone; a browser draws the Android app. */
  readonly operatingSystem: 'android' | 'ios';
  /** Whether the phone app is drawn by a browser. */
  readonly isBrowser: boolean;
  /** Whether the phone is only drawn on a computer. */
  readonly isEmulator: boolean;
  /** Upper-case ISO code of the device's locale settings. */
  getCountry(): string;
  /** Preferred language tag, such as "fr-FR". */
  getLanguage(): string;
  getTimeZone(): string;
  /** ISO code of the SIM's carrier, "--" without one. */
  getCarrierCountryCode(): Promise<string>;
  randomUuid(): string;
  /** Host name by which this device reaches the machine that a local back end runs on. */
  readonly developmentHost: string;
}
