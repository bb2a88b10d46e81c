/*
 * Puts a gallery in selection mode above a button that confirms the choice. Both exported pickers
 * wrap their gallery in the same page and differ in the gallery and in the selection source they
 * name. The gallery and the footer share no props for what is selected: the footer reads the count
 * from the store, by room and source. Submitting hands over no ids either, so the caller's
 * onSubmit has to find the selection by itself.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { MiniDocument, MiniImage } from 'shared/core/domain/miniMedia';
import { type SelectionSource, selectors } from 'shared/core/modules/message';
import { MiniMediaSelectors } from 'shared/core/modules/miniMedia';
import { ActionFooter, ColorStyle, Preloader, Spacing, styleObject } from 'shared/uiKit';
import { DocumentGallery } from '../documents/DocumentGallery';
import { PhotoGallery } from '../photos/PhotoGallery';

type FooterProps = { roomId: string; selectionSource: SelectionSource; onSubmit: () => void; isLoading: boolean };

function PickerFooter({ roomId, selectionSource, onSubmit, isLoading }: FooterProps) {
  const { t } = useTranslation();
  const count = useSelector(selectors.selectMessageSelectionCount(roomId, selectionSource));
  // With nothing selected the button is disabled, so onSubmit can count on at least one message.
  // Whether it is loading is up to the caller.
  const add = { text: t('add'), accessibilityLabel: t('add'), disabled: count === 0, loading: isLoading };
  return (
    <View style={styleObject.borderTop}>
      <ActionFooter actions={[{ ...add, onPress: onSubmit }]} />
    </View>
  );
}

/** A gallery above the button. Until the room's files have arrived, nobody is told that there are none. */
function PickerPage({ children, ...footer }: FooterProps & { children: ReactNode }) {
  // The preloader lies over the gallery instead of replacing it, so the gallery stays mounted
  // while the files arrive, and an empty one is covered until then.
  const areLoaded = useSelector(MiniMediaSelectors.selectAreMiniMediasLoaded(footer.roomId));
  return (
    <View style={styles.page}>
      <View style={styles.gallery}>
        {children}
        {!areLoaded && <Preloader absoluteFill backgroundColor="BACKGROUND_LIGHT" />}
      </View>
      <PickerFooter {...footer} />
    </View>
  );
}

/**
 * The source is left out because each picker sets its own. A caller can't pair the photos with the
 * count of the documents.
 */
type PickerProps<Media> = Omit<FooterProps, 'selectionSource'> & { medias: readonly Media[] };

/** Lets people choose among the photos of a room. */
export const PhotoGalleryPicker = ({ medias, ...footer }: PickerProps<MiniImage>) => (
  <PickerPage {...footer} selectionSource="photoGallery">
    <PhotoGallery roomId={footer.roomId} medias={medias} mode="selection" />
  </PickerPage>
);

/** Lets people choose among its documents. */
export const DocumentGalleryPicker = ({ medias, ...footer }: PickerProps<MiniDocument>) => (
  <PickerPage {...footer} selectionSource="documentGallery">
    <DocumentGallery roomId={footer.roomId} medias={medias} mode="selection" />
  </PickerPage>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  gallery: { flex: 1, paddingLeft: Spacing.S16 },
});
