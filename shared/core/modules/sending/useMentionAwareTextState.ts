import { useEffect, useReducer, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import type { InputPartition } from '../../domain/attachment';
import { type AvailableMention, MentionAwareText } from '../../domain/inputPartition/mentionAwareText';
import { getUsername } from '../../domain/username';
import { store } from '../../runtime/store';
import { selectRoomMemberIds } from '../room/selectors';
import { selectCurrentUserId, selectNameUser, selectUsername } from '../user/selectors';
import type { UserSlice } from '../user/types';

/** For texts that turn mentions into words. It reads what the store holds now, and tells nobody of later changes. */
export function getUsernameFromUserId(userId: string): string {
  const state: Partial<UserSlice> | undefined = store.current?.getState();
  return state?.user ? selectUsername(userId)(state as UserSlice) : getUsername();
}

/** A writer who is alone in the room has nobody to call, so that not even everyone is on offer. */
function getAvailableMentions(memberIds: readonly string[], currentUserId?: string): AvailableMention[] {
  const others = memberIds.filter((id) => id !== currentUserId).map((id) => ({ type: 'user', id }) as const);
  return others.length > 0 ? [{ type: 'everyone' }, ...others] : [];
}

/** The text of an input for a message to the room. It begins anew whenever the partitions to begin with change. */
export function useMentionAwareTextState(roomId: string, initialPartitions?: readonly InputPartition[]) {
  const [, render] = useReducer((count: number) => count + 1, 0);
  const [mentionAwareText] = useState(() =>
    MentionAwareText.fromInputPartition(render, initialPartitions ?? [], getUsernameFromUserId),
  );

  // Compared by what they say: an equal list must not take away what has been typed since.
  const content = JSON.stringify(initialPartitions ?? []);
  const lastContent = useRef(content);
  useEffect(() => {
    if (lastContent.current === content) return;
    lastContent.current = content;
    mentionAwareText.resetFromInputPartitions(JSON.parse(content), getUsernameFromUserId);
  }, [content, mentionAwareText]);

  // Names may come later than the room, while somebody types one.
  useSelector(selectNameUser);
  const memberIds = useSelector(selectRoomMemberIds(roomId));
  const currentUserId = useSelector(selectCurrentUserId);
  return { mentionAwareText, availableMentions: getAvailableMentions(memberIds, currentUserId) };
}
