import { initializeApp } from 'firebase/app';
import {
  browserLocalPersistence,
  connectAuthEmulator,
  initializeAuth,
  onAuthStateChanged,
  signInWithCustomToken,
} from 'firebase/auth';
import { connectFirestoreEmulator, initializeFirestore } from 'firebase/firestore';
import { AppRegistry, Text } from 'react-native';

/**
 * The least that an app of this kind could be: it has the SDK of identity and live documents, and says who is signed in.
 * How long the app takes to start is measured against it. `/?token=…` signs somebody in.
 */
const app = initializeApp({ apiKey: 'local', projectId: 'zelfor' });
const auth = initializeAuth(app, { persistence: browserLocalPersistence });
connectAuthEmulator(auth, location.origin, { disableWarnings: true });
connectFirestoreEmulator(initializeFirestore(app, {}), location.hostname, Number(location.port));

const token = new URLSearchParams(location.search).get('token');
if (token) void signInWithCustomToken(auth, token);

onAuthStateChanged(auth, (user) => {
  document.getElementById('splash')?.remove();
  AppRegistry.registerComponent('bare', () => () => <Text>Hello {user?.uid ?? 'stranger'}</Text>);
  AppRegistry.runApplication('bare', { rootTag: document.getElementById('root') });
});
