import { type AuthCredential, OAuthProvider } from 'firebase/auth';
import type { OpenIdConnectOptions } from './contract';
import { openHostedPage } from './hostedPages';
import { askHostedService, getHostedOrigin } from './hostedService';
import { createProviderSignIn } from './providerSignIn';

type ProviderAddress = { authUri: string; sessionId: string };

/**
 * The provider's answer as it is: the hosted service reads it, and knows by the session that this device has asked. The
 * library makes this very request in a browser, and on a phone only has to be given it.
 */
function createCredential(providerId: string, requestUri: string, sessionId: string): AuthCredential {
  const buildRequest = () => ({ requestUri, sessionId, returnSecureToken: true, returnIdpCredential: true });
  return Object.assign(new OAuthProvider(providerId).credential({ idToken: 'in the answer' }), { buildRequest });
}

async function askHostedProvider(providerId: string, { loginHint, offlineAccess }: OpenIdConnectOptions) {
  // Every company's provider knows it, as browsers come back to it too.
  const continueUri = `${getHostedOrigin()}/__/auth/handler`;
  const { authUri, sessionId } = await askHostedService<ProviderAddress>('accounts:createAuthUri', {
    providerId,
    continueUri,
    ...(offlineAccess && { oauthScope: 'offline_access' }),
    ...(loginHint && { customParameter: { login_hint: loginHint } }),
  });
  return createCredential(
    providerId,
    await openHostedPage({ source: { uri: authUri }, endsAt: continueUri }),
    sessionId,
  );
}

export const hostedProviders = createProviderSignIn(askHostedProvider);
