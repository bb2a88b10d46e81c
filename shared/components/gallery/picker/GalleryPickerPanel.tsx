/*
 * Shows the photo or document picker in a sliding panel, for the files of one room. The files come
 * from the store, and the selection context supplies the title and the way to clear. Closing the
 * panel drops the selection, whereas submitting goes straight to the caller, who decides when to
 * close and what becomes of the selection.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { MiniMediaSelectors } from 'shared/core/modules/miniMedia';
import { SlidePanel } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { useMediaSelectionContext } from '../selection/useMediaSelectionContext';
import { DocumentGalleryPicker, PhotoGalleryPicker } from './GalleryPicker';

const titles = {
  image: 'directoryActions.addFromPhotoGallery',
  document: 'directoryActions.addFromDocumentGallery',
} as const;

type GalleryPickerPanelProps = {
  /** Under which monitoring knows it. */
  name: string;
  roomId: string;
  type: keyof typeof titles;
  open: boolean;
  onClose: () => void;
  /** Does something with what is selected in the room. */
  onSubmit: () => void;
  isLoading: boolean;
};

/** Lets people choose among what was sent in a room already. Whoever goes back lets go of what they had selected. */
export function GalleryPickerPanel({ name, type, open, onClose, ...picker }: GalleryPickerPanelProps) {
  // The room is read from the rest and not taken out of it, because the pickers need it as well.
  const { roomId } = picker;
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  // Both kinds are selected whatever the type is, since hooks have to run in the same order on
  // each render.
  const images = useSelector(MiniMediaSelectors.selectMiniMediasOfType(roomId, ['image']));
  const documents = useSelector(MiniMediaSelectors.selectMiniMediasOfType(roomId, ['document']));
  const medias = type === 'image' ? images : documents;
  const { isSelecting, title, handleClearSelection } = useMediaSelectionContext({ roomId, medias, type });
  // Clearing concerns the selection of the whole room, so one left behind would still be there
  // when the panel opens again.
  const leave = () => {
    handleClearSelection();
    onClose();
  };
  return (
    <SlidePanel name={name} open={open} onClose={leave} title={isSelecting ? title : t(titles[type])}>
      <View style={[styles.content, { paddingBottom: bottom }]}>
        {type === 'image' ? (
          <PhotoGalleryPicker {...picker} medias={images} />
        ) : (
          <DocumentGalleryPicker {...picker} medias={documents} />
        )}
      </View>
    </SlidePanel>
  );
}

const styles = StyleSheet.create({ content: { flex: 1 } });
