/*
 * Holds the queue of unsent messages, the answered ones, a counter of sent messages and a short
 * log. An action goes through queueReducer first, and reducer then adds a log entry if isLogged
 * accepts it. Changes to the queue go through changeQueue, which bypasses drafts, while the
 * counter is changed on the draft itself. The queue stays sorted by writtenAt: adding raises a
 * time that is too low, taking up sorts, and the other changes keep the order.
 */
import { createReducer, type Draft, isAnyOf, original, type UnknownAction } from '@reduxjs/toolkit';
import { isNative } from '../../runtime/isNative';
import { createAsyncMigrate } from '../../runtime/migrations';
import { type PersistConfig, persistReducer } from '../../runtime/persistence';
import { updateNetworkState } from '../app/actions';
import { MessageHelper } from '../message/messageHelper';
import { getKeyFromMessage } from '../message/order';
import { MessageDataStateActions } from '../messageData/actions';
import { deleteOptimisticMessage } from '../sending/actions';
import { UserActions } from '../user/actions';
import {
  addOfflineMessage,
  errorSendingOfflineMessage,
  incrementSentCount,
  logOfflineMessageEvent,
  OfflineMessageStateActions,
  offlineMessageSendFailure,
  offlineMessageSendSuccess,
  retrySendingOfflineMessage,
  stopBackgroundServiceRequest,
} from './actions';
import { OFFLINE_MESSAGE_STORAGE_KEY, offlineMessageMigrations } from './migrations';
import type { OfflineMessage, OfflineMessageState } from './types';

/**
 * The version is the highest key of offlineMessageMigrations. A new stored form needs the next
 * number here and a step under it there.
 */
export const offlineMessagePersistConfig: PersistConfig<OfflineMessageState> = {
  key: OFFLINE_MESSAGE_STORAGE_KEY,
  version: 2,
  gathered: ['queue', 'answered'],
  migrate: createAsyncMigrate(offlineMessageMigrations),
};

const LOG_LENGTH = 21;

const initialState: OfflineMessageState = { queue: [], answered: [], backgroundSessionSentCount: 0, lastActions: [] };

/**
 * What leaves an entry in lastActions. Adding a message or counting a sent one doesn't.
 */
const isLogged = isAnyOf(
  logOfflineMessageEvent,
  stopBackgroundServiceRequest,
  offlineMessageSendSuccess,
  errorSendingOfflineMessage,
  offlineMessageSendFailure,
  updateNetworkState,
);

type Queue = OfflineMessageState['queue'];

/** Works on the plain state: drafts of a long queue take longer than all else that is done for a message. */
function changeQueue(state: Draft<OfflineMessageState>, change: (queue: Queue) => Queue): OfflineMessageState {
  // original gives the state from before the action, and undefined for anything but a draft. The
  // draft must come here unchanged, because Immer throws when a case reducer both changes its
  // draft and returns another value.
  const plain = original(state) as OfflineMessageState;
  return { ...plain, queue: change(plain.queue) };
}

/**
 * An id that isn't in the queue changes no message. getSendingQueue leaves out the messages marked
 * here until the mark is taken off.
 */
const markError = (state: Draft<OfflineMessageState>, id: string, hasError: boolean) =>
  changeQueue(state, (queue) =>
    queue.map((message) => (message.optimisticId === id ? { ...message, hasError } : message)),
  );

/** Whoever takes back a message may have forwarded it before. There it leaves by itself, as nothing is left to forward. */
function releaseForwards(queue: Queue, id: string): Queue {
  const isForward = (message: OfflineMessage) => message.type === 'forwarded' && message.initialMessage.id === id;
  const source = queue.find(({ optimisticId }) => optimisticId === id);
  // Without the source in the queue there is nothing to copy, and the forwards stay as they are.
  if (!source || !queue.some(isForward)) return queue;
  return queue.map((message): OfflineMessage => {
    // isForward returns a plain boolean, so the type is tested here too: that lets TypeScript see
    // preserveCaptions below.
    if (message.type !== 'forwarded' || !isForward(message)) return message;
    const { roomId, optimisticId, writtenAt, hasError, preserveCaptions } = message;
    // If text 'a' is taken back while 'b' forwards it to another room, 'b' becomes a text with the
    // content of 'a' but keeps its own room, id, time and error mark. A source that is a forward
    // itself passes on its initialMessage.
    const own = { ...source, roomId, optimisticId, writtenAt, hasError, answerTo: undefined };
    if (!('file' in own)) return own;
    // The copy has the same file path as the source. deleteOfflineMessageSaga looks for that path
    // in the queue and then leaves the file in place.
    return { ...own, caption: preserveCaptions ? own.caption : undefined, directoryId: undefined };
  });
}

