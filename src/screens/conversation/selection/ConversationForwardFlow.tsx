import { useDispatch, useSelector } from 'react-redux';
import { ForwardMessageSelectionFlow } from 'shared/components/forward';
import { actions, selectors } from 'shared/core/modules/message';

/** Forwards what was chosen among the messages. The galleries have a flow of their own. */
export function ConversationForwardFlow({ roomId }: { roomId: string }) {
  const dispatch = useDispatch();
  const source = useSelector(selectors.selectMessageSelectionSource(roomId));
  if (source !== 'conversation') return null;
  const close = () =>
    dispatch(actions.setMessageSelectionProperties({ roomId, selectionType: 'forward', status: undefined }));
  return <ForwardMessageSelectionFlow roomId={roomId} onClose={close} />;
}
