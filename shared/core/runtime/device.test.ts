/*
 * Checks how the carrier's answer becomes a country and how the development host gets into a URL,
 * with the platform modules mocked. Jest lifts the mock calls above the imports, so the tested
 * modules already load with the mocks.
 */
import { device } from 'platform/device';
import { getCarrierCountry } from './device';
import { getAppEngineApiBaseUrl } from './environment';

jest.mock('platform/device', () => ({
  device: { developmentHost: 'workshop', getCountry: () => 'FR', getCarrierCountryCode: jest.fn() },
}));
jest.mock('platform/environment', () => ({
  // biome-ignore lint/suspicious/noTemplateCurlyInString: the deployment's record holds this very text.
  environment: { APP_ENGINE_API_BASE_URL: 'http://${LOCALHOST}:4400/${LOCALHOST}' },
}));

// "--" means there is no SIM, so the locale's FR is taken. A rejected call resolves to undefined
// instead of failing the caller.
test.each([
  ['de', 'DE'],
  ['--', 'FR'],
  [new Error('no telephony'), undefined],
])('the carrier answers %s: the country is %s', async (answer, expected) => {
  jest.mocked(device.getCarrierCountryCode).mockImplementation(async () => {
    if (answer instanceof Error) throw answer;
    return answer;
  });
  await expect(getCarrierCountry()).resolves.toBe(expected);
});

test('the development machine is named as the device reaches it', () => {
  // biome-ignore lint/suspicious/noTemplateCurlyInString: only the first placeholder counts.
  expect(getAppEngineApiBaseUrl()).toBe('http://workshop:4400/${LOCALHOST}');
});
