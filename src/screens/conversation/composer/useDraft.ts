import { useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { InputPartitionHelper, type MentionAwareText } from 'shared/core/domain/inputPartition';
import type { InputPartition } from 'shared/core/domain/message';
import { type DraftSlice, DraftStateActions, selectDraft } from 'shared/core/modules/draft';
import { getUsernameFromUserId, useMentionAwareTextState } from 'shared/core/modules/sending';
import { selectCurrentUserId, type UserSlice } from 'shared/core/modules/user';
import { withoutHurry } from 'shared/core/runtime/batching';

const readText = (mentionAwareText: MentionAwareText) =>
  InputPartitionHelper.segmentsToInputPartitions(mentionAwareText.getSegments());

const isSame = (text: readonly InputPartition[], other: readonly InputPartition[]) =>
  JSON.stringify(text) === JSON.stringify(other);

/** Adds what the screen was opened with to what was already written there. */
export function useSharedInput(roomId: string, shared: readonly InputPartition[] | undefined): void {
  const dispatch = useDispatch();
  const store = useStore<DraftSlice>();
  const userId = useSelector(selectCurrentUserId);
  useEffect(() => {
    if (userId === undefined || !shared || InputPartitionHelper.isEmpty(shared)) return;
    const draft = selectDraft(userId, roomId)(store.getState());
    // The screen may only be back, with its old address.
    if (isSame(draft.slice(-shared.length), shared)) return;
    const between = InputPartitionHelper.isEmpty(draft) ? [] : [InputPartitionHelper.textToInputPartition('\n')];
    dispatch(DraftStateActions.keep({ userId, id: roomId, text: [...draft, ...between, ...shared] }));
  }, [shared, userId, roomId, dispatch, store]);
}

/** The text of the room's field. Whatever takes the field off the screen, its writer finds it as it was. */
export function useDraft(roomId: string) {
  const dispatch = useDispatch();
  const store = useStore<DraftSlice>();
  const userId = useSelector(selectCurrentUserId);
  const select = selectDraft(userId, roomId);
  const draft = useSelector(select);
  const [initialText] = useState(draft);
  const textState = useMentionAwareTextState(roomId, initialText);
  const { mentionAwareText } = textState;

  // After a restart the names of those who are mentioned come later than the text.
  const names = useSelector((state: UserSlice) =>
    draft.map((part) => (part.type === 'mention' ? state.user.users[part.userId]?.username : '')).join('\n'),
  );
  const shownNames = useRef(names);
  const known = useRef(initialText);
  useEffect(() => {
    const stored = select(store.getState());
    if (stored !== known.current) {
      // Read from the device a moment after the start, or shared from another app.
      known.current = stored;
      mentionAwareText.resetFromInputPartitions(stored, getUsernameFromUserId);
      return;
    }
    const text = readText(mentionAwareText);
    if (userId !== undefined && !isSame(text, stored)) {
      const keep = DraftStateActions.keep({ userId, id: roomId, text });
      // What was sent must not come back, however soon the app is closed.
      dispatch(text.length === 0 ? keep : withoutHurry(keep));
      known.current = select(store.getState());
    } else if (names !== shownNames.current) {
      mentionAwareText.resetFromInputPartitions(text, getUsernameFromUserId);
    }
    shownNames.current = names;
  });

  useEffect(
    () => () => {
      // Typed, or sent, in the same moment. What was sent would have left the field right after.
      const text = mentionAwareText.isClearing ? [] : readText(mentionAwareText);
      const stored = selectDraft(userId, roomId)(store.getState());
      if (userId === undefined || stored !== known.current || isSame(text, stored)) return;
      dispatch(DraftStateActions.keep({ userId, id: roomId, text }));
    },
    [mentionAwareText, userId, roomId, dispatch, store],
  );
  return textState;
}
