import type { TFunction } from 'i18next';
import { IdentityError } from 'platform/identity/identityError';
import { NetworkError } from '../../backend/errors';

/** Whether it failed for want of a network, and would work with one. */
export const isOfflineFailure = (error: unknown): boolean =>
  error instanceof NetworkError || (error instanceof IdentityError && error.code === 'network');

/** What the error says of itself. Of a lost network people read in their language, not in the phone's own words. */
export function describeFailure(t: TFunction, error: unknown): string | undefined {
  if (isOfflineFailure(error)) return t('offlineDefaultMessage');
  return (error instanceof Error && error.message) || undefined;
}
