import type { TFunction } from 'i18next';
import type { IdentityErrorCode } from 'platform/identity/contract';
import { IdentityError } from 'platform/identity/identityError';
import { NetworkError } from 'shared/core/backend/errors';

const keys: Partial<Record<IdentityErrorCode, string>> = {
  'invalid-phone-number': 'auth.error.firebase.invalidPhoneNumber',
  configuration: 'auth.error.firebase.config',
  cancelled: 'auth.error.firebase.popupClosed',
  'page-blocked': 'auth.error.firebase.popupBlocked',
  'not-verified': 'auth.error.firebase.login',
  'user-not-found': 'auth.error.firebase.login',
  'linked-to-other-account': 'auth.error.firebase.otherAccount',
  'email-taken': 'auth.error.firebase.otherAccount',
  'account-exists-with-other-method': 'auth.error.firebase.unlinkedAccount',
};

/** The key of the text that says what went wrong and what to do about it. */
export const authErrorToTranslation = (error: unknown): string =>
  (error instanceof IdentityError && keys[error.code]) || 'auth.error.firebase.generic';

const isOffline = (error: unknown) =>
  error instanceof NetworkError || (error instanceof IdentityError && error.code === 'network');

/** What the error says of itself, in the person's language where that is possible. */
export function getOwnMessage(t: TFunction, error: unknown): string {
  if (isOffline(error)) return t('offlineDefaultMessage');
  return (error instanceof Error && error.message) || t('internalError');
}

/** `provider` is the name of the single sign-on, where one is known. */
export const describeAuthError = (t: TFunction, error: unknown, provider = 'SSO'): string =>
  error instanceof IdentityError
    ? t(authErrorToTranslation(error), { name: provider, error: getOwnMessage(t, error) })
    : getOwnMessage(t, error);
