/*
 * Gives the left side of a file's row: a small picture for images, or an icon for the kind of
 * file. The picture and the icon of AttachmentThumbnail share one style and so take the same room.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Attachment, AttachmentType } from 'shared/core/domain/attachment';
import { Icon, type IconName, Image, Spacing } from 'shared/uiKit';

type AttachmentProps = { attachment: Attachment };

/**
 * Documents have no entry and get the fallback of each component: file-04 in AttachmentThumbnail,
 * file-02 in KindIcon. The latter also passes over the icon for images.
 */
const icons: Partial<Record<AttachmentType, IconName>> = {
  image: 'image-03',
  video: 'play',
  audio: 'microphone-01',
};

export const ImageThumbnail = ({ attachment }: AttachmentProps) => (
  <Image
    source={attachment.original.downloadUrl}
    preferredSize="thumbnail"
    contentFit="cover"
    style={styles.thumbnail}
  />
);

export const AttachmentThumbnail = ({ attachment }: AttachmentProps) => (
  <View style={styles.thumbnail}>
    <Icon name={icons[attachment.type] ?? 'file-04'} color="ACTION_CTA" />
  </View>
);

/** As wide as a thumbnail with its margin, so that the titles below each other begin in one line. */
export const KindIcon = ({ type }: { type: AttachmentType }): ReactNode => (
  <View style={styles.kind}>
    <Icon name={(type !== 'image' && icons[type]) || 'file-02'} />
  </View>
);

const styles = StyleSheet.create({
  thumbnail: {
    width: 20,
    height: 28,
    marginRight: Spacing.S8,
    borderRadius: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  kind: { width: 28 },
});
