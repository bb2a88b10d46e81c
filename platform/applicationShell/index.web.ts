// Loads the parts of the app that come later, and renews them while it is developed.
import 'expo';
import { AppRegistry, TextInput } from 'react-native';
import { getServiceWorker } from '../internal/browser/serviceWorker';
import { fetchWithin } from '../internal/fetchWithin';
import { firstScreen } from '../internal/firstScreen.web';
import { onActiveChange } from './activity';
import type { ApplicationShell, StartProperties } from './contract';

export type * from './contract';

const answerLimitMs = 30_000;

/** Other scripts of a page are the same in many builds. */
const findBuild = (html = '') => /\/index-([0-9a-f]{20,})/.exec(html)?.[1];

/** While this page is open, the service worker doesn't drop its build: some screens have yet to be loaded. */
function holdBuild(): void {
  const [script] = document.querySelectorAll('script[src*="/index-"]');
  const build = findBuild(script?.outerHTML);
  if (build)
    navigator.locks?.request(`build:${build}`, { mode: 'shared' }, () => new Promise(() => {})).catch(console.error);
}

/** Leaves the network and the processor to the first screen, then keeps the app for starts without network. */
async function keepApp(): Promise<void> {
  await new Promise((resolve) => {
    if (document.readyState === 'complete') resolve(undefined);
    else window.addEventListener('load', resolve, { once: true });
  });
  await new Promise((resolve) => setTimeout(resolve, 1000));
  if (!(await getServiceWorker())) return;
  holdBuild();
  // On a slow network this page is one that was kept, and there may be a newer build. Without any, there's nothing to keep.
  const page = await fetchWithin(answerLimitMs, '/', { cache: 'no-cache' }).catch(() => undefined);
  const build = findBuild(await page?.text());
  if (build) await navigator.serviceWorker.register(`/device-files.js?keeps=${build}`, { scope: '/kept-app/' });
}

export const applicationShell: ApplicationShell = {
  registerRootComponent(name, supply) {
    AppRegistry.registerComponent(name, supply);
    // Its styles raise errors in most browsers. They cost the more, the deeper in the drawing of a screen they come.
    void TextInput;
    const initialProps: StartProperties = {
      applicationCreatedAt: performance.timeOrigin,
      activityCreatedAt: performance.timeOrigin,
    };
    // As on a phone, the interface starts after the entry point has run to its end.
    queueMicrotask(() => AppRegistry.runApplication(name, { rootTag: document.getElementById('root'), initialProps }));
    keepApp().catch((error) => console.error('The app is not kept for starts without network.', error));
  },
  installRuntimeStandards() {},
  onActiveChange,
  untilFirstScreen: firstScreen.untilDrawn,
  async hideSplashScreen({ fadeMs }) {
    const splash = document.getElementById('splash');
    if (!splash) return;
    firstScreen.noteUncovered();
    // From what it has come to: it may be told to hide again while it fades.
    await splash.animate({ opacity: 0 }, { duration: fadeMs, fill: 'forwards' }).finished;
    splash.remove();
  },
};
