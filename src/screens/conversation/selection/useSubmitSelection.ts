/*
 * Builds the press handler that sets a room's selection to 'inDialogFlow', keeping its type. It
 * does nothing without a room, or when the type is neither 'attach' nor 'forward'.
 */
import { useDispatch, useSelector } from 'react-redux';
import { actions, selectors } from 'shared/core/modules/message';
import type { SelectionSource } from 'shared/core/modules/message/types';

/** Opens the dialogs for what the messages were chosen for. */
export function useSubmitSelection(roomId: string | undefined, selectionSource: SelectionSource) {
  const dispatch = useDispatch();
  const selectionType = useSelector(selectors.selectMessageSelectionType(roomId, selectionSource));
  return () => {
    if (!roomId || (selectionType !== 'attach' && selectionType !== 'forward')) return;
    dispatch(actions.setMessageSelectionProperties({ roomId, selectionType, status: 'inDialogFlow' }));
  };
}
