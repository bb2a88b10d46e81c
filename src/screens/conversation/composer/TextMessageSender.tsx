import { useDispatch, useSelector } from 'react-redux';
import { InputPartitionHelper } from 'shared/core/domain/inputPartition';
import { actions, selectors } from 'shared/core/modules/message';
import { sendTextMessage } from 'shared/core/modules/sending';
import { uuid } from 'shared/core/runtime/device';
import { GrowingTextMessageInput, type GrowingTextMessageInputProps } from './GrowingTextMessageInput';

type TextMessageSenderProps = Omit<GrowingTextMessageInputProps, 'onPublishMessage'> & { roomId: string };

/** Sends what is written in its field, as the answer to a message if one is being answered. */
export function TextMessageSender({ roomId, ...props }: TextMessageSenderProps) {
  const dispatch = useDispatch();
  const answeredMessage = useSelector(selectors.selectReplyingSourceMessage(roomId));
  const publish = () => {
    const { mentionAwareText } = props;
    // A double tap on a busy phone: the first one has sent it all.
    if (mentionAwareText.isClearing) return;
    const partitions = InputPartitionHelper.segmentsToInputPartitions(mentionAwareText.getSegments());
    const text = InputPartitionHelper.trimInputPartitions(partitions);
    if (text.length === 0) return;
    dispatch(sendTextMessage({ roomId, optimisticId: uuid(), text, answerTo: answeredMessage?.id }));
    dispatch(actions.unsetReplyingSourceMessage(roomId));
    mentionAwareText.clear();
  };
  return <GrowingTextMessageInput {...props} onPublishMessage={publish} />;
}
