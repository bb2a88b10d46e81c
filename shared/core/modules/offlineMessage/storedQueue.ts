import { call, delay, select } from 'typed-redux-saga';
import { isNative } from '../../runtime/isNative';
import { decodeEntry, readEntry } from '../../runtime/persistedEntry';
import { getStored, waitForRestored } from '../../runtime/persistence';
import { OFFLINE_MESSAGE_STORAGE_KEY } from './migrations';
import { selectOfflineMessage } from './selectors';
import type { OfflineMessageSlice, OfflineMessageState } from './types';

/** Doubles every time: a full phone may not store anything for hours. */
const FIRST_CHECK_PAUSE_MS = 10;
const LONGEST_CHECK_PAUSE_MS = 5_000;

/** For everyone who reads or fills the queue: what is in it earlier gives way to what the device has stored. */
export function* waitForRestoredQueue() {
  if (isNative()) yield* waitForRestored(OFFLINE_MESSAGE_STORAGE_KEY);
}

export async function readStoredQueue(): Promise<OfflineMessageState['queue']> {
  const text = await readEntry(OFFLINE_MESSAGE_STORAGE_KEY);
  const { queue = [] } = text === undefined ? {} : decodeEntry(text);
  return queue as OfflineMessageState['queue'];
}

/** Whether there are messages that a full device has not taken: they would be lost with the app. */
export function selectHasUnstoredMessages(state: OfflineMessageSlice): boolean {
  const stored = getStored(OFFLINE_MESSAGE_STORAGE_KEY);
  if (!stored) return false;
  const { queue = [] } = stored as Partial<OfflineMessageState>;
  const storedIds = new Set(queue.map(({ optimisticId }) => optimisticId));
  return selectOfflineMessage(state).queue.some(({ optimisticId }) => !storedIds.has(optimisticId));
}

/**
 * Ends once the device has stored whether the message is in the queue. Until then, closing the app would bring back the
 * queue as it was before: whatever else holds the message must not go yet, nor what the message needs.
 */
export function* waitUntilStored(optimisticId: string) {
  const isIn = (queue: OfflineMessageState['queue']) => queue.some((message) => message.optimisticId === optimisticId);
  for (let pause = FIRST_CHECK_PAUSE_MS; isNative(); pause = Math.min(2 * pause, LONGEST_CHECK_PAUSE_MS)) {
    const stored = yield* call(readStoredQueue);
    const { queue } = yield* select(selectOfflineMessage);
    if (isIn(stored) === isIn(queue)) return;
    yield* delay(pause);
  }
}
