export { DocumentGalleryWithSelection } from './documents/DocumentGalleryWithSelection';
export { FileCard } from './fileCard/FileCard';
export { PhotoGalleryPanelForMap } from './photos/PhotoGalleryPanelForMap';
export { PhotoGalleryWithSelection } from './photos/PhotoGalleryWithSelection';
export { useSelectionFooterFunctions } from './selection/SelectionFooter';
export { useMediaSelectionContext } from './selection/useMediaSelectionContext';
export { useLiveMiniMedias } from './useLiveMiniMedias';
