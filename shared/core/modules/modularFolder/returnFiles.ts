import { HttpError } from '../../backend/errors';
import { i18n } from '../../localisation';
import { OFFLINE_REDUCER_KEY, type OfflineSlice } from '../../offline/offlineState';
import type { OfflineTask } from '../../offline/types';
import { getStore } from '../../runtime/store';
import { isConversationGone } from '../sending/isConversationGone';
import { returnUnsent } from '../sending/returnUnsent';
import { ModularFolderOfflineFeature } from './offlineFeature';
import type { AttachedFiles } from './operations/attachments';

type State = OfflineSlice & Parameters<typeof returnUnsent>[0];

const readFiles = ({ name, payload }: OfflineTask): AttachedFiles | undefined =>
  name === 'addAttachment' ? (payload as AttachedFiles) : undefined;

/** Of all that waits for the records of the room, the refused task included. */
function readWaitingPaths(state: OfflineSlice, roomId: string): string[] {
  const { operations = [] } = state[OFFLINE_REDUCER_KEY].features[ModularFolderOfflineFeature.name] ?? {};
  const waiting = operations.flatMap(({ task }) => readFiles(task) ?? []);
  return waiting.flatMap((attached) => (attached.roomId === roomId ? attached.files.map(({ path }) => path) : []));
}

/**
 * Photos for a record are still their author's when its whole conversation is gone. Those for a record that alone is gone
 * have reached the back end, which keeps them in the conversation, unless it never had the record.
 */
export async function returnRefusedFiles(task: OfflineTask, error: unknown): Promise<void> {
  const { roomId } = task.payload as Partial<AttachedFiles>;
  if (!(error instanceof HttpError && error.status === 404) || roomId === undefined) return;
  // Before the store forgets the task.
  const state = getStore<State>().getState();
  const otherPaths = readWaitingPaths(state, roomId);
  if (otherPaths.length === 0) return;
  const isRecordNew = task.name === 'create';
  if (!isRecordNew && !(await isConversationGone(roomId, error))) return;
  const title = i18n.t(isRecordNew ? 'formFolderAddError' : 'conversationNotAccessible');
  returnUnsent(state, roomId, { title, otherPaths });
}
