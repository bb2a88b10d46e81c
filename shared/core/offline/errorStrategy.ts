import { IdentityError } from 'platform/identity/identityError';
import { HttpError } from '../backend/errors';
import type { FailureStrategy } from './taskManager';

/** An expired token that can't be renewed offline says as little about the task as a request without an answer. */
const isUnanswered = (error: unknown) =>
  HttpError.isWorthRepeating(error) || (error instanceof IdentityError && error.code === 'network');

/** A task that was refused is dropped: it would be refused again, and hold up all others for good. */
export const handleTaskError = (error: unknown): FailureStrategy => (isUnanswered(error) ? 'halt' : 'skip');
