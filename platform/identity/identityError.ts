import type { IdentityErrorCode } from './contract';

type IdentityErrorOptions = ErrorOptions & { email?: string };

export class IdentityError extends Error {
  override name = 'IdentityError';
  /** Of the account that is in the way of a sign-in through a provider. */
  readonly email?: string;

  constructor(
    readonly code: IdentityErrorCode,
    message: string,
    { email, ...options }: IdentityErrorOptions = {},
  ) {
    super(message, options);
    this.email = email;
  }
}
