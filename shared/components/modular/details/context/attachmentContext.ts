import type { Attachment } from 'shared/core/domain/attachment';
import type { SchemaColumn } from 'shared/core/domain/schema';
import type { ModernFile } from 'shared/core/files/modernFile';

type AttachmentColumn = SchemaColumn<'attachment'>;

/** What the screen around a record does for its attachment columns. Without it they don't show. */
export type ModularDetailsAttachmentContext = {
  /** These five give the action that the editor runs. It offers only those ways to add files that there are. */
  openCamera?: (column: AttachmentColumn) => () => void;
  onPickImages?: (column: AttachmentColumn) => () => void;
  onPickDocuments?: (column: AttachmentColumn) => () => void;
  onDrop: (column: AttachmentColumn) => (dropped?: unknown) => void;
  onDropFiles: (column: AttachmentColumn) => (files: readonly ModernFile[]) => void;
  /** For files that the room's conversation already has. */
  openImportImagesFromConversationModal?: (column: AttachmentColumn) => void;
  openImportDocumentFromConversationModal?: (column: AttachmentColumn) => void;
  /** `initialIndex` counts the photos and videos of the column. */
  openCarousel: (column: AttachmentColumn, initialIndex: number) => void;
  /** Whether files are being added. */
  isLoadingColumn: (column: AttachmentColumn) => boolean;
  onDelete: (column: AttachmentColumn, attachment: Attachment) => void;
  folderTitle?: string;
  roomTitle: string;
};
