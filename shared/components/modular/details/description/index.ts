export { DetailsEditorDescription } from './DetailsEditorDescription';
export { DetailsEditorFullscreenImageSheet } from './DetailsEditorFullscreenImageSheet';
