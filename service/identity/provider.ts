/*
 * Plays a single-sign-on provider and also checks what it said. Opening the authorize page shows a
 * form; submitting it signs a token for the typed address and sends the browser back to the app
 * with that token in the address fragment. `readAnswer` later takes the token together with the
 * nonce and turns it into the provider's person. Both halves share the signer, the audience and
 * the form of the issuer address, so a change to one of these must reach both.
 */
import { createHash } from 'node:crypto';
import { readBody } from '../http/body';
import { isLoopbackAddress, parseAddress } from '../http/loopback';
import { answerPage, html } from '../http/page';
import { Refusal } from '../http/refusal';
import type { Area, Exchange } from '../http/types';
import { requireEmail } from './accounts';
import type { ProviderPerson } from './providerLinks';
import { refuse } from './refusals';
import type { Signer } from './signer';

const AUDIENCE = 'zelfor';
const APP_SCHEME = 'app.zelfor.client:';
const TOKEN_LIFETIME_IN_SECONDS = 5 * 60;
const MAXIMUM_FORM_BYTES = 16 * 1024;
/**
 * With neither slash nor space allowed, an id stays one segment of the issuer's path and can't
 * blur into the address it is hashed with. "oidc.acme" passes, "oidc." alone doesn't.
 */
const PROVIDER_ID = /^oidc\.[\w-]{1,64}$/;

type Request = { provider: string; redirect_uri: string; state: string; nonce: string };

export type Provider = ReturnType<typeof createProvider>;

/**
 * Stands in for the companies' single-sign-on providers. It believes whatever address is typed into its page, which is
 * therefore to be served to this machine alone.
 */
export function createProvider(signer: Signer, publicUrl: string) {
  const issuerOf = (providerId: string) => `${publicUrl}/openid/${providerId}`;

  const mayReceiveTokens = (address: string) => {
    // An address that can't be parsed leaves both names undefined, so it matches neither
    // comparison. The scheme constant ends in a colon because `protocol` does.
    const { protocol, origin } = parseAddress(address) ?? {};
    return protocol === APP_SCHEME || origin === new URL(publicUrl).origin || isLoopbackAddress(address);
  };

  const readRequest = (parameters: URLSearchParams): Request | undefined => {
    const get = (name: string) => parameters.get(name) ?? '';
    const request = {
      provider: get('provider'),
      redirect_uri: get('redirect_uri'),
      state: get('state'),
      nonce: get('nonce'),
    };
    const isValid =
      PROVIDER_ID.test(request.provider) && request.nonce !== '' && mayReceiveTokens(request.redirect_uri);
    return isValid ? request : undefined;
  };

  const createAnswer = ({ provider, nonce }: Request, email: string): Record<string, string> => {
    if (email.startsWith('refused')) return { error: 'access_denied' };
    // The same provider and address give the same subject each time, so a returning person finds
    // their link again, while another provider gives the same address a different one. 24 hex
    // digits keep 96 bits of the hash.
    const subject = createHash('sha256').update(`${provider} ${email}`).digest('hex').slice(0, 24);
    const claims = { iss: issuerOf(provider), aud: AUDIENCE, sub: subject, email, nonce };
    return { id_token: signer.sign('provider', claims, TOKEN_LIFETIME_IN_SECONDS) };
  };

  const answer = async ({ request, response, url }: Exchange) => {
    const showMessage = (status: number, message: string) =>
      answerPage(response, status, {
        title: 'Sign in',
        content: html`<main class="card sheet"><p>${message}</p></main>`,
      });

    if (url.pathname !== '/openid/authorize') return showMessage(404, 'There is nothing here.');
    const isSubmitted = request.method === 'POST';
    const parameters = isSubmitted
      ? new URLSearchParams((await readBody(request, MAXIMUM_FORM_BYTES)).toString())
      : url.searchParams;
    // Runs for the submitted form too: its hidden fields come back from the browser, and the
    // redirect address among them decides where the token goes.
    const asked = readRequest(parameters);
    if (!asked) return showMessage(400, 'The app that sent you here made a mistake in its request.');

    const showForm = (status: number, email: string, error?: string) =>
      answerPage(response, status, {
        title: 'Sign in',
        content: html`<main class="card sheet">
          <h1>Sign in with ${asked.provider.slice('oidc.'.length)}</h1>
          <p>This page stands in for your company's own. It believes any address.</p>
          <form method="post">
            ${Object.entries(asked).map(([name, value]) => html`<input type="hidden" name="${name}" value="${value}">`)}
            ${error !== undefined && html`<p class="error" role="alert">${error}</p>`}
            <label for="email">E-mail address</label>
            <input id="email" name="email" type="email" autocomplete="email" value="${email}" required autofocus>
            <button>Continue</button>
          </form>
        </main>`,
      });
    if (!isSubmitted) return showForm(200, parameters.get('login_hint') ?? '');

    const typed = parameters.get('email') ?? '';
    let email: string;
    try {
      email = requireEmail(typed);
    } catch (error) {
      if (error instanceof Refusal) return showForm(400, typed, 'This is not an e-mail address.');
      throw error;
    }
    const target = new URL(asked.redirect_uri);
    // A fragment isn't sent to the server of the target, so the token stays out of its request
    // logs. A refusal carries the state as well, so the app can match either answer to its
    // request.
    target.hash = new URLSearchParams({ ...createAnswer(asked, email), state: asked.state }).toString();
    // After a 303 the browser fetches the target with GET instead of posting the form again.
    response.writeHead(303, { location: target.href, 'cache-control': 'no-store' }).end();
  };

  return {
    /**
     * Reads what a provider said about a person ("id_token", "providerId"). Its token holds the SHA-256 of the "nonce",
     * which only the app that asked for the token knows.
     */
    readAnswer(answer: URLSearchParams): ProviderPerson {
      const providerId = answer.get('providerId') ?? '';
      const claims = signer.read('provider', answer.get('id_token') ?? '');
      // The provider id comes from the caller, so it counts only if the signed issuer agrees: a
      // token issued for "oidc.a" but presented with "oidc.b" is refused.
      if (typeof claims === 'string' || claims.iss !== issuerOf(providerId) || claims.aud !== AUDIENCE) {
        throw refuse('INVALID_IDP_RESPONSE');
      }
      // The token carries the nonce as the authorize request gave it, already hashed; here the
      // plain one arrives and is hashed to compare.
      const expectedNonce = createHash('sha256')
        .update(answer.get('nonce') ?? '')
        .digest('hex');
      if (claims.nonce !== expectedNonce) throw refuse('MISSING_OR_INVALID_NONCE');
      return { providerId, subject: claims.sub, email: claims.email };
    },
    area: { path: '/openid/', handle: answer } satisfies Area,
  };
}
