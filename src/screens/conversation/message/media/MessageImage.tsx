/*
 * Renders the photo of an image message at a size worked out from its attachment and the list's
 * width, so the layout doesn't wait for the download. MediaFrame adds the header, the press and
 * the caption around it, and MessageIcon the corner icons, except in a conversation preview.
 */
import { memo, useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { copyInConversation } from 'shared/core/files/imageProxy';
import { MessageHelper } from 'shared/core/modules/message';
import { ColorStyle, Image } from 'shared/uiKit';
import { useIsInConversationPreview } from '../ConversationContext';
import type { MessageBodyProps } from '../types';
import { MediaFrame } from './MediaFrame';
import { MessageIcon } from './MessageIcon';
import { getResizedDimensions } from './mediaSize';

/** A photo, which has its place in the list before it has loaded. */
export const MessageImage = memo(function MessageImage({ sizerWidth, roomId, ...props }: MessageBodyProps<'image'>) {
  const { attachment } = props.message;
  const isInPreview = useIsInConversationPreview();
  // An attachment without a size counts as a square: in a list 400 wide it gets 240 by 240.
  const size = useMemo(() => getResizedDimensions(attachment?.size, sizerWidth), [attachment?.size, sizerWidth]);
  const address = attachment?.original.downloadUrl;
  // Whoever has just sent it sees it all the while, however long its stored copy takes to come.
  const [sentPhoto] = useState(MessageHelper.isPersisted(props.message) ? undefined : address);
  // The placeholder is used only once the address differs from the one held at mount. A message
  // that was persisted by then has no sentPhoto, so it gets none.
  const image = (
    <Image
      source={address}
      placeholder={sentPhoto && sentPhoto !== address ? { uri: sentPhoto } : undefined}
      {...copyInConversation}
      geolocation={attachment?.geolocation?.coords}
      testID={`message-image-img-container-${attachment?.original.filename}`}
      style={[styles.image, size]}
    />
  );
  return (
    <MediaFrame {...props} width={size.width}>
      {isInPreview ? (
        image
      ) : (
        <MessageIcon message={props.message} roomId={roomId}>
          {image}
        </MessageIcon>
      )}
    </MediaFrame>
  );
});

const styles = StyleSheet.create({ image: { backgroundColor: ColorStyle.BACKGROUND_STANDARD } });
