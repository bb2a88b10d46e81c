import { useCallback } from 'react';
import { useDispatch } from 'react-redux';
import type { UserMessage } from 'shared/core/domain/message';
import { actions, type SelectionType } from 'shared/core/modules/message';

/** Begins a selection with the message. Others can then be added to it. */
export function useSelectFor(roomId: string, { id }: UserMessage) {
  const dispatch = useDispatch();
  return useCallback(
    (selectionType: SelectionType) => {
      const message = { roomId, messageIds: [id], selectState: true };
      dispatch(actions.toggleSelectMessages({ ...message, selectionType, selectionSource: 'conversation' }));
    },
    [dispatch, roomId, id],
  );
}
