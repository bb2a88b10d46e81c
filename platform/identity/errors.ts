/*
 * Turns what a failed attempt throws into an `IdentityError`, so that callers deal with one small
 * set of codes. `withIdentityErrors` runs the attempt and passes its result through; on failure
 * `toIdentityError` looks up the library's code and chooses the text. Nothing is kept between
 * calls.
 */
import type { IdentityErrorCode } from './contract';
import { IdentityError } from './identityError';

/**
 * Several codes fold into one: a wrong password and an invalid custom token both become
 * `invalid-credentials`. A code without an entry here becomes `other`, and callers can't tell it
 * from the rest.
 */
const codes: Readonly<Record<string, IdentityErrorCode>> = {
  'auth/account-exists-with-different-credential': 'account-exists-with-other-method',
  'auth/admin-restricted-operation': 'configuration',
  'auth/auth-domain-config-required': 'configuration',
  'auth/cancelled-popup-request': 'not-verified',
  'auth/captcha-check-failed': 'not-verified',
  'auth/code-expired': 'code-expired',
  'auth/credential-already-in-use': 'linked-to-other-account',
  'auth/custom-token-mismatch': 'invalid-credentials',
  'auth/email-already-in-use': 'email-taken',
  'auth/invalid-app-credential': 'not-verified',
  'auth/invalid-continue-uri': 'configuration',
  'auth/invalid-credential': 'invalid-credentials',
  'auth/invalid-custom-token': 'invalid-credentials',
  'auth/invalid-email': 'invalid-email',
  'auth/invalid-phone-number': 'invalid-phone-number',
  'auth/invalid-provider-id': 'configuration',
  'auth/invalid-recaptcha-token': 'not-verified',
  'auth/invalid-user-token': 'requires-recent-sign-in',
  'auth/invalid-verification-code': 'invalid-code',
  'auth/invalid-verification-id': 'code-expired',
  'auth/missing-app-credential': 'not-verified',
  'auth/missing-phone-number': 'invalid-phone-number',
  'auth/missing-recaptcha-token': 'not-verified',
  'auth/missing-verification-code': 'invalid-code',
  'auth/network-request-failed': 'network',
  'auth/operation-not-allowed': 'configuration',
  'auth/operation-not-supported-in-this-environment': 'configuration',
  'auth/password-does-not-meet-requirements': 'weak-password',
  'auth/popup-blocked': 'page-blocked',
  'auth/popup-closed-by-user': 'cancelled',
  'auth/quota-exceeded': 'too-many-requests',
  'auth/requires-recent-login': 'requires-recent-sign-in',
  'auth/too-many-requests': 'too-many-requests',
  'auth/unauthorized-continue-uri': 'configuration',
  'auth/unauthorized-domain': 'configuration',
  'auth/user-disabled': 'user-disabled',
  'auth/user-mismatch': 'not-verified',
  'auth/user-not-found': 'user-not-found',
  'auth/user-token-expired': 'requires-recent-sign-in',
  'auth/weak-password': 'weak-password',
  'auth/wrong-password': 'invalid-credentials',
};

/** In what ships the library says no more than its code. These may be read by people. */
const messages: Partial<Record<IdentityErrorCode, string>> = {
  'code-expired': 'The code has expired.',
  network: 'The request got no answer.',
  'too-many-requests': 'Too many attempts, please wait a while.',
  'user-disabled': 'This account is disabled.',
};

/**
 * Every part is optional, because anything can be thrown and the cast checks nothing.
 */
type LibraryError = { code?: string; message?: string; customData?: { email?: string } };

function toIdentityError(error: unknown): IdentityError {
  // Errors made on the way, such as `cancelled` from a page that was left, keep their code and
  // text.
  if (error instanceof IdentityError) return error;
  const { code: libraryCode = '', message, customData } = error as LibraryError;
  // `Object.hasOwn` keeps a code like `constructor` from finding what the object inherits. With
  // `auth/wrong-password` the result is `invalid-credentials`, which has no text in `messages`, so
  // the library's code serves as the message.
  const code = (Object.hasOwn(codes, libraryCode) && codes[libraryCode]) || 'other';
  // The library's own error is no cause to pass on: it carries the answer that it got, with tokens, into every log.
  return new IdentityError(code, messages[code] ?? (libraryCode || message || String(error)), {
    cause: libraryCode,
    email: customData?.email,
  });
}

export async function withIdentityErrors<Result>(attempt: () => Promise<Result>): Promise<Result> {
  try {
    // Without `await` the promise would leave the `try` before it rejects, and the library's error
    // would reach the caller unchanged.
    return await attempt();
  } catch (error) {
    throw toIdentityError(error);
  }
}
