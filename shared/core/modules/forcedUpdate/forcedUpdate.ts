import { alerts } from 'platform/alerts';
import { device } from 'platform/device';
import { links } from 'platform/links';
import { Api } from '../../backend/api';
import { i18n, i18nReady } from '../../localisation/i18n';
import { VERSION_VERBOSE } from '../../runtime/buildSwitches';
import { getCurrentVersion } from '../../runtime/device';
import { versionCompare } from '../../runtime/versionCompare';

/** Whether the back end no longer serves this version. Nobody is kept out because that could not be found out. */
export async function shouldForceUpdate(): Promise<boolean> {
  const platform = device.operatingSystem;
  const version = getCurrentVersion();
  try {
    const { versionLimitIos, versionLimitAndroid } = await Api.getLimitVersion({ platform, version });
    const limit = platform === 'ios' ? versionLimitIos : versionLimitAndroid;
    if (VERSION_VERBOSE) console.log('shouldForceUpdate', { platform, limit, version });
    return limit !== undefined && versionCompare(version, limit) === -1;
  } catch (error) {
    console.error('shouldForceUpdate', error);
    return false;
  }
}

/** Opens the app's page in the store, or else on the web. */
export async function goToStore(): Promise<void> {
  const [storeKey, browserKey] =
    device.operatingSystem === 'ios' ? ['urlIosStore', 'urlIosBrowser'] : ['urlAndroidStore', 'urlAndroidBrowser'];
  try {
    await links.open(i18n.t(storeKey));
  } catch (error) {
    console.error('Impossible to open url', error);
    await links.open(i18n.t(browserKey));
  }
}

let endEarlierAlert = () => {};

export async function displayUpdateAlert(): Promise<void> {
  if (!(await shouldForceUpdate())) return;
  console.log("You need to upgrade, it's compulsory");
  await i18nReady;
  // Somebody may have left it open while they were away.
  endEarlierAlert();
  endEarlierAlert = alerts.show({
    title: i18n.t('forceUpdateAlertTitle'),
    message: i18n.t('forceUpdateAlertBody'),
    buttons: [
      { text: i18n.t('forceUpdateButton'), style: 'cancel', onPress: () => void goToStore().catch(console.error) },
    ],
  });
}
