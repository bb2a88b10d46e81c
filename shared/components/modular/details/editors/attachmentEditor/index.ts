export { AttachmentsEditor } from './AttachmentsEditor';
export { ImagePreviewSquare, PreviewSquare } from './previewSquares';
