/*
 * Draws the files that a change has added or removed, tinted by the background for its method. A
 * gallery becomes a row of thumbnails, a list shows file names, and a signature is one larger
 * image. Which files differ has been settled before they get here.
 */
import { StyleSheet, View } from 'react-native';
import type { Attachment } from 'shared/core/domain/attachment';
import { Image, PixelSize, Radius, Spacing, Text } from 'shared/uiKit';
import { DifferenceBackground, type DifferenceMethod, DifferenceText } from './DifferenceBackground';

/**
 * With 6 images, 4 are drawn and the cell after them says +2. With exactly 4 there is no such
 * cell.
 */
const SHOWN_IMAGES = 4;

type AttachmentsProps = { method: DifferenceMethod; attachments: readonly Attachment[] };

export function GalleryAttachmentDifference({ method, attachments }: AttachmentsProps) {
  // Other files are left out before the cut, so the number in the last cell counts images only.
  const images = attachments.filter(({ type }) => type === 'image');
  return (
    <View style={styles.gallery}>
      {images.slice(0, SHOWN_IMAGES).map(({ id, original }) => (
        <DifferenceBackground key={id} method={method} withBorderRadius>
          <Image
            source={original.downloadUrl}
            preferredSize="thumbnail"
            contentFit="cover"
            alt={original.filename}
            style={styles.cell}
          />
        </DifferenceBackground>
      ))}
      {images.length > SHOWN_IMAGES && (
        <View style={[styles.cell, styles.more]}>
          <Text>{`+${images.length - SHOWN_IMAGES}`}</Text>
        </View>
      )}
    </View>
  );
}

/**
 * An empty list gives `false`, which React draws as nothing, so no empty coloured box remains when
 * only the other side of the change has files.
 */
export const ListAttachmentDifference = ({ method, attachments }: AttachmentsProps) =>
  attachments.length > 0 && (
    <DifferenceBackground method={method}>
      {attachments.map(({ id, original }) => (
        <DifferenceText key={id}>{original.filename}</DifferenceText>
      ))}
    </DifferenceBackground>
  );

export const SignatureImage = ({ method, signature }: { method: DifferenceMethod; signature: Attachment }) => (
  <DifferenceBackground method={method} withBorderRadius>
    <Image
      source={signature.original.downloadUrl}
      preferredSize="small"
      contentFit="contain"
      alt={signature.original.filename}
      style={styles.signature}
    />
  </DifferenceBackground>
);

const styles = StyleSheet.create({
  gallery: { flexDirection: 'row', gap: Spacing.S4 },
  cell: { width: PixelSize.S56, height: PixelSize.S56, borderRadius: Radius.SMALL },
  more: { alignItems: 'center', justifyContent: 'center' },
  signature: { width: 100, height: 100, borderRadius: Radius.SMALL },
});
