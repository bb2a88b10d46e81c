import { initializeApp } from 'firebase/app';
import { connectAuthEmulator, indexedDBLocalPersistence, initializeAuth, onAuthStateChanged } from 'firebase/auth';
import { connectFirestoreEmulator, initializeFirestore } from 'firebase/firestore';
import { AppRegistry, Text } from 'react-native';

/**
 * The least that an app of this kind could be: a word on the screen, and the SDK of identity and live documents ready
 * for use. How long the app takes to start is measured against it.
 */
const app = initializeApp({ apiKey: 'local', projectId: 'zelfor' });
const auth = initializeAuth(app, { persistence: indexedDBLocalPersistence });
connectAuthEmulator(auth, location.origin, { disableWarnings: true });
connectFirestoreEmulator(initializeFirestore(app, {}), location.hostname, Number(location.port));
onAuthStateChanged(auth, () => {});

document.getElementById('splash')?.remove();
AppRegistry.registerComponent('bare', () => () => <Text>Hello</Text>);
AppRegistry.runApplication('bare', { rootTag: document.getElementById('root') });
