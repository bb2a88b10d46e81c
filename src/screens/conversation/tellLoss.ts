import { alerts } from 'platform/alerts';
import { sharing } from 'platform/sharing';
import { InputPartitionHelper } from 'shared/core/domain/inputPartition';
import type { InputPartition } from 'shared/core/domain/message';
import { i18n } from 'shared/core/localisation';
import { showInfo } from 'shared/core/modules/alert';
import { type DraftSlice, selectDraft } from 'shared/core/modules/draft';
import { type OfflineMessage, type OfflineMessageSlice, selectOwnQueue } from 'shared/core/modules/offlineMessage';
import { getUsernameFromUserId } from 'shared/core/modules/sending';
import { selectCurrentUserId, type UserSlice } from 'shared/core/modules/user';

const getWords = (message: OfflineMessage): readonly InputPartition[] =>
  message.type === 'text' ? message.text : ('caption' in message && message.caption) || [];

/** What the user has written in the room and nobody has got, with what is still in the field. */
const selectUnsentWords = (roomId: string) => (state: DraftSlice & OfflineMessageSlice & UserSlice) =>
  [
    ...selectOwnQueue(state)
      .filter((message) => message.roomId === roomId)
      .map(getWords),
    selectDraft(selectCurrentUserId(state), roomId)(state),
  ]
    .map((words) => InputPartitionHelper.inputPartitionsToText(words, getUsernameFromUserId))
    .filter((text) => text.trim() !== '')
    .join('\n\n');

type Loss = { roomId: string; reason: { title: string; message?: string } };
type Store = {
  getState: () => DraftSlice & OfflineMessageSlice & UserSlice;
  dispatch: (action: ReturnType<typeof showInfo>) => unknown;
};

/** Says why a conversation is gone. Words that were to be sent there are still their writer's, who sees them here for the last time. */
export function tellLoss({ getState, dispatch }: Store, { roomId, reason }: Loss): void {
  const words = selectUnsentWords(roomId)(getState());
  if (words === '') {
    dispatch(showInfo(reason));
    return;
  }
  const { title, message } = reason;
  alerts.show({
    title,
    message: [message, i18n.t('modularFolderLostAnswers'), words].filter(Boolean).join('\n\n'),
    buttons: [
      { text: i18n.t('copy'), onPress: () => void sharing.copyToClipboard(words).catch(console.error) },
      { text: i18n.t('close'), style: 'cancel' },
    ],
  });
}
