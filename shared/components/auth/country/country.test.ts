import { type CountryCode, getCountryCallingCode, isSupportedCountry } from 'libphonenumber-js';
import { countries } from './countries';

const mockDevice = { getCountry: () => '', getCarrierCountryCode: async () => '--' };
jest.mock('platform/device', () => ({ device: mockDevice }));

test('every calling code is the one that the country has', () => {
  const wrong = countries.filter(
    ({ code, dial_code }) =>
      isSupportedCountry(code) && dial_code.split(' ')[0] !== `+${getCountryCallingCode(code as CountryCode)}`,
  );
  // What the Vatican has on paper; its phones are Italian ones.
  expect(wrong.map(({ code }) => code)).toEqual(['VA']);
  expect(countries.find(({ code }) => code === 'FR')?.emoji).toBe('🇫🇷');
});

test.each([
  ['be', 'GB', '+32'],
  ['--', 'GB', '+44'],
  ['zz', 'CH', '+41'],
  ['--', 'AQ', '+33'],
])('a phone with the carrier "%s" and the region %s starts with %s', async (carrier, region, dialCode) => {
  Object.assign(mockDevice, { getCountry: () => region, getCarrierCountryCode: async () => carrier });
  jest.resetModules();
  const { getDeviceDialCode } = jest.requireActual<typeof import('./countryCodes')>('./countryCodes');
  await expect(getDeviceDialCode()).resolves.toBe(dialCode);
});
