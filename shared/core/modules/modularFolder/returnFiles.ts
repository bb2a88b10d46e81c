import { HttpError } from '../../backend/errors';
import { i18n } from '../../localisation';
import { OFFLINE_REDUCER_KEY, type OfflineSlice } from '../../offline/offlineState';
import type { OfflineTask } from '../../offline/types';
import { getStore } from '../../runtime/store';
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
 * have reached the back end, which keeps them in the conversation.
 */
export function returnRefusedFiles(task: OfflineTask, error: unknown): void {
  const isGone = error instanceof HttpError && error.status === 404;
  const { roomId } = task.payload as Partial<AttachedFiles>;
  if (!isGone || roomId === undefined || task.answers) return;
  const state = getStore<State>().getState();
  const otherPaths = readWaitingPaths(state, roomId);
  const isRecordNew = task.name === 'create';
  const title = i18n.t(isRecordNew ? 'formFolderAddError' : 'conversationNotAccessible');
  if (otherPaths.length > 0) returnUnsent(state, roomId, { title, otherPaths });
}
