import type { TFunction } from 'i18next';
import { IdentityError } from 'platform/identity/identityError';
import { HttpError, NetworkError } from '../../backend/errors';

/** Whether it failed for want of a network, and would work with one. */
export const isOfflineFailure = (error: unknown): boolean =>
  error instanceof NetworkError || (error instanceof IdentityError && error.code === 'network');

const isRefusedAsTooMuch = (error: unknown): boolean =>
  (error instanceof HttpError && error.status === 429) ||
  (error instanceof IdentityError && error.code === 'too-many-requests');

/** Below a title that says what has failed: people can do something about a lost network. */
export const describeOfflineFailure = (t: TFunction, error: unknown): string | undefined =>
  isOfflineFailure(error) ? t('offlineDefaultMessage') : undefined;

/** What the error says of itself. Of a lost network, and of having asked for too much, people read in their language. */
export function describeFailure(t: TFunction, error: unknown): string | undefined {
  if (isOfflineFailure(error)) return t('offlineDefaultMessage');
  if (isRefusedAsTooMuch(error)) return t('tooManyRequests');
  return (error instanceof Error && error.message) || undefined;
}
