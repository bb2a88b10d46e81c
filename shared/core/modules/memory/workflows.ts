import { put, select, spawn } from 'typed-redux-saga';
import type { ModularRecordProperties } from '../../domain/record/types';
import { parseDate } from '../../runtime/helpers';
import { waitForRestored } from '../../runtime/persistence';
import { waitFor } from '../../runtime/sagaHelpers';
import { MessageActions } from '../message/actions';
import { startOnPool } from '../pool/actions';
import { changeRoomUsersRequest, updateRoomRecord } from '../room/actions';
import { UserStateActions } from '../user/actions';
import { selectAuthState } from '../user/selectors';
import type { UserSlice } from '../user/types';
import {
  selectMemoryBlockedUserIds,
  selectNativeMemoryState,
  selectUnsentCorrections,
  selectUntoldNewMembers,
  selectUntoldRoomEdits,
} from './selectors';

function* startOnRememberedPoolSaga() {
  yield* waitForRestored('memory');
  yield* waitFor((state: UserSlice) => selectAuthState(state) !== 'loading');
  const authState = yield* select(selectAuthState);
  const { startPoolId } = yield* select(selectNativeMemoryState);
  if (authState === 'signedIn' && startPoolId) yield* put(startOnPool({ poolId: startPoolId }));
}

function* blockRememberedUsersSaga() {
  yield* waitForRestored('sharedMemory');
  const userIds = Object.keys(yield* select(selectMemoryBlockedUserIds));
  if (userIds.length > 0) yield* put(UserStateActions.addBlockedUsers({ userIds }));
}

/** The phone may have ended the app before there was a network. */
function* repeatCorrectionsSaga() {
  yield* waitForRestored('sharedMemory');
  yield* waitFor((state: UserSlice) => selectAuthState(state) === 'signedIn');
  for (const correction of yield* select(selectUnsentCorrections)) {
    yield* put(MessageActions.editMessageTextRequest(correction));
  }
}

/** Texts alone are kept, also of dates. */
const toProperties = (kept: ModularRecordProperties): ModularRecordProperties =>
  Object.fromEntries(
    Object.entries(kept).map(([key, property]) => [
      key,
      property.columnType === 'date' && property.value ? { ...property, value: parseDate(property.value) } : property,
    ]),
  );

/** Somebody has changed a room in a basement, and the app ended before there was a network. */
function* repeatRoomEditsSaga() {
  yield* waitForRestored('sharedMemory');
  yield* waitFor((state: UserSlice) => selectAuthState(state) === 'signedIn');
  const edits = yield* select(selectUntoldRoomEdits);
  for (const [roomId, kept] of Object.entries(edits ?? {})) {
    // Each by itself, as it was made: one that is refused doesn't take the others along.
    for (const [key, property] of Object.entries(toProperties(kept))) {
      yield* put(updateRoomRecord({ roomId, update: { [key]: property } }));
    }
  }
}

/** The same, of people who were to join a room. */
function* repeatNewMembersSaga() {
  yield* waitForRestored('sharedMemory');
  yield* waitFor((state: UserSlice) => selectAuthState(state) === 'signedIn');
  const newMembers = yield* select(selectUntoldNewMembers);
  for (const [roomId, addedUserIds] of Object.entries(newMembers ?? {})) {
    yield* put(changeRoomUsersRequest({ roomId, addedUserIds }));
  }
}

export function* memorySagas() {
  yield* spawn(startOnRememberedPoolSaga);
  yield* spawn(blockRememberedUsersSaga);
  yield* spawn(repeatCorrectionsSaga);
  yield* spawn(repeatRoomEditsSaga);
  yield* spawn(repeatNewMembersSaga);
}
