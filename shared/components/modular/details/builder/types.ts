import type { ModularRecordProperties } from 'shared/core/domain/record';
import type { SchemaColumn, SchemaSection } from 'shared/core/domain/schema';
import type { ModernFile } from 'shared/core/files/modernFile';
import type { ModularColumnsContext, ModularDetailsAttachmentContext } from '../context';
import type { ModularEditorContext, SetModularValue } from '../editors';

export type WrittenValue = NonNullable<Parameters<SetModularValue>[0]>;

export type ModularRecordChange = {
  /** Of the record. */
  id: string;
  column: SchemaColumn;
  /** Absent to clear the column. */
  value?: WrittenValue;
};

export type ModularDetailsParameters = {
  /** Of the record. */
  id: string;
  /** Begins the ids by which automated tests find the editors. */
  testId: string;
  rootSection: SchemaSection;
  recordProperties: ModularRecordProperties;
  updateRecord: (change: ModularRecordChange) => void;
  /** For what somebody was writing when its column was deleted, or became one of another kind. */
  keepLostValue?: (change: ModularRecordChange) => void;
  /** Without a file the signature is cleared. */
  updateRecordSignature: (columnKey: string, file?: ModernFile) => void;
  editorContext: ModularEditorContext;
  columnsContext: ModularColumnsContext;
  attachmentContext?: ModularDetailsAttachmentContext;
  disabled?: boolean;
  shouldHideAutonumberedColumns?: boolean;
  /** How many children the scroll view has in front of the editors. */
  offsetIndices?: number;
};
