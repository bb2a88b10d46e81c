export type Account = {
  readonly userId: string;
  readonly email?: string;
  readonly phoneNumber?: string;
  readonly createdAt: Date;
};

export type VerifiedToken = { readonly userId: string; readonly email?: string; readonly phoneNumber?: string };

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
  setEmail(userId: string, email: string): void;
  deleteAccount(userId: string): void;
  /** A sign-in token to hand over in a link or to a provider's answer. */
  createCustomToken(userId: string): string;
}
