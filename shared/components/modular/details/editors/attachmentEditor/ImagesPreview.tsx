import { memo, type ReactNode, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { ImageAttachment } from 'shared/core/domain/attachment';
import { FileAllocator } from 'shared/core/files/fileAllocator';
import { copyInRecord } from 'shared/core/files/imageProxy';
import { Spacing } from 'shared/uiKit';
import { EmptyPreviewSquare, ImagePreviewSquare, LoadingPreviewSquare, MorePreviewSquare } from './previewSquares';

/** The last place in the row stands for all further pictures, or for those that are on their way. */
const FULLY_SHOWN = 4;

type ImagesPreviewProps = {
  attachments: readonly ImageAttachment[];
  /** Gets the picture's place among the others. */
  openCarousel: (index: number) => void;
  isLoading: boolean;
};

/** Many photos have the same name, but not in the same place. */
const toKey = ({ original }: ImageAttachment, index: number) => `${index} ${original.filename}`;

/** The files of pictures that were added here, by key: they leave the device before their stored copies have come. */
function useAddedFiles(attachments: readonly ImageAttachment[]): ReadonlyMap<string, string> {
  const [files] = useState(() => new Map<string, string>());
  const count = useRef(0);
  // One has been taken away, and the next ones have moved up to other places.
  if (attachments.length < count.current) files.clear();
  count.current = attachments.length;
  for (const [index, attachment] of attachments.entries()) {
    const { downloadUrl } = attachment.original;
    if (FileAllocator.isLocalPath(downloadUrl)) files.set(toKey(attachment, index), downloadUrl);
  }
  return files;
}

export const ImagesPreview = memo(function ImagesPreview({ attachments, openCarousel, isLoading }: ImagesPreviewProps) {
  const { t } = useTranslation();
  const addedFiles = useAddedFiles(attachments);
  const toPicture = (attachment: ImageAttachment, index: number) => ({
    downloadUrl: attachment.original.downloadUrl,
    addedFile: addedFiles.get(toKey(attachment, index)),
    ...copyInRecord,
    accessibilityLabel: t('openMedia'),
    onPress: () => openCarousel(index),
  });
  const next = attachments[FULLY_SHOWN];
  const renderLast = (): ReactNode => {
    if (isLoading) return <LoadingPreviewSquare />;
    return (
      next && <MorePreviewSquare {...toPicture(next, FULLY_SHOWN)} extraCount={attachments.length - FULLY_SHOWN} />
    );
  };
  return (
    <View style={styles.row}>
      {attachments.slice(0, FULLY_SHOWN).map((attachment, index) => (
        // Not by its id: a stored picture has another one than its file had.
        <ImagePreviewSquare key={toKey(attachment, index)} {...toPicture(attachment, index)} />
      ))}
      {renderLast()}
    </View>
  );
});

export const EmptyImagesPreview = () => (
  <View style={styles.row}>
    {Array.from({ length: FULLY_SHOWN + 1 }, (_, place) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: they are all alike
      <EmptyPreviewSquare key={place} />
    ))}
  </View>
);

const styles = StyleSheet.create({ row: { flexDirection: 'row', gap: Spacing.S4 } });
