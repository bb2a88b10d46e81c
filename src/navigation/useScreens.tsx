import { useEffect, useSyncExternalStore } from 'react';
import { OnlyBackHeader } from 'shared/components/auth';
import { Listeners } from 'shared/core/runtime/listeners';
import { untilLoaded } from 'shared/core/runtime/untilLoaded';
import { Preloader } from 'shared/uiKit';
import { HomeScreen } from 'src/screens/home';
import { WelcomeScreen } from 'src/screens/welcome';
import type { AppRoutes } from './routes';
import type { ScreenRecord } from './types';

type Screens = { readonly [Name in keyof AppRoutes]?: ScreenRecord };

/** What the app begins with. The other screens are a file of their own, which a browser fetches after the start. */
const firstScreens: Screens = { Home: HomeScreen, Welcome: WelcomeScreen };

/** By then the first screen has been drawn, and hardly anybody has left it. */
const START_MS = 500;

let screens = firstScreens;
const arrival = new Listeners();

async function loadScreens(): Promise<void> {
  if (screens !== firstScreens) return;
  screens = (await untilLoaded(() => import('./routes'))).screens;
  await arrival.trigger();
}

/** For who is faster than the file, or comes by a link. */
function AwaitedScreen() {
  useEffect(() => {
    loadScreens().catch(console.error);
  }, []);
  return <Preloader absoluteFill transparent />;
}

const awaitedScreen: ScreenRecord = {
  Component: AwaitedScreen,
  // Without network it may be long in coming.
  NavigationOptions: { header: ({ navigation, back }) => <OnlyBackHeader goBack={back && navigation.goBack} /> },
};

const onArrival = (listener: () => void) => arrival.register(listener);

/** Finds what the stacks show for a route. */
export function useScreens(): (name: keyof AppRoutes) => ScreenRecord {
  const known = useSyncExternalStore(onArrival, () => screens);
  useEffect(() => {
    const timer = setTimeout(() => loadScreens().catch(console.error), START_MS);
    return () => clearTimeout(timer);
  }, []);
  return (name) => known[name] ?? awaitedScreen;
}
