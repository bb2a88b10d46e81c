import { device } from 'platform/device';

const NO_CARRIER = '--';

export const getBundleId = () => device.bundleId;

/** The scheme of links into the app. */
export const getAppDeepLinkIdentifier = () => `${device.bundleId}://`;

/** The protocol under which other apps hand over shared content. */
export const getShareProtocol = () => `share.${device.bundleId}`;

export const getCurrentVersion = () => device.version;

export const getDeviceCountry = () => device.getCountry();

export const getDeviceTimeZone = () => device.getTimeZone();

/** Upper-case ISO code of the SIM's country, or the locale's without a SIM. Nothing when the phone doesn't tell. */
export async function getCarrierCountry(): Promise<string | undefined> {
  try {
    const code = await device.getCarrierCountryCode();
    return code === NO_CARRIER ? device.getCountry() : code.toUpperCase();
  } catch {
    return undefined;
  }
}

export const uuid = () => device.randomUuid();

/** A phone app has no page title and no old browser to be careful with. */
export const setDocumentTitle = (_title: string): void => {};
export const isIE = () => false;
