/*
 * Shows the photo gallery in a panel that slides up, with one button for two steps. While photos
 * are selected it clears the selection and the panel stays open; otherwise it closes the panel.
 */
import type { MiniImage } from 'shared/core/domain/miniMedia';
import { SlidePanel } from 'shared/uiKit';
import { useMediaSelectionContext } from '../selection/useMediaSelectionContext';
import { PhotoGalleryWithSelection } from './PhotoGalleryWithSelection';

type PhotoGalleryPanelForMapProps = {
  roomId: string;
  medias: readonly MiniImage[];
  open: boolean;
  onClose: () => void;
};

/** The photos that lie near one another on a room's map. */
export function PhotoGalleryPanelForMap({ roomId, medias, open, onClose }: PhotoGalleryPanelForMapProps) {
  // Takes the same arguments as the gallery inside, so title and button follow its selection.
  const { title, isSelecting, handleClearSelection } = useMediaSelectionContext({ roomId, medias, type: 'image' });
  return (
    <SlidePanel
      name="MapPhotoGallery"
      direction="up"
      title={title}
      closeIcon={isSelecting ? 'x-close' : 'chevron-down'}
      open={open}
      onClose={isSelecting ? handleClearSelection : onClose}
    >
      <PhotoGalleryWithSelection roomId={roomId} medias={medias} />
    </SlidePanel>
  );
}
