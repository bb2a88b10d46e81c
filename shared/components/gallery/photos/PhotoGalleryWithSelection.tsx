/*
 * Joins the photo gallery with its footer and the flows for attaching and forwarding. They share
 * the selection stored for the room under "photoGallery" and pass nothing to one another. This
 * level also works out whether the gallery shows only part of the room's photos.
 */
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { AttachMessageSelectionFlow } from 'shared/components/attach';
import { ForwardMessageSelectionFlow } from 'shared/components/forward';
import type { MiniImage } from 'shared/core/domain/miniMedia';
import { MiniMediaSelectors } from 'shared/core/modules/miniMedia';
import { ColorStyle, Preloader, Spacing } from 'shared/uiKit';
import { SharingPreloader, useMediaSelectionContext } from '../selection';
import { PhotoGallery } from './PhotoGallery';
import { PhotoGallerySelectionFooter } from './PhotoGallerySelectionFooter';

type PhotoGalleryWithSelectionProps = {
  roomId: string;
  medias: readonly MiniImage[];
  /** Until they have arrived. */
  isLoading?: boolean;
};

/** A gallery with what can be done with the photos that are selected in it. */
export function PhotoGalleryWithSelection({ roomId, medias, isLoading = false }: PhotoGalleryWithSelectionProps) {
  const { handleCloseFlow } = useMediaSelectionContext({ roomId, medias, type: 'image' });
  // Number of images in the whole room. With 5 of 12 given, the gallery counts as filtered, with
  // 12 of 12 it doesn't. While loading the comparison is skipped, since photos that haven't
  // arrived would look like filtered ones.
  const total = useSelector(MiniMediaSelectors.selectMiniMediasCount(roomId, ['image']));
  return (
    <View style={styles.page}>
      <View style={styles.content}>
        <PhotoGallery roomId={roomId} medias={medias} areMediaFiltered={!isLoading && medias.length !== total} />
        {isLoading && <Preloader absoluteFill backgroundColor="BACKGROUND_LIGHT" />}
        <SharingPreloader roomId={roomId} />
      </View>
      <PhotoGallerySelectionFooter roomId={roomId} />
      <AttachMessageSelectionFlow roomId={roomId} selectionSource="photoGallery" onClose={handleCloseFlow} />
      <ForwardMessageSelectionFlow roomId={roomId} selectionSource="photoGallery" onClose={handleCloseFlow} />
    </View>
  );
}

/**
 * The left padding also narrows the width that PhotoGallery measures.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { flex: 1, paddingLeft: Spacing.S16, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
});
