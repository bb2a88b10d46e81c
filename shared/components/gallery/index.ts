export { DocumentGalleryWithSelection } from './documents/DocumentGalleryWithSelection';
export { FileCard } from './fileCard';
export { PhotoGalleryPanelForMap } from './photos/PhotoGalleryPanelForMap';
export { PhotoGalleryWithSelection } from './photos/PhotoGalleryWithSelection';
export { GalleryPickerPanel } from './picker/GalleryPickerPanel';
export {
  SelectionFooter,
  useGalleryFooterActions,
  useMediaSelectionContext,
  useSelectionFooterFunctions,
} from './selection';
export { useLiveMiniMedias } from './useLiveMiniMedias';
