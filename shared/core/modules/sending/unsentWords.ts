import { alerts } from 'platform/alerts';
import { sharing } from 'platform/sharing';
import type { InputPartition } from '../../domain/attachment';
import { InputPartitionHelper } from '../../domain/inputPartition/inputPartitionHelper';
import { i18n } from '../../localisation';
import { selectDraft } from '../draft/selectors';
import type { DraftSlice } from '../draft/types';
import { selectOwnQueue } from '../offlineMessage/selectors';
import type { OfflineMessage, OfflineMessageSlice } from '../offlineMessage/types';
import { selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { getUsernameFromUserId } from './useMentionAwareTextState';

type State = DraftSlice & OfflineMessageSlice & UserSlice;

const getWords = (message: OfflineMessage): readonly InputPartition[] =>
  message.type === 'text' ? message.text : ('caption' in message && message.caption) || [];

/** What the user has written in the room and nobody has got, with what is still in the field. */
function readUnsentWords(state: State, roomId: string): string {
  const waiting = selectOwnQueue(state).filter((message) => message.roomId === roomId);
  return [...waiting.map(getWords), selectDraft(selectCurrentUserId(state), roomId)(state)]
    .map((words) => InputPartitionHelper.inputPartitionsToText(words, getUsernameFromUserId))
    .filter((text) => text.trim() !== '')
    .join('\n\n');
}

/** By room id. The refusal of a message and the end of its conversation come together. */
const returned = new Map<string, string>();

/**
 * For words in a conversation that is gone: they are still their writer's, who couldn't get at them any more. Answers
 * whether there are any that the user hasn't been given before.
 */
export function returnUnsentWords(
  state: State,
  roomId: string,
  { title, message }: { title: string; message?: string },
) {
  const words = readUnsentWords(state, roomId);
  if (words === '' || returned.get(roomId)?.includes(words)) return false;
  returned.set(roomId, words);
  alerts.show({
    title,
    message: [message, i18n.t('modularFolderLostAnswers'), words].filter(Boolean).join('\n\n'),
    buttons: [
      { text: i18n.t('copy'), onPress: () => void sharing.copyToClipboard(words).catch(console.error) },
      { text: i18n.t('close'), style: 'cancel' },
    ],
  });
  return true;
}
