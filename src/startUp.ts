/*
 * Sets up the shared Redux parts, fonts, date locale and install attribution in one synchronous
 * call. Fonts and attribution are started but not awaited, and their failures go to the console,
 * so a rejected promise of either doesn't stop the start.
 */
import { installAttribution } from 'platform/analytics';
import { i18n } from 'shared/core/localisation';
import { setMomentLocale } from 'shared/core/localisation/dateLocale';
import { getEnvironment } from 'shared/core/runtime/environment';
import { injectSharedRedux } from 'shared/core/start';
import { loadFonts } from 'shared/uiKit/fonts';

/** Once, when the root component's module loads: everything that the first render takes for granted. */
export function startUp(): void {
  injectSharedRedux();
  loadFonts().catch(console.error);
  // Takes the language of this moment; a later change isn't followed here.
  setMomentLocale(i18n.language);
  const { DEV_KEY, IOS_APP_ID } = getEnvironment().APPS_FLYER;
  installAttribution
    .initialise({
      devKey: DEV_KEY,
      isDebug: false,
      appId: IOS_APP_ID,
      onInstallConversionDataListener: true,
      onDeepLinkListener: true,
      timeToWaitForATTUserAuthorization: 10,
    })
    .then((result) => console.debug('appsFlyer result:', result))
    .catch((error) => console.error('appsFlyer error:', error));
}
