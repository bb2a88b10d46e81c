/*
 * Turns one column of a record into its labelled editor box. The column's type decides the path:
 * attachments go to their own editor with the attachment context, other types to the component
 * that EditorsUtils finds, which gets value, setter and lock state bundled in one object. If
 * neither path gives an element, the box is left out as well.
 */
import { memo, type ReactNode } from 'react';
import type { ModularRecordProperty, ModularRecordValues } from 'shared/core/domain/record';
import type { SchemaColumn, SectionLockInfo } from 'shared/core/domain/schema';
import type { ModularColumnContext, ModularDetailsAttachmentContext, ModularRecordType } from '../context';
import { AttachmentsEditor } from './attachmentEditor';
import { DetailsEditorBox } from './DetailsEditorBox';
import { EditorsUtils } from './EditorsUtils';
import { modularColumnIsUpdateable } from './helpers';
import type { ModularEditorContext, ModularEditorProps, SetModularValue } from './types';

export type ModularDetailsFactoryProps = {
  recordId: string;
  tableColumn: SchemaColumn;
  value?: ModularRecordProperty['value'];
  updateRecord?: SetModularValue;
  disabled: boolean;
  attachmentContext?: ModularDetailsAttachmentContext;
  testID: string;
  editorContext?: ModularEditorContext;
  columnContext: ModularColumnContext;
  sectionLockInfo: SectionLockInfo;
  recordType: ModularRecordType;
};

/**
 * One shared object, so editors without a context get the same reference on each render.
 */
const noContext: ModularEditorContext = Object.freeze({});
const doNothing = () => {};

function renderEditor(props: ModularDetailsFactoryProps): ReactNode {
  const { recordId, tableColumn: column, value, updateRecord = doNothing, disabled, testID, columnContext } = props;
  const { editorContext: context = noContext, sectionLockInfo, attachmentContext } = props;
  if (column.type === 'attachment') {
    // editorExists looks at the type alone and still answers true here.
    if (!attachmentContext) return null;
    return (
      <AttachmentsEditor
        column={column}
        value={value as ModularRecordValues['attachment'] | undefined}
        testID={testID}
        context={attachmentContext}
        disabled={disabled}
        isLocked={sectionLockInfo.isLocked}
      />
    );
  }
  const Editor = EditorsUtils.getEditor(column.type);
  if (!Editor) return null;
  // An undefined setter marks a column that can't be updated. If the column can be, but the caller
  // gave no updateRecord, editors get doNothing instead.
  const setValue = modularColumnIsUpdateable(column) ? updateRecord : undefined;
  const editor = { recordId, label: column.name, disabled, value, setValue, context, sectionLockInfo };
  return <Editor {...({ editor, column, columnContext, testID } as ModularEditorProps)} />;
}

/** The editor of one column in its box, or nothing for a column that has none. */
export const ModularDetailsFactory = memo(function ModularDetailsFactory(props: ModularDetailsFactoryProps) {
  const { key, name, description } = props.tableColumn;
  const editor = renderEditor(props);
  // An editor that itself renders null, such as the creation date without a date, is still an
  // element here and keeps its box.
  if (!editor) return null;
  return (
    <DetailsEditorBox label={name} columnKey={key} description={description} isLocked={props.sectionLockInfo.isLocked}>
      {editor}
    </DetailsEditorBox>
  );
});
