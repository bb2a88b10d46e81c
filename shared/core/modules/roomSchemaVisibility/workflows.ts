import { spawn } from 'typed-redux-saga';
import { Firestore } from '../../backend/documents';
import type { RoomSchemaVisibility } from '../../domain/schema/types';
import { takeCountedDeep } from '../../runtime/sagaHelpers';
import { PoolStateActions } from '../pool/actions';
import { followUntil } from '../user/follow';
import { RoomSchemaVisibilityActions, RoomSchemaVisibilityStateActions } from './actions';
import { RoomSchemaVisibilityDelaySnapshot, RoomSchemaVisibilityOptimisticSaga } from './optimisticBundle';

function* subscribeToRoomSchemaVisibilitySaga() {
  yield* takeCountedDeep(
    RoomSchemaVisibilityActions.subscribe,
    RoomSchemaVisibilityActions.unsubscribe,
    function* (_, { payload: { roomId } }) {
      // A room of another pool is opened first and the pool switched then, which empties the slice: it's read again.
      for (;;) {
        yield* followUntil<RoomSchemaVisibility>(
          PoolStateActions.setPoolLocation.type,
          (deliver) => Firestore.subscribeToRoomSchemaVisibility(roomId, deliver),
          (visibility) =>
            RoomSchemaVisibilityDelaySnapshot(RoomSchemaVisibilityStateActions.setWithMerge, {
              roomId,
              data: [visibility],
            }),
        );
      }
    },
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload }) => payload.roomId,
  );
}

export function* roomSchemaVisibilitySagas() {
  yield* spawn(subscribeToRoomSchemaVisibilitySaga);
  yield* spawn(RoomSchemaVisibilityOptimisticSaga);
}
