import { tabs } from 'platform/tabs';
import { call, put, select, spawn, take, takeEvery } from 'typed-redux-saga';
import { restoreProperties } from '../../domain/record/properties';
import { waitForRestored } from '../../runtime/persistence';
import { waitFor } from '../../runtime/sagaHelpers';
import { MessageActions } from '../message/actions';
import { startOnPool } from '../pool/actions';
import { changeRoomUsersRequest, updateRoomRecord } from '../room/actions';
import { applyChosenTemplates } from '../schemaTemplate/actions';
import { UserActions, UserStateActions } from '../user/actions';
import { selectAuthState } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { MemoryStateActions } from './actions';
import {
  selectMemoryBlockedUserIds,
  selectNativeMemoryState,
  selectUnsentCorrections,
  selectUntoldNewMembers,
  selectUntoldRoomEdits,
  selectUntoldTemplates,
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

/** For the tab in which a message or a room was changed: one that repeats it could undo what is written there since. */
const getClaim = (id: string) => `untold ${id}`;

function* claimChangesSaga() {
  const { keepCorrection, forgetCorrection, keepRoomEdit, forgetRoomEdit } = MemoryStateActions;
  const claim = (id: string) => void tabs.claim(getClaim(id)).catch(console.error);
  yield* takeEvery(keepCorrection, ({ payload }) => claim(payload.correction.messageId));
  yield* takeEvery(forgetCorrection, ({ payload }) => tabs.release(getClaim(payload.correction.messageId)));
  yield* takeEvery(keepRoomEdit, ({ payload }) => claim(payload.roomId));
  yield* takeEvery(forgetRoomEdit, ({ payload }) => tabs.release(getClaim(payload.roomId)));
}

function* repeatCorrections() {
  for (const correction of yield* select(selectUnsentCorrections)) {
    if (!(yield* call(tabs.claim, getClaim(correction.messageId)))) continue;
    yield* put(MessageActions.editMessageTextRequest(correction));
  }
}

function* repeatRoomEdits() {
  for (const [roomId, kept] of Object.entries(yield* select(selectUntoldRoomEdits))) {
    if (!(yield* call(tabs.claim, getClaim(roomId)))) continue;
    // Each by itself, as it was made: one that is refused doesn't take the others along.
    for (const [key, property] of Object.entries(restoreProperties(kept))) {
      yield* put(updateRoomRecord({ roomId, update: { [key]: property } }));
    }
  }
}

function* repeatNewMembers() {
  for (const [roomId, addedUserIds] of Object.entries(yield* select(selectUntoldNewMembers))) {
    yield* put(changeRoomUsersRequest({ roomId, addedUserIds }));
  }
}

function* repeatTemplates() {
  const templates = yield* select(selectUntoldTemplates);
  if (templates.length > 0) yield* put(applyChosenTemplates({ templates }));
}

/** Somebody has written in a basement, and the app ended, or they signed out, before there was a network. */
function* repeatUnsentSaga() {
  yield* waitForRestored('sharedMemory');
  for (;;) {
    yield* waitFor((state: UserSlice) => selectAuthState(state) === 'signedIn');
    yield* repeatCorrections();
    yield* repeatRoomEdits();
    yield* repeatNewMembers();
    yield* repeatTemplates();
    yield* take(UserActions.userDisconnectedFromFirebase);
  }
}

export function* memorySagas() {
  yield* spawn(startOnRememberedPoolSaga);
  yield* spawn(blockRememberedUsersSaga);
  yield* spawn(claimChangesSaga);
  yield* spawn(repeatUnsentSaga);
}
