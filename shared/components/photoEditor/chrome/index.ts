export { TextButton } from './buttons';
export { Footer } from './Footer';
export { Header } from './Header';
export { LayoutContext, useCustomToolHeader, useHideFooter, useLayoutContext } from './layoutContext';
export { Overlay } from './Overlay';
export { PHOTO_EDITOR_PORTAL_HOSTNAME, PhotoEditorPortal } from './PhotoEditorPortal';
export { usePhotoEditorBackground } from './usePhotoEditorBackground';
