export type SignedInIdentity = {
  uid: string;
  email: string | null;
  phoneNumber: string | null;
  /** Ids of the linked sign-in methods: "password", "phone", "oidc.…". */
  providerIds: readonly string[];
};

export type IdentityToken = { token: string; signInProvider: string | null };

/** What `sendPhoneCode` gives back; `confirm` signs in with the code of the text message. */
export type PhoneConfirmation = { readonly verificationId: string; confirm(code: string): Promise<SignedInIdentity> };

export type OpenIdConnectOptions = {
  /** The address that the provider's page proposes. */
  loginHint?: string;
  /** Lets the back end ask the provider later on whether the person still belongs to the company. */
  offlineAccess?: boolean;
};

export type IdentityErrorCode =
  | 'network'
  | 'invalid-code'
  | 'code-expired'
  | 'invalid-credentials'
  | 'invalid-email'
  | 'invalid-phone-number'
  | 'email-taken'
  /** An account with the address that the provider names is there, and was never linked to the provider. */
  | 'account-exists-with-other-method'
  /** What the provider knows the person by is linked to another account. */
  | 'linked-to-other-account'
  | 'user-disabled'
  | 'user-not-found'
  | 'too-many-requests'
  | 'weak-password'
  | 'requires-recent-sign-in'
  /** Nobody vouches for the person: the provider refused, or it may be a machine that asks. */
  | 'not-verified'
  /** The deployment is not set up for this way to sign in. */
  | 'configuration'
  /** The provider's page was left, or the browser did not open it. */
  | 'cancelled'
  | 'page-blocked'
  | 'other';

export interface IdentityService {
  /** Reports the present state at once, then every sign-in and sign-out. */
  onIdentityChange(listener: (identity: SignedInIdentity | null) => void): () => void;
  /** As `onIdentityChange`, and also on every renewal of the token. */
  onTokenChange(listener: (token: IdentityToken | null) => void): () => void;
  currentIdentity(): SignedInIdentity | null;
  /** Resolves to nothing when nobody is signed in; rejects with an `IdentityError` of code "network" when renewal needs the network. */
  getToken(options?: { forceRenewal?: boolean }): Promise<string | undefined>;

  createAccountWithEmail(email: string, password: string): Promise<SignedInIdentity>;
  signInWithEmail(email: string, password: string): Promise<SignedInIdentity>;
  sendPasswordResetMail(email: string): Promise<void>;
  sendPhoneCode(phoneNumber: string): Promise<PhoneConfirmation>;
  /** For a code that was sent before the app ended. */
  resumePhoneSignIn(verificationId: string): PhoneConfirmation;
  signInWithCustomToken(token: string): Promise<SignedInIdentity>;
  /** Rejects where `signInWithCustomToken` would, and signs nobody in. */
  checkCustomToken(token: string): Promise<void>;
  /** Whom a custom token signs in, as far as it says. Only the service can tell whether it's a good one. */
  readTokenOwner(token: string): string | undefined;
  /** `providerId` is "oidc." followed by the provider's name; opens the provider's page. */
  signInWithOpenIdConnect(providerId: string, options?: OpenIdConnectOptions): Promise<SignedInIdentity>;
  linkOpenIdConnect(providerId: string, options?: OpenIdConnectOptions): Promise<SignedInIdentity>;
  /** In which ways the account of this address signs in: "password", "phone", "oidc.…". None without an account. */
  getSignInMethods(email: string): Promise<readonly string[]>;
  /** Language of the mails and text messages that the service sends. */
  setLanguage(language: string): void;
  /** Nobody gets in by a sign-in that is under way, and an account that it has made is deleted. */
  giveUpSignIn(): void;
  /** Also gives up what is under way. */
  signOut(): Promise<void>;
}
