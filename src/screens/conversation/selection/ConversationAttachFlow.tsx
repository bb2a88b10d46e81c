import { useDispatch } from 'react-redux';
import { AttachMessageSelectionFlow } from 'shared/components/attach';
import { actions } from 'shared/core/modules/message';

/** Files what was chosen among the messages. The galleries have a flow of their own. */
export function ConversationAttachFlow({ roomId }: { roomId: string }) {
  const dispatch = useDispatch();
  const close = () =>
    dispatch(actions.setMessageSelectionProperties({ roomId, selectionType: 'attach', status: undefined }));
  return <AttachMessageSelectionFlow roomId={roomId} selectionSource="conversation" onClose={close} />;
}
