/*
 * Shows the images of an attachment column as a row of previews, with a button for adding more
 * unless the section is locked. The row counts images only, so a press is translated into the
 * carousel's own count before the context opens it.
 */
import { useCallback, useMemo } from 'react';
import { View } from 'react-native';
import type { Attachment } from 'shared/core/domain/attachment';
import { filterAttachments } from 'shared/core/runtime/helpers';
import { getCarouselIndex } from './carouselIndex';
import { EmptyImagesPreview, ImagesPreview } from './ImagesPreview';
import { AddFiles, ImportImageMethodSheetContent } from './importMethods';
import type { FilesEditorProps } from './types';

/**
 * Defined once, so that a missing value doesn't bring a new array on each render and defeat the
 * memo and the callback.
 */
const nothing: readonly Attachment[] = [];

/** For columns that are about photos: it shows the first of them, and nothing else. */
export function GalleryAttachmentsEditor({ value, column, id, context, disabled, isLocked }: FilesEditorProps) {
  const attachments = value ?? nothing;
  const images = useMemo(() => filterAttachments(attachments, ['image']), [attachments]);
  const openCarousel = useCallback(
    (index: number) => {
      // The index counts images only. For a video followed by two images, the last one is 1 here
      // but 2 in the carousel.
      const image = images[index];
      if (image) context.openCarousel(column, getCarouselIndex(attachments, image));
    },
    [images, attachments, context, column],
  );
  const { openImportImagesFromConversationModal: openPhotos } = context;
  const ways = {
    onOpenCamera: context.openCamera?.(column),
    handleImageFromConversation: openPhotos && (() => openPhotos(column)),
    onPickImage: context.onPickImages?.(column),
  };
  return (
    <View>
      {images.length > 0 ? (
        <ImagesPreview attachments={images} openCarousel={openCarousel} isLoading={context.isLoadingColumn(column)} />
      ) : (
        <EmptyImagesPreview />
      )}
      {!isLocked && (
        <AddFiles
          id={id}
          icon="image-plus"
          disabled={disabled}
          ways={ways}
          SheetContent={ImportImageMethodSheetContent}
        />
      )}
    </View>
  );
}
