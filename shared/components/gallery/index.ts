export { DocumentGalleryWithSelection } from './documents/DocumentGalleryWithSelection';
export { FileCard } from './fileCard';
export { PhotoGalleryWithSelection } from './photos/PhotoGalleryWithSelection';
export { GalleryPickerPanel } from './picker/GalleryPickerPanel';
export { SelectionFooter, useGalleryFooterActions, useMediaSelectionContext } from './selection';
export { useLiveMiniMedias } from './useLiveMiniMedias';
