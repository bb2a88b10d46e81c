import { alerts } from 'platform/alerts';
import { sharing } from 'platform/sharing';
import type { InputPartition } from '../../domain/attachment';
import { InputPartitionHelper } from '../../domain/inputPartition/inputPartitionHelper';
import { i18n } from '../../localisation';
import { BatchActions } from '../../runtime/batching';
import { getStore } from '../../runtime/store';
import { selectDraft } from '../draft/selectors';
import type { DraftSlice } from '../draft/types';
import { stagedFiles } from '../fileBucket/stagedFiles';
import { forgetOfflineMessage } from '../offlineMessage/actions';
import { selectOwnQueue } from '../offlineMessage/selectors';
import type { OfflineMessage, OfflineMessageSlice } from '../offlineMessage/types';
import { selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { isConversationMissing } from './isConversationGone';
import { getUsernameFromUserId } from './useMentionAwareTextState';

type State = DraftSlice & OfflineMessageSlice & UserSlice;

const getWords = (message: OfflineMessage): readonly InputPartition[] =>
  message.type === 'text' ? message.text : ('caption' in message && message.caption) || [];

/** What the user has written in the room and nobody has got, with what is still in the field. */
function readUnsentWords(state: State, roomId: string): readonly string[] {
  const waiting = selectOwnQueue(state).filter((message) => message.roomId === roomId);
  return [...waiting.map(getWords), selectDraft(selectCurrentUserId(state), roomId)(state)]
    .map((words) => InputPartitionHelper.inputPartitionsToText(words, getUsernameFromUserId))
    .filter((text) => text.trim() !== '');
}

const readUnsentFiles = (state: State, roomId: string): readonly string[] =>
  selectOwnQueue(state).flatMap((message) =>
    message.roomId === roomId && 'file' in message ? [message.file.path] : [],
  );

/** Words and files by room id. The refusal of a message and the end of its conversation come together. */
const returned = new Map<string, readonly string[]>();

type Unsent = { roomId: string; title: string; message: string; words: string; paths: readonly string[] };

type Loss = {
  title: string;
  message?: string;
  /** What was for something else in the conversation, such as its records. */
  otherWords?: readonly string[];
  otherPaths?: readonly string[];
};

/** Until their author has answered, refused messages stay in the queue: the app may end before anybody has read of them. */
async function forgetRefused(roomId: string): Promise<void> {
  const store = getStore<State>();
  const refused = selectOwnQueue(store.getState()).filter((message) => message.hasError && message.roomId === roomId);
  // Elsewhere they can be sent again.
  if (refused.length === 0 || !(await isConversationMissing(roomId))) return;
  const actions = refused.flatMap(({ optimisticId }) => forgetOfflineMessage(optimisticId));
  store.dispatch(BatchActions({ actions }));
  await stagedFiles.leave(refused.flatMap((message) => ('file' in message ? [message.file.path] : [])));
}

/** Not every phone's sheet takes words beside files. Whoever closes it, or gets none, is asked once more. */
async function handOver(unsent: Unsent): Promise<void> {
  const { roomId, words, paths } = unsent;
  if (words !== '') sharing.copyToClipboard(words).catch(console.error);
  const outcome = paths.length === 0 ? 'shared' : await sharing.share({ paths }).catch(console.error);
  if (!outcome || outcome === 'dismissed') offer(unsent);
  else await forgetRefused(roomId);
}

function offer(unsent: Unsent): void {
  const { roomId, title, message, paths } = unsent;
  alerts.show({
    title,
    message,
    buttons: [
      { text: i18n.t(paths.length > 0 ? 'share' : 'copy'), onPress: () => void handOver(unsent) },
      { text: i18n.t('close'), style: 'cancel', onPress: () => void forgetRefused(roomId) },
    ],
    isPersonal: true,
  });
}

/**
 * For words and files in a conversation that is gone: they are still their author's, who couldn't get at them any more.
 * Answers whether there are any that the user hasn't been given before.
 */
export function returnUnsent(state: State, roomId: string, loss: Loss): boolean {
  const { title, message, otherWords = [], otherPaths = [] } = loss;
  const texts = [...readUnsentWords(state, roomId), ...otherWords];
  const paths = [...readUnsentFiles(state, roomId), ...otherPaths];
  const known = returned.get(roomId) ?? [];
  if ([...texts, ...paths].every((one) => known.includes(one))) return false;
  returned.set(roomId, [...known, ...texts, ...paths]);
  const words = texts.join('\n\n');
  const parts = [
    message,
    words !== '' && `${i18n.t('modularFolderLostAnswers')}\n\n${words}`,
    paths.length > 0 && i18n.t('unsentFilesKept'),
  ];
  offer({ roomId, title, message: parts.filter(Boolean).join('\n\n'), words, paths });
  return true;
}
