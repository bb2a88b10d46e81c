export type Account = {
  readonly userId: string;
  readonly email?: string;
  readonly phoneNumber?: string;
  /** The ways in which this account can sign in: "password", "phone", "oidc.…". */
  readonly providerIds: readonly string[];
  readonly createdAt: Date;
};

export type VerifiedToken = {
  readonly userId: string;
  /** As the token has it, which may be an hour old. */
  readonly email?: string;
  readonly phoneNumber?: string;
  /** The sign-in that the token came from. */
  readonly session?: string;
};

/** An account's connection to a single-sign-on provider. */
export type ProviderSession = {
  readonly userId: string;
  readonly providerId: string;
  readonly email: string;
  readonly isValid: boolean;
};

export interface Identity {
  /**
   * Reads an "Authorization" value ("Bearer …"). Nothing when the value is absent;
   * an `Unauthenticated` error when it is forged, expired, or its account is gone.
   */
  verify(authorization: string | undefined): VerifiedToken | undefined;
  find(userId: string): Account | undefined;
  findByEmail(email: string): Account | undefined;
  findByPhoneNumber(phoneNumber: string): Account | undefined;
  /** For the makers of sample data and for accounts that a colleague invites. */
  createAccount(account: { userId?: string; email?: string; phoneNumber?: string; password?: string }): Account;
  /** Refuses with the code "MalformedEmailAddress" or "MailAlreadySetOnAnotherAccount". */
  setEmail(userId: string, email: string): void;
  deleteAccount(userId: string): void;
  /**
   * A sign-in token to hand over in a link or to a provider's answer. It holds for an hour, unless the password changes.
   * One made for a session only goes on with that, so that a found token is worth no more than it was.
   */
  createCustomToken(userId: string, session?: string): string;
  /** False once the account's single-sign-on provider has ended the session that it vouched for, or when there is none. */
  isProviderSessionValid(userId: string): boolean;
  listProviderSessions(): readonly ProviderSession[];
  /** Does what a provider does when a person leaves the company. The next sign-in through it starts a new session. */
  endProviderSessions(userId: string): void;
}
