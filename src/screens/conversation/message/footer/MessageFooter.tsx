/*
 * Draws the line below a message: an optional receipt, then the sending state. The state comes
 * from the message's sendingStatus, the receipt from the store and the message together. A retry
 * goes back into the store as two actions, and the footer changes when the message arrives with a
 * new status.
 */
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { messageStyles, useMessageDate } from 'shared/components/message';
import type { UserMessage } from 'shared/core/domain/message';
import { MessageHelper, selectors, utils } from 'shared/core/modules/message';
import { retrySendingOfflineMessage } from 'shared/core/modules/offlineMessage';
import { retrySendingMessage } from 'shared/core/modules/sending';
import { Text } from 'shared/uiKit';
import { MessageReceiptStatus } from './MessageReceiptStatus';
import { RetryButton } from './RetryButton';
import { SendingIndicator } from './SendingIndicator';

type MessageFooterProps = { roomId: string; message: UserMessage };

function SendingState({ roomId, message }: MessageFooterProps) {
  const date = useMessageDate(message.createdAt);
  const dispatch = useDispatch();
  // Nothing here tells which of the two modules holds the failed message, so both are asked, with
  // the message's own id.
  const retry = () => {
    dispatch(retrySendingMessage({ roomId, optimisticId: message.id }));
    dispatch(retrySendingOfflineMessage(message.id));
  };
  if (message.sendingStatus === 'sending') return <SendingIndicator nativeId="message-sending-indicator" />;
  if (message.sendingStatus === 'error') return <RetryButton handleRetry={retry} />;
  // Any other status, or none at all, ends here with the date.
  return <Text style={messageStyles.date}>{date}</Text>;
}

/** When the message was written, or how far it has got on its way. The user's newest one also says who has read it. */
export function MessageFooter({ roomId, message }: MessageFooterProps) {
  const isNewestOwn = useSelector(selectors.selectIsLastCurrentUserSentMessage(roomId, message.id));
  // A message that still waits to be sent can't have been read, and a deleted one has nothing left
  // to read, so both go without a receipt even when they are the newest.
  const hasReceipt = isNewestOwn && !MessageHelper.isDeleted(message) && !utils.isMessageAwaitingSend(message);
  return (
    <View style={message.isReply ? messageStyles.footerReply : messageStyles.footerSelf}>
      {hasReceipt && <MessageReceiptStatus roomId={roomId} message={message} />}
      <SendingState roomId={roomId} message={message} />
    </View>
  );
}
