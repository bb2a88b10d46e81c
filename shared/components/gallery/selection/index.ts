export { SelectionFooter, useSelectionFooterFunctions } from './SelectionFooter';
export { SharingPreloader } from './SharingPreloader';
export { useGalleryFooterActions } from './useGalleryFooterActions';
export { useMediaSelectionContext } from './useMediaSelectionContext';
