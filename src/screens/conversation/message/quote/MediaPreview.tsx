/*
 * Chooses a square tile by the type of the attachment: the picture itself for an image, an icon
 * with the file's name for a document, and an icon alone for a video. Everything else gives null,
 * so the quote around it then holds just its text.
 */
import { StyleSheet, View } from 'react-native';
import type { ImageAttachment } from 'shared/core/domain/attachment';
import type { UserMessage } from 'shared/core/domain/message';
import { Color, Icon, Image, Radius, Text } from 'shared/uiKit';

/**
 * Box, image and filename all follow from this side: the name may be 55 - 8 = 47 wide, which
 * leaves 4 on each side.
 */
const SIDE = 55;

export const ImagePreview = ({ attachment }: { attachment: ImageAttachment }) => (
  <View style={styles.box}>
    <Image source={attachment.original.downloadUrl} preferredSize="thumbnail" contentFit="cover" style={styles.image} />
  </View>
);

/** A small picture of the file that a message holds, for those that have one. */
export function MediaPreview({ message }: { message: UserMessage }) {
  // The first test narrows the union, as some kinds of message have no such field. The second is
  // for those whose attachment is absent.
  if (!('attachment' in message) || !message.attachment) return null;
  switch (message.attachment.type) {
    case 'image':
      return <ImagePreview attachment={message.attachment} />;
    case 'document':
      return (
        <View style={styles.box}>
          <Icon name="file-04" size="MEDIUM" />
          <Text numberOfLines={1} ellipsizeMode="middle" size={10} color="FONT_MEDIUM_EMPHASIS" style={styles.filename}>
            {message.attachment.original.filename}
          </Text>
        </View>
      );
    case 'video':
      return (
        <View style={styles.box}>
          <Icon name="play" size="MEDIUM" />
        </View>
      );
    default:
      return null;
  }
}

const styles = StyleSheet.create({
  box: {
    width: SIDE,
    height: SIDE,
    flexShrink: 0,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.LARGE,
    backgroundColor: Color.WHITE,
  },
  image: { width: SIDE, height: SIDE, borderRadius: Radius.MEDIUM },
  filename: { maxWidth: SIDE - 8, textAlign: 'center' },
});
