import type { UnknownAction } from '@reduxjs/toolkit';
import { tabs } from 'platform/tabs';
import { buffers, channel } from 'redux-saga';
import { call, put, select, take, takeEvery } from 'typed-redux-saga';
import { restoreProperties } from '../../domain/record/properties';
import { takeEndedTabs } from '../../runtime/endedTabs';
import { decodeEntry, readEntry } from '../../runtime/persistedEntry';
import { waitForRestored } from '../../runtime/persistence';
import { waitFor } from '../../runtime/sagaHelpers';
import { MessageActions } from '../message/actions';
import { changeRoomUsersRequest, updateRoomRecord } from '../room/actions';
import { applyChosenTemplates } from '../schemaTemplate/actions';
import { UserActions } from '../user/actions';
import { selectAuthState } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { MemoryStateActions } from './actions';
import {
  selectUnsentCorrections,
  selectUntoldChoices,
  selectUntoldNewMembers,
  selectUntoldRoomEdits,
  selectUntoldTemplates,
} from './selectors';
import type { MemorySlice, SharedMemoryState } from './types';

/** For the tab in which a message or a room was changed: one that repeats it could undo what is written there since. */
const getClaim = (id: string) => `untold ${id}`;
/** Of the messages and rooms that were changed in this one, and of those that it has taken up. */
const ownIds = new Set<string>();

/** Whether this tab is to repeat a change: no other one has it, and it isn't on its way from here. */
function* takeUp(id: string) {
  return !ownIds.has(id) && (yield* call(tabs.claim, getClaim(id)));
}

export function* claimChangesSaga() {
  const { keepCorrection, forgetCorrection, keepRoomEdit, forgetRoomEdit, keepChoice, forgetChoice } =
    MemoryStateActions;
  function claim(id: string): void {
    ownIds.add(id);
    tabs.claim(getClaim(id)).catch(console.error);
  }
  function release(id: string): void {
    ownIds.delete(id);
    tabs.release(getClaim(id));
  }
  yield* takeEvery(keepCorrection, ({ payload }) => claim(payload.correction.messageId));
  yield* takeEvery(forgetCorrection, ({ payload }) => release(payload.correction.messageId));
  yield* takeEvery(keepRoomEdit, ({ payload }) => claim(payload.roomId));
  yield* takeEvery(forgetRoomEdit, ({ payload }) => release(payload.roomId));
  yield* takeEvery(keepChoice, ({ payload }) => claim(payload.key));
  yield* takeEvery(forgetChoice, ({ payload }) => release(payload.key));
}

type Told = UnknownAction & { meta?: { isFromOtherTab?: true } };

/** A tab that opened while a change waited in another one has it as well, and would tell it again after a sign-in. */
export function* forgetToldSaga() {
  const { forgetCorrection, forgetRoomEdit, forgetChoice, forgetNewMembers, forgetTemplate } = MemoryStateActions;
  const news = channel<Told>(buffers.expanding());
  const tell = tabs.connect<Told>('untold', news.put);
  yield* takeEvery([forgetCorrection, forgetRoomEdit, forgetChoice, forgetNewMembers, forgetTemplate], (told: Told) => {
    if (!told.meta?.isFromOtherTab) tell(told);
  });
  yield* waitForRestored('sharedMemory');
  yield* takeEvery(news, function* (told) {
    // Chosen anew in this tab, it has yet to be told.
    const isNewer = forgetChoice.match(told) && ownIds.has(told.payload.key);
    if (!isNewer) yield* put({ ...told, meta: { isFromOtherTab: true } });
  });
}

type State = MemorySlice & UserSlice;

function* repeatCorrections(state: State) {
  for (const correction of Object.values(selectUnsentCorrections(state))) {
    if (!(yield* takeUp(correction.messageId))) continue;
    yield* put(MessageActions.editMessageTextRequest(correction));
  }
}

function* repeatRoomEdits(state: State) {
  for (const [roomId, kept] of Object.entries(selectUntoldRoomEdits(state))) {
    if (!(yield* takeUp(roomId))) continue;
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

function* repeatChoices(state: State) {
  for (const [key, action] of Object.entries(selectUntoldChoices(state))) {
    // What the store has cannot be marked on its way.
    if (yield* takeUp(key)) yield* put({ ...action });
  }
}

function* repeatTemplates() {
  const templates = Object.values(yield* select(selectUntoldTemplates));
  if (templates.length > 0) yield* put(applyChosenTemplates({ templates }));
}

/** What a tab that has ended was still to tell lies in the storage: it may have come there after this one has read that. */
function* repeatLeft() {
  const text = yield* call(readEntry, 'sharedMemory');
  if (text === undefined) return;
  const { memory, ...state } = yield* select((all: State) => all);
  const left = { ...state, memory: { ...memory, shared: decodeEntry(text) as SharedMemoryState } };
  yield* repeatCorrections(left);
  yield* repeatRoomEdits(left);
  yield* repeatChoices(left);
}

/** Somebody has written in a basement, and the app ended, or they signed out, before there was a network. */
export function* repeatUntoldSaga() {
  yield* waitForRestored('sharedMemory');
  yield* takeEndedTabs(repeatLeft);
  for (;;) {
    yield* waitFor((state: UserSlice) => selectAuthState(state) === 'signedIn');
    const state = yield* select((all: State) => all);
    yield* repeatCorrections(state);
    yield* repeatRoomEdits(state);
    yield* repeatChoices(state);
    yield* repeatNewMembers();
    yield* repeatTemplates();
    yield* take(UserActions.userDisconnectedFromFirebase);
    ownIds.clear();
  }
}
