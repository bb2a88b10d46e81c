import { type ApplicationVerifier, browserLocalPersistence, initializeAuth, RecaptchaVerifier } from 'firebase/auth';
import { firebaseApp } from '../internal/firebaseApp';
import { connectAuth, localVerifier } from './connectAuth';

/**
 * Kept in the local storage, which answers at once. In its database the library takes a tenth of a second longer to tell
 * who is signed in, half of it waiting for an answer from the service worker, which has none to give.
 */
export const auth = connectAuth(initializeAuth(firebaseApp, { persistence: browserLocalPersistence }));

/** Proves to the hosted service that a person asks for a text message; it shows itself only to the suspicious. */
export function createVerifier(): ApplicationVerifier {
  if (auth.emulatorConfig) return localVerifier;
  const container = document.body.appendChild(document.createElement('div'));
  return new RecaptchaVerifier(auth, container, { size: 'invisible' });
}
