export { PhotoGalleryWithSelection } from './photos/PhotoGalleryWithSelection';
export { useMediaSelectionContext } from './selection/useMediaSelectionContext';
