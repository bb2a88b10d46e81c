import { type ApplicationVerifier, indexedDBLocalPersistence, initializeAuth, RecaptchaVerifier } from 'firebase/auth';
import { firebaseApp } from '../internal/firebaseApp';
import { connectAuth, localVerifier } from './connectAuth';

export const auth = connectAuth(initializeAuth(firebaseApp, { persistence: indexedDBLocalPersistence }));

/** Proves to the hosted service that a person asks for a text message; it shows itself only to the suspicious. */
export function createVerifier(): ApplicationVerifier {
  if (auth.emulatorConfig) return localVerifier;
  const container = document.body.appendChild(document.createElement('div'));
  return new RecaptchaVerifier(auth, container, { size: 'invisible' });
}
