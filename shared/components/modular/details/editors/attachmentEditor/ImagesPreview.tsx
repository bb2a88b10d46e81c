import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { ImageAttachment } from 'shared/core/domain/attachment';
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

export const ImagesPreview = memo(function ImagesPreview({ attachments, openCarousel, isLoading }: ImagesPreviewProps) {
  const { t } = useTranslation();
  const toPicture = ({ original }: ImageAttachment, index: number) => ({
    downloadUrl: original.downloadUrl,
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
        <ImagePreviewSquare key={attachment.id} {...toPicture(attachment, index)} />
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
