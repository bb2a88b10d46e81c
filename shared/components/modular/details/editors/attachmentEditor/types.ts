import type { Attachment } from 'shared/core/domain/attachment';
import type { SchemaColumn } from 'shared/core/domain/schema';
import type { ModularDetailsAttachmentContext } from '../../context';

export type FilesEditorProps = {
  column: SchemaColumn<'attachment'>;
  value?: readonly Attachment[] | null;
  /** Names the editor's button for automated tests. */
  id: string;
  context: ModularDetailsAttachmentContext;
  disabled: boolean;
  /** Whether the column's section is. */
  isLocked: boolean;
};
