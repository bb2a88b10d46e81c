import { environment } from '../environment';
import { backEndUrl } from '../internal/backEnd';
import { fetchWithin } from '../internal/fetchWithin';
import { IdentityError } from './identityError';

const answerLimitMs = 60_000;

/** The one place on the web that the hosted service sends people back to, and where it accepts a captcha. */
export function getHostedOrigin(): string {
  const { authDomain } = environment.FIREBASE.APP_CONFIG;
  if (!authDomain) throw new IdentityError('configuration', 'The deployment names no domain for signing in.');
  return `https://${authDomain}`;
}

const service = 'identitytoolkit.googleapis.com';
const serviceUrl = environment.FIREBASE.EMULATOR.ENABLED ? `${backEndUrl}/${service}` : `https://${service}`;

/** For what the library doesn't ask by itself, or only in a browser. */
export async function askHostedService<Answer>(operation: string, request?: object): Promise<Answer> {
  const url = `${serviceUrl}/v1/${operation}?key=${environment.FIREBASE.APP_CONFIG.apiKey}`;
  const post = { method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify(request) };
  const response = await fetchWithin(answerLimitMs, url, request && post).catch((cause) => {
    throw new IdentityError('network', 'The request got no answer.', { cause });
  });
  if (response.ok) return response.json();
  throw new IdentityError(response.status < 500 ? 'configuration' : 'network', `${operation}: ${response.status}`);
}
