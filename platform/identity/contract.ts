export type SignedInIdentity = {
  uid: string;
  email: string | null;
  phoneNumber: string | null;
  /** Ids of the linked sign-in methods: "password", "phone", "oidc.…". */
  providerIds: readonly string[];
};

export type IdentityToken = { token: string; signInProvider: string | null };

/** What `sendPhoneCode` gives back; `confirm` signs in with the code of the text message. */
export type PhoneConfirmation = { confirm(code: string): Promise<SignedInIdentity> };

export type IdentityErrorCode =
  | 'network'
  | 'invalid-code'
  | 'code-expired'
  | 'invalid-credentials'
  | 'invalid-email'
  | 'invalid-phone-number'
  | 'email-taken'
  | 'account-exists-with-other-method'
  | 'user-disabled'
  | 'user-not-found'
  | 'too-many-requests'
  | 'weak-password'
  | 'requires-recent-sign-in'
  | 'cancelled'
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
  signInWithCustomToken(token: string): Promise<SignedInIdentity>;
  /** `providerId` is "oidc." followed by the provider's name; opens the provider's page. */
  signInWithOpenIdConnect(providerId: string): Promise<SignedInIdentity>;
  linkOpenIdConnect(providerId: string): Promise<SignedInIdentity>;
  /** Language of the mails and text messages that the service sends. */
  setLanguage(language: string): void;
  signOut(): Promise<void>;
}
