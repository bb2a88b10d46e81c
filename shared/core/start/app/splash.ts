import { applicationShell } from 'platform/applicationShell';
import { call, select, take } from 'typed-redux-saga';
import { i18nReady } from '../../localisation/i18n';
import { AppStateActions, changeAppState, selectNavigationSwitch } from '../../modules/app';
import { appStart } from '../../runtime/appStart';
import { wait } from '../../runtime/sagaHelpers';
import { Timings } from '../../runtime/timings';

const FADE_MS = 220;

/** The splash screen stays until there is something to show behind it. */
export function* splashSaga() {
  let hasBeenHidden = false;
  while (true) {
    yield* take([AppStateActions.setNavigationSwitch, changeAppState]);
    const step = yield* select(selectNavigationSwitch);
    if (step === 'loading') continue;
    // Without its texts a screen would show their keys.
    yield* call(() => i18nReady);
    yield* call(wait, 0);
    applicationShell.hideSplashScreen({ fadeMs: FADE_MS }).catch(console.error);
    if (hasBeenHidden) continue;
    hasBeenHidden = true;
    Timings.manuallyRegisterSpan('app_boot_hide_splash_screen', Date.now() - appStart.applicationStarted, { step });
  }
}
