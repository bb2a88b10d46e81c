/*
 * Builds signing in and linking from one function that gets a credential from a provider. Firebase
 * sees the credential only after `unlessGivenUp` has let it through, so an attempt given up before
 * that changes no session.
 */
import {
  type AuthCredential,
  type AuthError,
  linkWithCredential,
  signInWithCredential,
  type User,
  type UserCredential,
} from 'firebase/auth';
import { unlessGivenUp } from './attempts';
import { auth } from './auth';
import type { OpenIdConnectOptions } from './contract';

/** What a company's provider is for. */
export type ProviderSignIn = {
  signIn(providerId: string, options: OpenIdConnectOptions): Promise<UserCredential>;
  link(user: User, providerId: string, options: OpenIdConnectOptions): Promise<UserCredential>;
};

type AskProvider = (providerId: string, options: OpenIdConnectOptions) => Promise<AuthCredential>;

/** For where the app opens the provider's page itself. */
export const createProviderSignIn = (ask: AskProvider): ProviderSignIn => ({
  async signIn(providerId, options) {
    return signInWithCredential(auth, await unlessGivenUp(ask(providerId, options)));
  },
  async link(user, providerId, options) {
    const credential = await unlessGivenUp(ask(providerId, options));
    try {
      // The `await` keeps a rejection inside the `try`. If the provider is linked already, the
      // same credential signs in instead, so trying again succeeds.
      return await linkWithCredential(user, credential);
    } catch (error) {
      // The answer to an earlier try got lost.
      if ((error as AuthError).code === 'auth/provider-already-linked') return signInWithCredential(auth, credential);
      throw error;
    }
  },
});
