import { HttpError } from '../../backend/errors';
import type { ModularRecordProperties } from '../../domain/record/types';
import { i18n } from '../../localisation';
import { ExplainedError } from '../../offline/errorStrategy';
import { OFFLINE_REDUCER_KEY, type OfflineSlice } from '../../offline/offlineState';
import type { OfflineTask } from '../../offline/types';
import { getStore } from '../../runtime/store';
import { selectRoomTitle } from '../room/roomOrCardSelectors';
import { describeGone, isConversationGone } from '../sending/isConversationGone';
import { returnUnsent } from '../sending/returnUnsent';
import { ModularFolderOfflineFeature } from './offlineFeature';
import type { AttachedFiles } from './operations/attachments';
import type { ModularFolderEdition } from './operations/edit';

type State = OfflineSlice & Parameters<typeof returnUnsent>[0] & Parameters<ReturnType<typeof selectRoomTitle>>[0];

/** What tasks say of the work in them: new records with their values, changes of values, and files. */
type Work = Partial<AttachedFiles> & {
  ids?: readonly string[];
  properties?: readonly ModularRecordProperties[];
  editions?: readonly ModularFolderEdition[];
};
const readWork = ({ payload }: OfflineTask) => payload as Work;

/** What is chosen is soon chosen again. */
const typedTypes: ReadonlySet<string> = new Set(['shortText', 'longText', 'number', 'currency']);

/** What was typed last into each field. */
function readWords(tasks: readonly OfflineTask[]): string[] {
  const words = new Map<string, string>();
  for (const { ids = [], properties = [], editions = [] } of tasks.map(readWork)) {
    const created = properties.map((values, index) => ({ id: ids[index], properties: Object.entries(values) }));
    for (const { id, properties } of [...created, ...editions]) {
      for (const [key, { columnType, value }] of properties) {
        if (typedTypes.has(columnType)) words.set(`${id} ${key}`, String(value ?? ''));
      }
    }
  }
  return [...words.values()].filter((text) => text.trim() !== '');
}

/**
 * What somebody has written and photographed for a record is still theirs when its whole conversation is gone, or when the
 * back end refuses the new record. What was for a record that alone is gone, the back end keeps in the conversation.
 */
export async function returnRefusedWork(task: OfflineTask, error: unknown): Promise<void> {
  const refusal = error instanceof ExplainedError ? error.cause : error;
  const { roomId, ids = [] } = readWork(task);
  if (!(refusal instanceof HttpError && refusal.status === 404) || roomId === undefined) return;
  // Before the store forgets the task.
  const state = getStore<State>().getState();
  const { operations = [] } = state[OFFLINE_REDUCER_KEY].features[ModularFolderOfflineFeature.name] ?? {};
  const isGone = await isConversationGone(roomId, refusal);
  if (!isGone && task.name !== 'create') return;

  const isLost = (other: OfflineTask) =>
    isGone ? readWork(other).roomId === roomId : other.dependencies.some((id) => ids.includes(id));
  const lost = operations.map(({ task }) => task).filter(isLost);
  returnUnsent(state, roomId, {
    ...(isGone ? describeGone(selectRoomTitle(roomId)(state)) : { title: i18n.t('formFolderAddError') }),
    otherWords: readWords(lost),
    otherPaths: lost.flatMap((other) => readWork(other).files ?? []).map(({ path }) => path),
  });
}
