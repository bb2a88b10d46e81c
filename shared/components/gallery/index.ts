export { DocumentGalleryWithSelection } from './documents/DocumentGalleryWithSelection';
export { FileCard } from './fileCard/FileCard';
export { PhotoGalleryWithSelection } from './photos/PhotoGalleryWithSelection';
export { GalleryPickerPanel } from './picker/GalleryPickerPanel';
export { SelectionFooter } from './selection/SelectionFooter';
export { useGalleryFooterActions } from './selection/useGalleryFooterActions';
export { useMediaSelectionContext } from './selection/useMediaSelectionContext';
export { useLiveMiniMedias } from './useLiveMiniMedias';
