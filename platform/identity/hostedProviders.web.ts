/*
 * Signs a user in, or links a provider to an existing user, through the popup of the Firebase
 * library. Both build the provider from the same options and wait for the popup through
 * `unlessGivenUp`.
 */
import { browserPopupRedirectResolver, linkWithPopup, OAuthProvider, signInWithPopup } from 'firebase/auth';
import { unlessGivenUp } from './attempts';
import { auth } from './auth';
import type { OpenIdConnectOptions } from './contract';
import type { ProviderSignIn } from './providerSignIn';

function describeProvider(providerId: string, { loginHint, offlineAccess }: OpenIdConnectOptions): OAuthProvider {
  const provider = new OAuthProvider(providerId);
  // Neither option is required, and an empty hint counts as none.
  if (offlineAccess) provider.addScope('offline_access');
  if (loginHint) provider.setCustomParameters({ login_hint: loginHint });
  return provider;
}

/** In a browser the library opens the provider's page by itself. */
export const hostedProviders: ProviderSignIn = {
  signIn: (providerId, options) =>
    unlessGivenUp(signInWithPopup(auth, describeProvider(providerId, options), browserPopupRedirectResolver)),
  link: (user, providerId, options) =>
    unlessGivenUp(linkWithPopup(user, describeProvider(providerId, options), browserPopupRedirectResolver)),
};
