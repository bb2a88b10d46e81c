export { DocumentGalleryWithSelection } from './documents/DocumentGalleryWithSelection';
export { PhotoGalleryWithSelection } from './photos/PhotoGalleryWithSelection';
export { useMediaSelectionContext } from './selection/useMediaSelectionContext';
export { useLiveMiniMedias } from './useLiveMiniMedias';
