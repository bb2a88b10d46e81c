/*
 * Shows the provider's page in an authentication session of the system, which ends when the page
 * leads to the app's own scheme.
 */
import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto';
import { openAuthSessionAsync } from 'expo-web-browser';
import { device } from '../device';
import { IdentityError } from './identityError';

export const redirectAddress = `${device.bundleId}://signed-in`;

export const sha256 = (text: string) => digestStringAsync(CryptoDigestAlgorithm.SHA256, text);

/** Resolves to the address that the provider sends the user back to. */
export async function openProviderPage(address: () => Promise<string>): Promise<string> {
  const result = await openAuthSessionAsync(await address(), redirectAddress);
  // Every other outcome, such as closing the page, is reported as `cancelled`.
  if (result.type === 'success') return result.url;
  throw new IdentityError('cancelled', "The provider's page was left.");
}
