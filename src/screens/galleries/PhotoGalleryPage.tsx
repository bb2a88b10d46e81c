/*
 * Shows the photos of a room and, while some are selected, a line above them with their number.
 * Photos and loading state come from the store, and the same list goes to the selection and to the
 * gallery. The page has no header or back button of its own.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { PhotoGalleryWithSelection, useMediaSelectionContext } from 'shared/components/gallery';
import { MiniMediaSelectors } from 'shared/core/modules/miniMedia';
import { useTrackPage } from 'shared/core/modules/tracking';
import { ColorStyle, Spacing, Text } from 'shared/uiKit';
import { useClearSelectionOnLeaving } from './useClearSelectionOnLeaving';

/** All photos of a room, from which some can be chosen. */
export function PhotoGalleryPage({ roomId }: { roomId: string }) {
  useTrackPage('ConversationPhotoListScreen');
  const { t } = useTranslation();
  const medias = useSelector(MiniMediaSelectors.selectMiniMediasOfType(roomId, ['image']));
  const areLoaded = useSelector(MiniMediaSelectors.selectAreMiniMediasLoaded(roomId));
  const selection = useMediaSelectionContext({ roomId, medias, type: 'image' });
  const { isSelecting, selectionCount, handleClearSelection } = selection;
  // Needs the current `isSelecting` at each render, and gets the same function that the selection
  // context offers for clearing.
  useClearSelectionOnLeaving(isSelecting, handleClearSelection);
  return (
    <View style={styles.page}>
      {isSelecting && (
        <Text weight="medium" color="FONT_LOW_EMPHASIS" style={styles.count}>
          {t('imagesSelected', { count: selectionCount })}
        </Text>
      )}
      <PhotoGalleryWithSelection roomId={roomId} medias={medias} isLoading={!areLoaded} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  count: { paddingTop: Spacing.S12, paddingHorizontal: Spacing.S16 },
});
