/*
 * Gets a captcha token on a phone by running the captcha in a page over the app. `verify` asks the
 * hosted service for the site key, builds the page and waits until it leads to an address that
 * carries the token. With the emulator `localVerifier` takes its place and no page opens.
 */
import type { ApplicationVerifier } from 'firebase/auth';
import { auth } from './auth';
import { localVerifier } from './connectAuth';
import { openHostedPage } from './hostedPages';
import { askHostedService, getHostedOrigin } from './hostedService';
import { IdentityError } from './identityError';

/** Shows nothing but the questions that the suspicious are asked. */
const describePage = (siteKey: string, endsAt: string) => `<!DOCTYPE html>
<meta name="viewport" content="width=device-width, initial-scale=1">
<body style="background: transparent">
<div id="captcha"></div>
<script>
  function finish(token) {
    location.href = ${JSON.stringify(endsAt)} + encodeURIComponent(token || '');
  }
  function start() {
    grecaptcha.execute(grecaptcha.render('captcha', {
      sitekey: ${JSON.stringify(siteKey)},
      size: 'invisible',
      callback: finish,
      'error-callback': () => finish(),
    }));
  }
</script>
<script src="https://www.google.com/recaptcha/api.js?onload=start&render=explicit&hl=${auth.languageCode ?? ''}" onerror="finish()"></script>
`;

async function verify(): Promise<string> {
  const origin = getHostedOrigin();
  // Nothing has to be served there: `HostedPages` stops the load once an address begins like this.
  const endsAt = `${origin}/verified?token=`;
  const { recaptchaSiteKey } = await askHostedService<{ recaptchaSiteKey: string }>('recaptchaParams');
  const html = describePage(recaptchaSiteKey, endsAt);
  const address = await openHostedPage({ source: { html, baseUrl: origin }, endsAt, isTransparent: true });
  // The page encodes the token, so `pro%2Fof` becomes `pro/of`. Nothing is left when the script
  // did not load or the captcha reported an error.
  const token = decodeURIComponent(address.slice(endsAt.length));
  if (!token) throw new IdentityError('network', 'The captcha could not be loaded.');
  return token;
}

/** Proves to the hosted service that a person asks for a text message. On a phone the library can't do that by itself. */
export const createVerifier = (): ApplicationVerifier =>
  auth.emulatorConfig ? localVerifier : ({ type: 'recaptcha', verify, _reset() {} } as ApplicationVerifier);
