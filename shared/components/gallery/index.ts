export { DocumentGalleryWithSelection } from './documents/DocumentGalleryWithSelection';
export { FileCard } from './fileCard/FileCard';
export { PhotoGalleryWithSelection } from './photos/PhotoGalleryWithSelection';
export { useMediaSelectionContext } from './selection/useMediaSelectionContext';
export { useLiveMiniMedias } from './useLiveMiniMedias';
