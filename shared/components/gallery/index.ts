export { DocumentGalleryWithSelection } from './documents/DocumentGalleryWithSelection';
export { FileCard } from './fileCard/FileCard';
export { PhotoGalleryPanelForMap } from './photos/PhotoGalleryPanelForMap';
export { PhotoGalleryWithSelection } from './photos/PhotoGalleryWithSelection';
export { GalleryPickerPanel } from './picker/GalleryPickerPanel';
export { SelectionFooter, useSelectionFooterFunctions } from './selection/SelectionFooter';
export { useGalleryFooterActions } from './selection/useGalleryFooterActions';
export { useMediaSelectionContext } from './selection/useMediaSelectionContext';
export { useLiveMiniMedias } from './useLiveMiniMedias';
