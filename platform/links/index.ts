import { addEventListener, getInitialURL, openURL } from 'expo-linking';
import { device } from '../device';
import { redirectAddress } from '../identity/providerPage';
import type { Links } from './contract';
import { createLinks } from './createLinks';

export type * from './contract';

/** Opens the app when another one shares something with it. What that was, nobody learns from the link. */
const shareAddress = `${device.bundleId}://expo-sharing`;

/** The return from a provider's sign-in page carries a token, which is the business of the sign-in alone. */
const isForApp = (url: string | null): url is string =>
  url !== null && !url.startsWith(redirectAddress) && !url.startsWith(shareAddress);

export const links: Links = createLinks({
  async getInitial() {
    const url = await getInitialURL();
    return isForApp(url) ? url : null;
  },
  listen(listener) {
    const subscription = addEventListener('url', ({ url }) => {
      if (isForApp(url)) listener(url);
    });
    return () => subscription.remove();
  },
  async open(url) {
    await openURL(url);
  },
  async download(url) {
    await openURL(url);
  },
});
