import type { IdentityErrorCode } from './contract';
import { IdentityError } from './identityError';

const codes: Readonly<Record<string, IdentityErrorCode>> = {
  'auth/account-exists-with-different-credential': 'account-exists-with-other-method',
  'auth/code-expired': 'code-expired',
  'auth/credential-already-in-use': 'account-exists-with-other-method',
  'auth/custom-token-mismatch': 'invalid-credentials',
  'auth/email-already-in-use': 'email-taken',
  'auth/invalid-credential': 'invalid-credentials',
  'auth/invalid-custom-token': 'invalid-credentials',
  'auth/invalid-email': 'invalid-email',
  'auth/invalid-phone-number': 'invalid-phone-number',
  'auth/invalid-verification-code': 'invalid-code',
  'auth/missing-code': 'invalid-code',
  'auth/missing-phone-number': 'invalid-phone-number',
  'auth/network-request-failed': 'network',
  'auth/provider-already-linked': 'account-exists-with-other-method',
  'auth/quota-exceeded': 'too-many-requests',
  'auth/requires-recent-login': 'requires-recent-sign-in',
  'auth/too-many-requests': 'too-many-requests',
  'auth/user-disabled': 'user-disabled',
  'auth/user-not-found': 'user-not-found',
  'auth/user-token-expired': 'requires-recent-sign-in',
  'auth/weak-password': 'weak-password',
  'auth/wrong-password': 'invalid-credentials',
};

export function toIdentityError(cause: unknown): IdentityError {
  if (cause instanceof IdentityError) return cause;
  const { code = '', message = String(cause) } = cause as { code?: string; message?: string };
  return new IdentityError((Object.hasOwn(codes, code) && codes[code]) || 'other', message, { cause });
}

export async function withIdentityErrors<Result>(attempt: () => Promise<Result>): Promise<Result> {
  try {
    return await attempt();
  } catch (error) {
    throw toIdentityError(error);
  }
}
