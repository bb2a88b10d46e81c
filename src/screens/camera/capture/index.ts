export { useCameraMediaActions } from './useCameraMediaActions';
export { useOpenMediaGallery } from './useOpenMediaGallery';
