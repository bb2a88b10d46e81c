/*
 * Brings a stored queue up to the present form in numbered steps. Step 0 is left to
 * getAsyncStorageMigration, step 1 drops forwards and turns texts and captions into partitions,
 * and step 2 gives files their present form. Steps 1 and 2 hand a missing state on as it is.
 */
import { InputPartitionHelper } from '../../domain/inputPartition/inputPartitionHelper';
import { getAsyncStorageMigration, type Migration } from '../../runtime/migrations';
import type { StoredState } from '../../runtime/persistedEntry';

export const OFFLINE_MESSAGE_STORAGE_KEY = 'offlineMessage';

/** A queued message as an earlier version wrote it. */
type StoredMessage = {
  type: string;
  text?: string;
  caption?: string;
  file?: { path: string; filename: string };
};

const fileTypes: ReadonlySet<string> = new Set(['audio', 'image', 'video', 'document']);
const captionedTypes: ReadonlySet<string> = new Set(['image', 'video']);

/**
 * A state stored without a queue counts as an empty one, so the steps can filter and map without a
 * check.
 */
const getQueue = ({ queue = [] }: StoredState) => queue as readonly StoredMessage[];

const toPartitions = (text = '') => [InputPartitionHelper.textToInputPartition(text)];

function withPartitions(message: StoredMessage): object {
  if (message.type === 'text') return { ...message, text: toPartitions(message.text) };
  if (captionedTypes.has(message.type) && message.caption)
    return { ...message, caption: toPartitions(message.caption) };
  return message;
}

/** Without its file nothing is left to send, and one such message must not cost all others. */
function withModernFile(message: StoredMessage): object[] {
  if (!fileTypes.has(message.type)) return [message];
  const { file } = message;
  // The file is built anew from path and filename, so anything else stored in it is dropped. The
  // empty array makes flatMap leave the message out.
  return file ? [{ ...message, file: { contentType: 'document', path: file.path, filename: file.filename } }] : [];
}

export const offlineMessageMigrations: Readonly<Record<number, Migration>> = {
  0: getAsyncStorageMigration(OFFLINE_MESSAGE_STORAGE_KEY, 0),
  1: (state) =>
    state && {
      ...state,
      queue: getQueue(state)
        .filter(({ type }) => type !== 'forwarded')
        .map(withPartitions),
    },
  // Names the fields to keep instead of spreading the state as step 1 does: a field that should
  // survive must be listed here.
  2: (state) =>
    state && {
      _persist: state._persist,
      backgroundSessionSentCount: state.backgroundSessionSentCount,
      lastActions: state.lastActions,
      queue: getQueue(state).flatMap(withModernFile),
    },
};
