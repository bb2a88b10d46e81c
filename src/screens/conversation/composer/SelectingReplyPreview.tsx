/*
 * Shows the message being answered above the composer and lets the user drop it. Which message
 * that is lives in the store per room, so cancelling only clears that entry and leaves the written
 * text alone.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { actions, MessageHelper, selectors } from 'shared/core/modules/message';
import { trackEvent } from 'shared/core/runtime/analytics';
import { ReplyPreview } from '../message/quote/ReplyPreview';

type SelectingReplyPreviewProps = { roomId: string; style?: StyleProp<ViewStyle> };

/** The message that is being answered, if any, and the way to answer none. */
export function SelectingReplyPreview({ roomId, style }: SelectingReplyPreviewProps) {
  const dispatch = useDispatch();
  const message = useSelector(selectors.selectReplyingSourceMessage(roomId));
  // Messages that no user wrote get no preview either.
  if (!message || !MessageHelper.isUserMessage(message)) return null;
  const cancel = () => {
    trackEvent({ eventName: 'Cancel Reply To Message', room_id: roomId });
    dispatch(actions.unsetReplyingSourceMessage(roomId));
  };
  return <ReplyPreview isPreview message={message} onClose={cancel} style={style} />;
}
