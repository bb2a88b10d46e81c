// Brings the standard `URL`, `TextDecoder`, streams and a `fetch` that can stream.
import 'expo';
import { getRandomValues, randomUUID } from 'expo-crypto';
import { hideAsync, preventAutoHideAsync, setOptions } from 'expo-splash-screen';
import { AppRegistry } from 'react-native';
import { firstScreen } from '../internal/firstScreen';
import { onActiveChange } from './activity';
import type { ApplicationShell } from './contract';

export type * from './contract';

/** The name under which the generated Android project asks for the interface. */
const generatedProjectName = 'main';

export const applicationShell: ApplicationShell = {
  registerRootComponent(name, supply) {
    preventAutoHideAsync().catch(console.error);
    AppRegistry.registerComponent(name, supply);
    AppRegistry.registerComponent(generatedProjectName, supply);
  },
  installRuntimeStandards() {
    const { crypto } = globalThis as { crypto?: Crypto };
    if (crypto?.getRandomValues) return;
    const value = { ...crypto, getRandomValues, randomUUID };
    Object.defineProperty(globalThis, 'crypto', { value, configurable: true });
  },
  onActiveChange,
  untilFirstScreen: firstScreen.untilDrawn,
  async hideSplashScreen({ fadeMs }) {
    setOptions({ fade: true, duration: fadeMs });
    await hideAsync();
  },
};
