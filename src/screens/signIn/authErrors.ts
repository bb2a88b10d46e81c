import type { TFunction } from 'i18next';
import type { IdentityErrorCode } from 'platform/identity/contract';
import { IdentityError } from 'platform/identity/identityError';
import { describeFailure } from 'shared/core/modules/apiCalls';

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

export const getOwnMessage = (t: TFunction, error: unknown): string => describeFailure(t, error) ?? t('internalError');

/** `provider` is the name of the single sign-on, where one is known. */
export const describeAuthError = (t: TFunction, error: unknown, provider = 'SSO'): string =>
  error instanceof IdentityError
    ? t(authErrorToTranslation(error), { name: provider, error: getOwnMessage(t, error) })
    : getOwnMessage(t, error);
