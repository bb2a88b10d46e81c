export { ZDialog, ZDialogContent, ZDialogFrame, ZDialogSize } from './ZDialog';
export { DEFAULT_MODAL_OPEN_TIME, ZPopup } from './ZPopup';
