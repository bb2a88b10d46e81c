import { useEffect, useState } from 'react';
import { getCarrierCountry, getDeviceCountry } from 'shared/core/runtime/device';
import { countries } from './countries';

/** Where the phone doesn't say where it is from. */
const DEFAULT_DIAL_CODE = '+33';

const countryCodeMap = new Map(countries.map((country) => [country.code, country]));
/** Of countries that share a code the last one counts. */
const dialCodeMap = new Map(countries.map((country) => [country.dial_code, country]));
const countryCodeItems = countries.map(({ code, name, dial_code, emoji }) => ({
  identifier: code,
  label: `${emoji} ${name} (${dial_code})`,
}));

/** For lists of countries, and to find one by its code or by its calling code. */
export const useCountryCodes = () => ({ countryCodeItems, countryCodeMap, dialCodeMap });

async function findDeviceDialCode(): Promise<string> {
  const country =
    countryCodeMap.get((await getCarrierCountry()) ?? '') ?? countryCodeMap.get(getDeviceCountry().toUpperCase());
  return country?.dial_code ?? DEFAULT_DIAL_CODE;
}

let deviceDialCode: Promise<string> | undefined;

/** The calling code that the owner of this phone most likely has. */
export function getDeviceDialCode(): Promise<string> {
  deviceDialCode ??= findDeviceDialCode();
  return deviceDialCode;
}

/** A calling code that starts as the phone's own: a blank until that is known. */
export function useDeviceDialCode() {
  const [dialCode, setDialCode] = useState(' ');
  useEffect(() => {
    getDeviceDialCode().then(setDialCode, console.error);
  }, []);
  return [dialCode, setDialCode] as const;
}

/** Nothing until the phone has answered. */
export function useCarrierCountry(): string | undefined {
  const [country, setCountry] = useState<string>();
  useEffect(() => {
    getCarrierCountry().then(setCountry, console.error);
  }, []);
  return country;
}
