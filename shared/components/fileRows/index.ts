export { DocumentLoader } from './DocumentLoader';
export { DocumentDeleter, FileRow, FileRowFactory } from './FileRow';
export { FilesList } from './FilesList';
export { AttachmentThumbnail, ImageThumbnail } from './thumbnails';
export { extractDocumentTitle, extractImageTitle, type FileTitleContext } from './titles';
export { type LocalCopy, useLocalCopy, useLocalPathFromFilePath } from './useLocalPathFromFilePath';
export { useOnceThere } from './useOnceThere';
