import { GalleryAttachmentsEditor } from './GalleryAttachmentsEditor';
import { ListAttachmentsEditor } from './ListAttachmentsEditor';
import type { FilesEditorProps } from './types';

type AttachmentsEditorProps = Omit<FilesEditorProps, 'id'> & { testID: string };

/** The files of a record. They change through the screen around it, which knows how to add and to delete them. */
export function AttachmentsEditor({ testID, ...props }: AttachmentsEditorProps) {
  const { key, mode } = props.column;
  const Editor = mode === 'gallery' ? GalleryAttachmentsEditor : ListAttachmentsEditor;
  return <Editor {...props} id={`${testID}-${key}`} />;
}
