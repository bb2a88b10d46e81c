import { useSelector } from 'react-redux';
import { useMessageDate } from 'shared/components/message';
import { InputPartitionHelper } from 'shared/core/domain/inputPartition';
import { getUsernameFromUserId } from 'shared/core/modules/sending';
import { selectUsername } from 'shared/core/modules/user';
import type { DisplayableResult } from '../SearchConversationContext';
import { getShownWords } from './getShownWords';
import { startNearMatch } from './startNearMatch';

/** About what is seen of a long text on its card. */
const MOST_HEARD = 300;

/** What a screen reader says of a message that was found: who wrote it, when, and what. */
export function useResultLabel({ message, searchResult }: DisplayableResult): string {
  const username = useSelector(selectUsername(message.senderId));
  const date = useMessageDate(message.createdAt);
  const words = startNearMatch(getShownWords(message) ?? [], searchResult.matches);
  const text = InputPartitionHelper.inputPartitionsToText(words, getUsernameFromUserId).slice(0, MOST_HEARD);
  return ['search result', username, date, text].filter(Boolean).join(', ');
}
