import { OAuthProvider } from 'firebase/auth';
import { device } from '../device';
import { backEndUrl } from '../internal/backEnd';
import type { OpenIdConnectOptions } from './contract';
import { IdentityError } from './identityError';
import { openProviderPage, redirectAddress, sha256 } from './providerPage';

/**
 * Lets the provider's own page ask who the user is, by way of the local back end. `state` ties its answer to this question, and the nonce, of which
 * the provider only sees the digest, ties the token to this device.
 */
export async function askLocalProvider(providerId: string, { loginHint, offlineAccess }: OpenIdConnectOptions) {
  const state = device.randomUuid();
  const nonce = device.randomUuid();
  const address = async () => {
    const query = {
      provider: providerId,
      redirect_uri: redirectAddress,
      state,
      nonce: await sha256(nonce),
      scope: offlineAccess ? 'openid email offline_access' : 'openid email',
      ...(loginHint && { login_hint: loginHint }),
    };
    return `${backEndUrl}/openid/authorize?${new URLSearchParams(query)}`;
  };
  const answer = new URLSearchParams((await openProviderPage(address)).replace(/^[^#]*#/, ''));
  if (answer.get('state') !== state) throw new IdentityError('other', "The provider's answer is to another question.");
  if (answer.get('error') === 'access_denied')
    throw new IdentityError('not-verified', 'The provider signed nobody in.');
  const idToken = answer.get('id_token');
  if (!idToken) throw new IdentityError('other', 'The provider answered without a token.');
  return new OAuthProvider(providerId).credential({ idToken, rawNonce: nonce });
}
