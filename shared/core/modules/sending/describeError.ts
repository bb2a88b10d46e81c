import { HttpError } from '../../backend/errors';
import type { UnsentMessageReference } from './actions';

export const getErrorMessage = (error: unknown): string => (error instanceof Error ? error.message : String(error));

/** For the analytics: why which message could not be sent. */
export const describeError = (error: unknown, { roomId, optimisticId }: UnsentMessageReference) => ({
  error_status: error instanceof HttpError ? error.status : undefined,
  error_message: getErrorMessage(error),
  room_id: roomId,
  request_id: optimisticId,
});
