import { useEffect, useRef } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { DraftStateActions, selectKeptAnswered } from 'shared/core/modules/draft';
import { actions, type MessageSlice, selectors } from 'shared/core/modules/message';
import { selectCurrentUserId } from 'shared/core/modules/user';

/** What was begun as an answer still is one when the app has ended meanwhile. */
export function useKeptAnswered(roomId: string): void {
  const dispatch = useDispatch();
  const userId = useSelector(selectCurrentUserId);
  const kept = useSelector(selectKeptAnswered(userId, roomId));
  const answered = useSelector(
    (state: MessageSlice) => selectors.selectMessageRoom(roomId)(state)?.replyingSourceMessageId ?? undefined,
  );
  const place = `${userId} ${roomId}`;
  const known = useRef<{ place: string; answered?: string }>({ place });
  useEffect(() => {
    const before = known.current.place === place ? known.current.answered : undefined;
    known.current = { place, answered };
    if (userId === undefined || answered === kept) return;
    if (answered !== before) dispatch(DraftStateActions.keepAnswered({ userId, roomId, messageId: answered }));
    else if (kept !== undefined) {
      // Read from the device after a start. The message may be older than those that the conversation opens with.
      dispatch(actions.setReplyingSourceMessage(roomId, kept));
      dispatch(actions.fetchUnknownMessages({ roomId, messageIds: [kept] }));
    }
  }, [place, userId, roomId, answered, kept, dispatch]);
}
