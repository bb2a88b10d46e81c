import { browserLocalPersistence, initializeAuth } from 'firebase/auth';
import { firebaseApp } from '../internal/firebaseApp';
import { connectAuth } from './connectAuth';

/**
 * Kept in the local storage, which answers at once. In its database the library takes a tenth of a second longer to tell
 * who is signed in, half of it waiting for an answer from the service worker, which has none to give.
 */
export const auth = connectAuth(initializeAuth(firebaseApp, { persistence: browserLocalPersistence }));
