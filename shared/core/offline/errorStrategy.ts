import { HttpError } from '../backend/errors';
import type { FailureStrategy } from './taskManager';

/** A task that was refused is dropped: it would be refused again, and hold up all others for good. */
export const handleTaskError = (error: unknown): FailureStrategy =>
  HttpError.isWorthRepeating(error) ? 'halt' : 'skip';

/** Thrown by an operation that knows what to tell people of a refusal: the message, in their language. */
export class ExplainedError extends Error {
  override name = 'ExplainedError';
}
