export { DocumentGalleryWithSelection } from './documents/DocumentGalleryWithSelection';
export { FileCard } from './fileCard';
export { PhotoGalleryWithSelection } from './photos/PhotoGalleryWithSelection';
export { useMediaSelectionContext } from './selection';
export { useLiveMiniMedias } from './useLiveMiniMedias';
