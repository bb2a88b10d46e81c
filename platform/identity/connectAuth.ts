import { type Auth, connectAuthEmulator } from 'firebase/auth';
import { environment } from '../environment';
import { backEndUrl } from '../internal/backEnd';
import { installTransport } from './transport';

/** The local back end sends text messages to whoever asks. `_reset` is what the library calls after each attempt. */
export const localVerifier = { type: 'recaptcha', verify: async () => 'local', _reset: () => {} };

export function connectAuth(auth: Auth): Auth {
  installTransport(auth);
  if (environment.FIREBASE.EMULATOR.ENABLED) {
    connectAuthEmulator(auth, backEndUrl, { disableWarnings: true });
    auth.settings.appVerificationDisabledForTesting = true;
  }
  return auth;
}
