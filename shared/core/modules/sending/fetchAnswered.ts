import { call, delay, put, select } from 'typed-redux-saga';
import { HttpError } from '../../backend/errors';
import { waitFor } from '../../runtime/sagaHelpers';
import { isNetworkFree } from '../messageData/fetchingAhead';
import { OfflineMessageStateActions } from '../offlineMessage/actions';
import { selectOwnAnswered, selectParams } from '../offlineMessage/selectors';
import { deleteOptimisticMessage } from './actions';
import { findSentId } from './delivery';

/** An open conversation hears of its messages sooner. */
const PAUSE_MS = 5_000;
/** Nobody waits for this: documents that don't answer aren't asked all the time. */
const SILENCE_PAUSE_MS = 60_000;

function selectNext(state: Parameters<typeof selectParams>[0]) {
  const [next] = selectOwnAnswered(state);
  return next && isNetworkFree(state) && selectParams(state).sendableQueue.length === 0 ? next : undefined;
}

/** Of what has left for a conversation that isn't open, the documents come onto the device by being looked for. */
export function* fetchAnsweredSaga() {
  for (;;) {
    yield* waitFor(selectNext);
    yield* delay(PAUSE_MS);
    for (let message = yield* select(selectNext); message; message = yield* select(selectNext)) {
      const { roomId, optimisticId } = message;
      try {
        yield* call(findSentId, roomId, optimisticId);
      } catch (error) {
        if (HttpError.isWorthRepeating(error)) {
          yield* delay(SILENCE_PAUSE_MS);
          break;
        }
        // Its conversation is gone, or closed to the user.
        yield* put(deleteOptimisticMessage({ roomId, optimisticId }));
      }
      yield* put(OfflineMessageStateActions.forgetAnswered(optimisticId));
    }
  }
}
