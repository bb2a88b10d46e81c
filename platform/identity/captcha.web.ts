import { type ApplicationVerifier, RecaptchaVerifier } from 'firebase/auth';
import { auth } from './auth';
import { localVerifier } from './connectAuth';

/** Proves to the hosted service that a person asks for a text message; it shows itself only to the suspicious. */
export function createVerifier(): ApplicationVerifier {
  if (auth.emulatorConfig) return localVerifier;
  const container = document.body.appendChild(document.createElement('div'));
  return new RecaptchaVerifier(auth, container, { size: 'invisible' });
}
