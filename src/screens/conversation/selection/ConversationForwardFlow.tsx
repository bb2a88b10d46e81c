import { useDispatch } from 'react-redux';
import { ForwardMessageSelectionFlow } from 'shared/components/forward';
import { actions } from 'shared/core/modules/message';

/** Forwards what was chosen among the messages. The galleries have a flow of their own. */
export function ConversationForwardFlow({ roomId }: { roomId: string }) {
  const dispatch = useDispatch();
  const close = () =>
    dispatch(actions.setMessageSelectionProperties({ roomId, selectionType: 'forward', status: undefined }));
  return <ForwardMessageSelectionFlow roomId={roomId} selectionSource="conversation" onClose={close} />;
}
