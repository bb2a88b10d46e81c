import { useEffect, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { InputPartitionHelper } from 'shared/core/domain/inputPartition';
import type { InputPartition } from 'shared/core/domain/message';
import { type DraftSlice, DraftStateActions, selectDraft } from 'shared/core/modules/draft';
import { useMentionAwareTextState } from 'shared/core/modules/sending';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { withoutHurry } from 'shared/core/runtime/batching';

type Correction = { roomId: string; messageId: string; words?: readonly InputPartition[] };

/**
 * The new words of a message. Whoever leaves the conversation amid them, or whom the phone leaves, goes on with them when
 * they edit the message again.
 */
export function useCorrection({ roomId, messageId, words = [] }: Correction) {
  const dispatch = useDispatch();
  const store = useStore<DraftSlice>();
  const userId = useSelector(selectCurrentUserId);
  const [initialText] = useState(() => {
    const begun = selectDraft(userId, messageId)(store.getState());
    return begun.length > 0 ? begun : words;
  });
  const textState = useMentionAwareTextState(roomId, initialText);

  const text = InputPartitionHelper.segmentsToInputPartitions(textState.mentionAwareText.getSegments());
  const content = JSON.stringify(text);
  const begun = content === JSON.stringify(words) ? '[]' : content;
  useEffect(() => {
    if (userId === undefined) return;
    dispatch(withoutHurry(DraftStateActions.keep({ userId, id: messageId, text: JSON.parse(begun) })));
  }, [begun, userId, messageId, dispatch]);

  const forget = () => {
    if (userId !== undefined) dispatch(DraftStateActions.keep({ userId, id: messageId, text: [] }));
  };
  return { ...textState, text, forget };
}
