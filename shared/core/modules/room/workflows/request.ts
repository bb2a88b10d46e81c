import type { UnknownAction } from '@reduxjs/toolkit';
import { call, put } from 'typed-redux-saga';
import { BatchActions } from '../../../runtime/batching';

/**
 * Asks the back end for a change that the store shows already. When it refuses, the given actions take the change back
 * and tell the user, in one update of the store. Answers whether it was done.
 */
export function* requestChange(
  request: () => Promise<unknown>,
  takeBack: (error: unknown) => readonly UnknownAction[],
) {
  try {
    yield* call(request);
  } catch (error) {
    yield* put(BatchActions({ actions: takeBack(error) }));
    return false;
  }
  return true;
}