function forgetAnswered(state: Draft<OfflineMessageState>, ids: ReadonlySet<string | undefined>) {
  const plain = original(state) as OfflineMessageState;
  const answered = plain.answered.filter(({ optimisticId }) => !ids.has(optimisticId));
  // Returning undefined tells createReducer to keep the state it has, so selectors see no change
  // when no id matched.
  return answered.length < plain.answered.length ? { ...plain, answered } : undefined;
}

/** Signing out changes nothing in the queue: whoever wrote the messages finds them again. */
const queueReducer = createReducer(initialState, (builder) => {
  builder
    .addCase(addOfflineMessage, (state, { payload }) =>
      changeQueue(state, (queue) => {
        // The room shows by this time what was written first, and a clock can't tell two messages of one moment apart.
        const writtenAt = Math.max(payload.writtenAt, (queue.at(-1)?.writtenAt ?? 0) + 1);
        // If the last message has 1000, one written at 1000 or, after the clock was set back, at
        // 900 gets 1001. In an empty queue the message keeps its own time.
        return [...queue, { ...payload, writtenAt }];
      }),
    )
    .addCase(OfflineMessageStateActions.takeUp, (state, { payload }) =>
      // As it is stored: changed, it would be another message there, and the stored one would be sent some day.
      changeQueue(state, (queue) => [...queue, payload].sort((one, other) => one.writtenAt - other.writtenAt)),
    )
    .addCase(OfflineMessageStateActions.deleteOfflineMessage, (state, { payload }) =>
      changeQueue(state, (queue) => queue.filter(({ optimisticId }) => optimisticId !== payload)),
    )
    .addCase(deleteOptimisticMessage, (state, { payload }) =>
      changeQueue(state, (queue) => releaseForwards(queue, payload.optimisticId)),
    )
    .addCase(OfflineMessageStateActions.keepAnswered, (state, { payload }) => {
      const plain = original(state) as OfflineMessageState;
      return { ...plain, answered: [...plain.answered, { ...payload, writtenAt: Date.now() }] };
    })
    .addCase(OfflineMessageStateActions.forgetAnswered, (state, { payload }) =>
      forgetAnswered(state, new Set([payload])),
    )
    .addCase(MessageDataStateActions.addMessages, (state, { payload }) => {
      // Spares the walk through the added messages when nobody waits for them.
      if (state.answered.length === 0) return undefined;
      const stored = Object.values(payload.messages).filter(MessageHelper.isPersisted);
      // An answered message goes once a persisted one arrives whose key equals its optimisticId.
      return forgetAnswered(state, new Set(stored.map(getKeyFromMessage)));
    })
    .addCase(UserActions.userDisconnectedFromFirebase, (state) => {
      // Unlike the queue, this list is emptied for everybody, whoever wrote the messages.
      state.answered = [];
    })
    .addCase(errorSendingOfflineMessage, (state, { payload }) => markError(state, payload, true))
    .addCase(retrySendingOfflineMessage, (state, { payload }) => markError(state, payload, false))
    .addCase(incrementSentCount, (state) => {
      state.backgroundSessionSentCount += 1;
    })
    .addCase(stopBackgroundServiceRequest, (state) => {
      state.backgroundSessionSentCount = 0;
    });
});

/**
 * The logged actions whose payload is a message, with its text or file.
 */
const carriesMessage = isAnyOf(offlineMessageSendSuccess, offlineMessageSendFailure);

/** The log stays on the device when its user signs out, so of a message it says only which one it was. */
function withoutContent(action: UnknownAction): UnknownAction {
  if (!carriesMessage(action)) return action;
  const { type, roomId, optimisticId } = action.payload;
  // The type in the payload is the kind of message, such as 'text'. That of the action itself
  // comes from the spread.
  return { ...action, payload: { type, roomId, optimisticId } };
}

function reducer(state: OfflineMessageState | undefined, action: UnknownAction): OfflineMessageState {
  // Runs first, so that the entry is added to the state the action has led to, and an undefined
  // state has become the initial one.
  const next = queueReducer(state, action);
  if (!isLogged(action)) return next;
  const entry = { date: Date.now(), action: withoutContent(action) };
  // The new entry goes in front and the cut is made at the end, so the oldest one falls out once
  // there are 22.
  return { ...next, lastActions: [entry, ...next.lastActions].slice(0, LOG_LENGTH) };
}

/**
 * waitForRestoredQueue makes the same distinction: it waits just where persistReducer is used.
 */
export const offlineMessageReducers = isNative() ? persistReducer(offlineMessagePersistConfig, reducer) : reducer;
