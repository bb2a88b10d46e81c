export { ModalBackdrop } from './ModalBackdrop';
